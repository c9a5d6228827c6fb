namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A card that grants something every day until its end.</summary>
public class SpecialCard(JObject json)
{
    private long deadLine = json["DeadLine"].OptLong();

    /// <summary>The days that were left and those that are left now.</summary>
    public event Action<int, int>? OnChange;

    /// <summary>A day that has begun counts.</summary>
    public int RemainDays
    {
        get
        {
            var left = deadLine - Client.System.NowTimeStamp;
            return deadLine == 0 || left <= 0 ? 0 : (int)Math.Ceiling(left / (double)ModSystem.OneDayTimeSeconds);
        }
    }

    public void SetDeadLine(long deadLine)
    {
        if (deadLine == this.deadLine) return;
        var old = RemainDays;
        this.deadLine = deadLine;
        OnChange?.Invoke(old, RemainDays);
    }
}
