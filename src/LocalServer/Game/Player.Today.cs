namespace LocalServer.Game;

using System.Text.Json.Nodes;

internal sealed partial class Player
{
    public const int DaysKept = 7;

    /// <summary>What was counted on the last days, by their numbers: a clock that is set back and forth brings no day's goods again.</summary>
    private sealed class LastDays
    {
        public SortedDictionary<int, JsonObject> Counters { get; set; } = [];
    }

    /// <summary>Counters that start again every day, the daily tasks' among them.</summary>
    public JsonObject Today
    {
        get
        {
            var day = World.Today;
            if (Private.Int("Day") == day && State["Today"] is JsonObject running) return running;
            var counters = TurnTo(day) ?? new JsonObject
            {
                ["LoginTime"] = World.Now,
                ["DailyTask"] = new JsonObject { ["Stat"] = new JsonObject(), ["Reward"] = new JsonObject() },
            };
            Private["Day"] = day;
            State["Today"] = counters;
            return counters;
        }
    }

    /// <summary>Counts uses of something that has a daily limit and returns the day's total; refused beyond the limit.</summary>
    public int CountToday(string name, int limit, int times = 1)
    {
        if (Today.Long(name) + times > limit)
            throw new Refusal("今日次数已用完！");
        return (int)Today.Increase(name, times);
    }

    /// <summary>Puts the day's counters away, and takes out those of another that has been before.</summary>
    private JsonObject? TurnTo(int day)
    {
        if (IsResident) return null;
        var known = Part<LastDays>().Counters;
        if (State["Today"] is JsonObject over) known[Private.Int("Day")] = over.Copy();
        while (known.Count > DaysKept) known.Remove(known.Keys.First());
        return known.Remove(day, out var counters) ? counters : null;
    }
}
