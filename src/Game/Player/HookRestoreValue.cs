namespace GameClient;

/// <summary>What the team earns for the player while it fights by itself.</summary>
public class HookRestoreValue(EventEnum onChange)
{
    public long Value { get; private set; }
    public long NowValue => Value;
    public long RestoreValue { get; set; }

    /// <param name="restoreStart">Since when more has been earned.</param>
    public void SetValue(long value, long restoreStart)
    {
        long old = Value;
        Value = value;
        if (old != value) Client.EventMgr.SendEvent(onChange, old, value);
    }
}

public class Gold() : HookRestoreValue(EventEnum.Player_GoldChange);

public class Stamina() : HookRestoreValue(EventEnum.Player_StaminaChange)
{
    public bool IsReachLimit => NowValue >= Client.System.GetMiscValue<int>("Stamina.LimitValue");
}
