namespace GameClient;

using NorPlugin.Data.Json;

public enum MoneyTreeLogType { Sum, Free, Pay }

/// <param name="Gold">Before the multiplier.</param>
/// <param name="CritRate">The multiplier; 1 for an ordinary shake.</param>
public record MoneyTreeLog(long Time, int Gold, int CritRate);

/// <summary>The day at the money tree. Its counters lie among those of the day, and start afresh with them.</summary>
public class MoneyTreeInfo
{
    public int AlreadyFreeCount { get => Today["FreeCount"].OptInt(); set => Today["FreeCount"] = value; }
    public int AlreadyPayCount { get => Today["PayCount"].OptInt(); set => Today["PayCount"] = value; }
    public int AccumulatedGold { get => Today["AccumulatedGold"].OptInt(); set => Today["AccumulatedGold"] = value; }
    public List<MoneyTreeLog> Logs { get; } = [];

    /// <summary>The shakes of the last reply of each kind.</summary>
    public List<MoneyTreeLog> CurrentFreeLogs { get; private set; } = [];
    public List<MoneyTreeLog> CurrentPayLogs { get; private set; } = [];

    private static JObject Today => Client.System.DailyValue.Object("MoneyTree");

    public void SetLogs(JArray datas, MoneyTreeLogType type)
    {
        var logs = datas.ToList(entry => new MoneyTreeLog(entry[0].AsLong(), entry[1].AsInt(), entry[2].AsInt()));
        if (type == MoneyTreeLogType.Sum) Logs.Clear();
        else if (type == MoneyTreeLogType.Free) CurrentFreeLogs = logs;
        else CurrentPayLogs = logs;
        Logs.AddRange(logs);
    }
}
