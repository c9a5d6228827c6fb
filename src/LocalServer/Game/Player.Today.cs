namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    /// <summary>Counters that start again every day, the daily tasks' among them.</summary>
    public JsonObject Today
    {
        get
        {
            if (Private.Int("Day") == World.Today && State["Today"] is JsonObject running) return running;
            Private["Day"] = World.Today;
            JsonObject fresh = new()
            {
                ["LoginTime"] = World.Now,
                ["DailyTask"] = new JsonObject { ["Stat"] = new JsonObject(), ["Reward"] = new JsonObject() },
            };
            State["Today"] = fresh;
            return fresh;
        }
    }

    /// <summary>Counts uses of something that has a daily limit and returns the day's total; refused beyond the limit.</summary>
    public int CountToday(string name, int limit, int times = 1)
    {
        Check.That(Today.Long(name) + times <= limit, "今日次数已用完！");
        return (int)Today.Increase(name, times);
    }
}
