/*
 * Floats restored gold and experience up as "+n" and records the idle time at a regular interval.
 * The restore events lead through UpdateAddGold and UpdateAddExp to Float, which restarts the
 * tweens of that label. Independently of them, OnFrame runs a countdown that ends in HookRestore.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What idling brings, floating up from the top bar. While it is there, the time that the player is here is kept.</summary>
public class TopBoardTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/TopBoardTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_TopBoard, [ITEM_NAME]);

    public Text labAddExp, labAddGold;
    public TweenScale? scaAddExp, scaAddGold;
    public TweenPosition? posAddExp, posAddGold;
    public TweenCanvasGroupAlpha? alpAddExp, alpAddGold;

    [State] private float updateInterval;
    [State] private Countdown restore;

    public static void Show() => UI.Tip.ShowUI<TopBoardTip>(ThisInfo);
    public static void Close() => UI.Tip.CloseUI<TopBoardTip>(ThisInfo);

    protected override void OnCreated()
    {
        InitValue();
        this.ListenWhileAlive(OnGoldRestore, EventEnum.Player_GoldRestore);
        this.ListenWhileAlive(OnExpRestore, EventEnum.Player_ExpRestore);
        World.Paused += OnPaused;
    }

    /// <summary>
    /// The other listeners are tied to this object's life, but this one was added by hand. Left in
    /// place, it would keep calling a destroyed tip.
    /// </summary>
    protected override void OnDestroyed() => World.Paused -= OnPaused;

    public void InitValue()
    {
        updateInterval = Client.Campaign.GetExpGoldIntervalTime();
        // The first wait is shortened by what has already passed since HookRestoreStart: of an
        // interval of 60 with 45 gone, 15 remain. If a whole interval or more has gone, there is
        // nothing left to wait for.
        restore = new(updateInterval - (Client.System.NowTimeStamp - Client.Me.HookRestoreStart));
    }

    protected override void OnFrame()
    {
        if (!restore.IsDue()) return;
        // Restarts whether or not HookRestore records anything, so a skipped record is tried again
        // only after a full interval.
        restore = new(updateInterval);
        HookRestore();
    }

    /// <summary>Not before the player was offered what he earned while he was away: that counts from the old moment.</summary>
    public void HookRestore()
    {
        if (UIEventManager.hasShowHookReward) Client.System.RecordHookTime();
    }

    private void OnPaused(bool isPaused)
    {
        // On resuming, a full interval counts from now; the part that ran before the pause is
        // dropped.
        if (!isPaused) restore = new(updateInterval);
    }

    private void OnGoldRestore(EventEnum type, object?[] args)
    {
        // The value is bound only when it is above zero, so a restore that brought nothing shows
        // no "+0".
        if (Client.Me.Gold.RestoreValue is > 0 and var value) UpdateAddGold(value);
    }

    private void OnExpRestore(EventEnum type, object?[] args)
    {
        if (Client.Me.Level.RestoreValue is > 0 and var value) UpdateAddExp(value);
    }

    public void UpdateAddGold(long value) => Float(value, labAddGold, scaAddGold, posAddGold, alpAddGold);
    public void UpdateAddExp(long value) => Float(value, labAddExp, scaAddExp, posAddExp, alpAddExp);

    private static void Float(long value, Text label, params ReadOnlySpan<Tween?> tweens)
    {
        // Needs a top bar that is active and enabled. Otherwise the amount is dropped, not kept
        // for later.
        if (TopBoard.instance is not { Host.ActiveInTree: true, IsEnabled: true }) return;
        label.Host.Active = true;
        label.Value = "+" + value;
        OpenClose.Restart(tweens);
    }
}
