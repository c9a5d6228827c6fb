namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// A value that the idle campaign level feeds: a full step every minute of server time, up to a maximum. The server
/// sends what was there at a moment, and what is there now is worked out whenever it is read.
/// </summary>
public abstract class HookRestoreValue
{
    /// <summary>The amount of a step, which is the idle level's income per minute.</summary>
    public int RestoreValue { get; private set; }

    /// <summary>Every change of the current value, steps included: as it was and as it is.</summary>
    public Action<long, long>? OnChange;

    /// <summary>A step was gained.</summary>
    public Action<long, long>? OnRestoreChange;

    /// <summary>The server set the value, or the client changed it.</summary>
    public Action<long, long>? OnSetChange;

    private long value, restoreStart, restoreEnd, restoreTimer;

    /// <summary>Whether anything but steps may carry the value beyond its maximum.</summary>
    public virtual bool CanOverflow => true;
    public virtual int RestoreTime => 60;
    public abstract long MaxValue { get; }

    private static long Now => Client.System.NowTimeStamp;

    /// <param name="json">{"Value": …, "Start": …}; without it the value starts from 0 now.</param>
    public virtual void Init(JObject? json, int restoreValue)
    {
        value = json?["Value"].OptLong() ?? 0;
        restoreStart = json?["Start"].OptLong() ?? 0;
        RestoreValue = restoreValue;
        ReCalc();
    }

    /// <summary>What was stored last, without the steps since.</summary>
    public long Value => value;

    public virtual long NowValue => ValueAt(Now);

    public bool IsRestoring => restoreStart != 0 && value < MaxValue && Now < restoreEnd;
    public bool IsReachMax => NowValue >= MaxValue;

    /// <summary>Seconds until the next step, 0 when there will be none.</summary>
    public int RestoreNextTime => IsRestoring ? RestoreTime - (int)((Now - restoreStart) % RestoreTime) : 0;

    /// <param name="restoreStart">When the server counted its last step; 0 for now.</param>
    public void SetValue(long value, long restoreStart)
    {
        long old = NowValue;
        this.value = value;
        this.restoreStart = restoreStart;
        ReCalc();
        if (NowValue is var now && now == old) return;
        OnChange?.Invoke(old, now);
        OnSetChange?.Invoke(old, now);
    }

    /// <summary>Stores what was gained until a moment, so that another income leaves it alone. The step that is under way keeps its progress.</summary>
    public void Settle(long moment)
    {
        value = ValueAt(moment);
        restoreStart = restoreEnd == 0 ? moment : restoreStart + StepsUntil(moment) * RestoreTime;
        ReCalc();
    }

    /// <summary>Another income, for all steps since the last that is stored.</summary>
    public void SetRestoreValue(int restoreValue)
    {
        long old = NowValue;
        RestoreValue = restoreValue;
        ReCalc();
        if (NowValue is var now && now != old) OnChange?.Invoke(old, now);
    }

    /// <summary>False, with nothing changed, when there isn't enough. The step that is under way keeps its progress.</summary>
    public virtual bool ChangeValue(int delta)
    {
        long old = NowValue;
        if (old + delta < 0) return false;
        value = CanOverflow ? old + delta : Math.Min(old + delta, MaxValue);
        if (value < MaxValue)
        {
            restoreStart = restoreStart > 0 ? Now - (Now - restoreStart) % RestoreTime : Now;
            restoreEnd = End;
        }
        else restoreEnd = 0;
        OnChange?.Invoke(old, value);
        OnSetChange?.Invoke(old, value);
        AddRestoreTimer();
        return true;
    }

    private long ValueAt(long moment) =>
        restoreStart == 0 || restoreEnd == 0 ? value
        : moment >= restoreEnd ? MaxValue
        : Math.Min(value + StepsUntil(moment) * RestoreValue, MaxValue);

    /// <summary>The server's clock may be a second ahead: a step that hasn't begun takes nothing away.</summary>
    private long StepsUntil(long moment) => Math.Max(0, moment - restoreStart) / RestoreTime;

    /// <summary>Steps are announced as if each brought one unit; the value itself never passes its maximum.</summary>
    private long End => restoreStart + (MaxValue - value) * RestoreTime;

    private void ReCalc()
    {
        if (!CanOverflow) value = Math.Min(value, MaxValue);
        if (value < MaxValue)
        {
            if (restoreStart == 0) restoreStart = Now;
            restoreEnd = End;
        }
        else restoreStart = restoreEnd = 0;
        AddRestoreTimer();
    }

    private void AddRestoreTimer()
    {
        // A timer that is due stays: its step has to be told, even if the server has just sent the value.
        if (restoreTimer > Now) RemoveRestoreTimer();
        if (RestoreNextTime < 1) return;
        restoreTimer = Now + RestoreNextTime;
        Client.Timer.AddTimer(restoreTimer, OnRestoreValueChange);
    }

    /// <summary>Ends the announcements, for a value whose player has left.</summary>
    internal void RemoveRestoreTimer()
    {
        if (restoreTimer == 0) return;
        Client.Timer.RemoveTimer(restoreTimer, OnRestoreValueChange);
        // Removed a second time, it would take a new one for the same moment with it.
        restoreTimer = 0;
    }

    private void OnRestoreValueChange()
    {
        long now = NowValue;
        OnRestoreChange?.Invoke(now - RestoreValue, now);
        OnChange?.Invoke(now - RestoreValue, now);
        AddRestoreTimer();
    }
}
