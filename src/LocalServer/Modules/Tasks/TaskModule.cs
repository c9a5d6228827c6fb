namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>The counters that task conditions keep. The client counts, the server remembers.</summary>
internal sealed class TaskModule : Module
{
    public void SetTaskStat(Player me, string key, long value) => me.State.Object("Task").Object("Stat").SetStat(key, value);

    public void SetDailyTaskStat(Player me, string key, long value) => me.Today.Object("DailyTask").Object("Stat").SetStat(key, value);
}

internal static class Statistics
{
    private const int MaxKeys = 5000;

    public static void SetStat(this System.Text.Json.Nodes.JsonObject stat, string key, long value)
    {
        if (key.Length is 0 or > 200 || stat.Count >= MaxKeys && !stat.ContainsKey(key))
            throw Refusal.BadRequest;
        stat[key] = value;
    }
}
