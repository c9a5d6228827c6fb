namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A counter that wins a unit back every <see cref="RestoreTime"/> seconds until it is full. Nobody is told of that.</summary>
public class AutoRestoreValue(bool canOverflow, int maxValue, int restoreTime)
{
    private int value;
    private long restoreStart, restoreEnd;

    public int RestoreTime { get; private set; } = Math.Max(1, restoreTime);
    public int MaxValue { get; private set; } = maxValue;

    /// <summary>The value as it was and as it is, after every change but the winning back.</summary>
    public Action<int, int>? OnChange;

    private static long Now => Client.System.NowTimeStamp;

    /// <param name="json">{"Value": …, "RestoreStart": …}</param>
    public virtual void Init(JObject json) => SetValue(json["Value"].OptInt(), json["RestoreStart"].OptLong());

    public virtual int NowValue => restoreStart == 0 ? value
        : Now >= restoreEnd ? MaxValue
        : (int)Math.Min(value + Math.Max(0, Now - restoreStart) / RestoreTime, MaxValue);

    public bool IsRestoring => restoreStart != 0 && value < MaxValue && Now < restoreEnd;
    public bool IsReachMax => NowValue >= MaxValue;

    /// <summary>Seconds until the next unit, and until it is full; 0 when nothing is won back.</summary>
    public int RestoreNextTime => IsRestoring ? RestoreTime - (int)((Now - restoreStart) % RestoreTime) : 0;
    public int RestoreAllTime => IsRestoring ? (int)(restoreEnd - Now) : 0;

    /// <param name="restoreStart">Since when units are won back; 0 for now.</param>
    public void SetValue(int value, long restoreStart) => Set(value, restoreStart, MaxValue, RestoreTime);

    public void SetConfig(int maxValue, int restoreTime) => Set(value, restoreStart, maxValue, restoreTime);
    public void SetMaxValue(int maxValue) => SetConfig(maxValue, RestoreTime);
    public void SetRestoreTime(int restoreTime) => SetConfig(MaxValue, restoreTime);

    private void Set(int value, long restoreStart, int maxValue, int restoreTime)
    {
        int old = NowValue;
        this.value = value;
        this.restoreStart = restoreStart;
        MaxValue = maxValue;
        RestoreTime = Math.Max(1, restoreTime);
        Restart();
        if (NowValue is var now && now != old) OnChange?.Invoke(old, now);
    }

    private void Restart()
    {
        if (!canOverflow) value = Math.Min(value, MaxValue);
        if (value >= MaxValue) restoreStart = restoreEnd = 0;
        else
        {
            if (restoreStart == 0) restoreStart = Now;
            restoreEnd = restoreStart + (long)RestoreTime * (MaxValue - value);
        }
    }

    /// <summary>False, with nothing changed, when there isn't enough. The unit that is under way keeps its progress.</summary>
    public virtual bool ChangeValue(int delta)
    {
        int old = NowValue;
        if (old + (long)delta is < 0 or > int.MaxValue) return false;
        value = old + delta;
        if (restoreStart > 0) restoreStart = Now - (Now - restoreStart) % RestoreTime;
        Restart();
        OnChange?.Invoke(old, value);
        return true;
    }
}
