namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Pack;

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
public class NormalTaskStat : ReportedTaskStat
{
    private static NormalTaskStat? shared;

    public static NormalTaskStat Create() => shared ??= new();
    public override Dictionary<string, long> Root => Client.Task.StatValue;
    protected override string Action => "SetTaskStat";
}

/// <summary>Counters that the day change empties.</summary>
public class DailyTaskStat : ReportedTaskStat
{
    private static DailyTaskStat? shared;

    public static DailyTaskStat Create() => shared ??= new();
    public override Dictionary<string, long> Root => Client.Task.DailyStatValue;
    protected override string Action => "SetDailyTaskStat";
}

/// <summary>Reports each change to the server; changes of one counter that wait to be sent travel as one.</summary>
public abstract class ReportedTaskStat : ITaskStat
{
    public abstract Dictionary<string, long> Root { get; }
    protected abstract string Action { get; }

    public long? GetStat(string key) => Root.GetValueOrDefault(key);

    public void SetStat(string key, long value)
    {
        Root[key] = value;
        var waiting = Client.DataPack.FindPack(pack => pack.M == "Task" && pack.A == Action && pack.P![0].GetString() == key);
        if (waiting is not null) waiting.P![1] = value;
        else Client.DataPack.AddPack("Task", Action, [key, value], showWaiting: false);
    }
}
