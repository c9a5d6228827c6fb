namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Where conditions keep their counters.</summary>
public interface ITaskStat
{
    Dictionary<string, long> Root { get; }
    void SetStat(string key, long value);

    /// <summary>Null when nothing was stored.</summary>
    long? GetStat(string key);
}

/// <summary>Keeps nothing.</summary>
public class NullTaskStat : ITaskStat
{
    public Dictionary<string, long> Root => [];
    public void SetStat(string key, long value) { }
    public long? GetStat(string key) => null;
}

/// <summary>Counters of the whole account.</summary>
public class NormalTaskStat() : ReportedTaskStat("Task", "SetTaskStat")
{
    private static NormalTaskStat? shared;

    public static NormalTaskStat Create() => shared ??= new();
    public override Dictionary<string, long> Root => Client.Task.StatValue;
}

/// <summary>Counters that the day change empties.</summary>
public class DailyTaskStat() : ReportedTaskStat("Task", "SetDailyTaskStat")
{
    private static DailyTaskStat? shared;

    public static DailyTaskStat Create() => shared ??= new();
    public override Dictionary<string, long> Root => Client.Task.DailyStatValue;
}

/// <summary>Reports each change to the server as [key, value]; changes of one counter that wait to be sent travel as one.</summary>
/// <param name="owner">Where a route serves many stores: the number of the task or activity, sent before the key.</param>
public abstract class ReportedTaskStat(string module, string action, JToken? owner = null) : ITaskStat
{
    public abstract Dictionary<string, long> Root { get; }

    /// <summary>The counters of a snapshot's "Stat" object.</summary>
    public static Dictionary<string, long> Read(JToken stat) => stat.OptObject().Keys.ToDictionary(key => key, key => stat[key].AsLong());

    /// <summary>The same for many stores, by their owners.</summary>
    public static Dictionary<string, Dictionary<string, long>> ReadAll(JToken stats) => stats.OptObject().Keys.ToDictionary(id => id, id => Read(stats[id]));

    /// <summary>The counters of one owner among many, made when they are first needed.</summary>
    protected static Dictionary<string, long> Of(Dictionary<string, Dictionary<string, long>> stats, string id) => stats.Opt(id);

    public long? GetStat(string key) => Root.GetValueOrDefault(key);

    public virtual void SetStat(string key, long value)
    {
        Root[key] = value;
        int keyAt = owner is null ? 0 : 1;
        var waiting = Client.DataPack.FindPack(pack => !pack.HasGoneOut
            && pack.M == module && pack.A == action && (owner is null || pack.P![0] == owner) && pack.P![keyAt].GetString() == key);
        if (waiting is not null) waiting.P![keyAt + 1] = value;
        else Client.DataPack.AddPack(module, action, owner is null ? [key, value] : [owner, key, value], showWaiting: false);
    }
}
