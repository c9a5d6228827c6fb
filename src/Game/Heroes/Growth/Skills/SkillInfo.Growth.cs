/*
 * Decides what the player may do with a skill and carries it out through the server. The three
 * state methods test their conditions in order, and the Can properties and the red dot build on
 * them. An upgrade can be shown first by SimulateUpgrade and settled by Upgrade, whose reply
 * overwrites the guessed values. Each reply updates the data, has the hero's properties calculated
 * again and then sends events; these also make a switched-on red dot look again.
 */
namespace GameClient;

public enum SkillUnlockState { CanUnlock, Unlocked, NeedRating, NoGold }
public enum SkillUpRatingState { CanUpRating, NeedLevel, Locked, MaxRating, NeedMat }

/// <summary>MaxLimit waits for the hero's next level; MaxLevel for nothing any more.</summary>
public enum SkillUpgradeState { CanUpgrade, MaxLimit, Locked, NeedUpRating, MaxLevel, NoSkillPoint, NoGold }

/// <summary>
/// How the player raises a hero's skill: he has it learnt, then buys level after level, and lifts its rating whenever the
/// levels of the present one are used up. Each state is the first reason against it.
/// </summary>
public partial class SkillInfo
{
    private NotifyWatch? watch;

    /// <summary>
    /// A skill still locked needs its Hero here. Too low a rating is reported before a lack of
    /// gold, even when both apply.
    /// </summary>
    public SkillUnlockState GetUnlockState() =>
        Unlocked ? SkillUnlockState.Unlocked
        : Hero!.Rating < Param.UnlockNeedRating ? SkillUnlockState.NeedRating
        : Client.Me.Gold.NowValue < Param.UnlockNeedGold ? SkillUnlockState.NoGold
        : SkillUnlockState.CanUnlock;

    /// <summary>
    /// A missing item counts as an amount of 0, so it blocks the step unless nothing is needed.
    /// </summary>
    public SkillUpRatingState GetUpRatingState() =>
        !Unlocked ? SkillUpRatingState.Locked
        : IsMaxRating ? SkillUpRatingState.MaxRating
        : BaseLevel < Param.MaxLevel ? SkillUpRatingState.NeedLevel
        : (Param.UpRatingNeedItem?.NowAmount ?? 0) < Param.UpRatingNeedAmount ? SkillUpRatingState.NeedMat
        : SkillUpRatingState.CanUpRating;

    /// <summary>
    /// The hero's level is tested before the rating's limit: a skill that has reached both reports
    /// MaxLimit or MaxLevel, not NeedUpRating.
    /// </summary>
    public SkillUpgradeState GetUpgradeState() =>
        !Unlocked ? SkillUpgradeState.Locked
        : IsReachHeroLevel ? Hero!.Level.IsMaxLevel ? SkillUpgradeState.MaxLevel : SkillUpgradeState.MaxLimit
        : BaseLevel >= Param.MaxLevel ? SkillUpgradeState.NeedUpRating
        : Client.Hero.SkillPoint.NowValue <= 0 ? SkillUpgradeState.NoSkillPoint
        : Client.Me.Gold.NowValue < UpgradeGoldCost ? SkillUpgradeState.NoGold
        : SkillUpgradeState.CanUpgrade;

    public bool CanUnlock => GetUnlockState() == SkillUnlockState.CanUnlock;
    public bool CanUpRating => GetUpRatingState() == SkillUpRatingState.CanUpRating;
    public bool CanUpgrade => GetUpgradeState() == SkillUpgradeState.CanUpgrade;

    /// <summary>The price of the next level.</summary>
    public int UpgradeGoldCost => Param.UpgradeGoldCost_a + Param.UpgradeGoldCost_b * (BaseLevel - 1);

    /// <summary>Shows the next level at once. The answer to <see cref="Upgrade"/> then says what is true.</summary>
    public void SimulateUpgrade(Action<bool>? onDone = null)
    {
        // Kept, because the payment below changes what CanUpgrade would answer.
        var can = CanUpgrade;
        if (can)
        {
            // Paid before BaseLevel rises, since the price depends on it: with a = 100 and b = 50,
            // level 3 costs 100 + 50 * 2 = 200, but level 4 would already cost 250.
            Client.Me.Gold.ChangeValue(-UpgradeGoldCost);
            Client.Hero.SkillPoint.ChangeValue(-1);
            BaseLevel++;
            Hero?.CalcProperty();
        }
        onDone?.Invoke(can);
    }

    public void Upgrade(int index, int skillID, Action<bool>? onDone = null)
    {
        // Without a hero nothing is sent, yet the caller still hears of the failure.
        if (Hero is null)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("UpgradeSkill", index, skillID, reply =>
        {
            // The level held until this reply, including any step that SimulateUpgrade has already
            // shown.
            var before = BaseLevel;
            BaseLevel = reply[0].AsInt();
            // Gold and skill points are set, not subtracted, so a payment already simulated isn't
            // taken twice.
            Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
            Client.Hero.SkillPoint.SetValue(reply[3].AsInt(), reply[4].AsLong());
            Hero.CalcProperty();
            Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeSkill, Hero.Data.ID, skillID, before, BaseLevel);
        }, onDone);
    }

    public void UpRatingSkill(Action<bool>? onDone = null) => Request("UpRatingSkill", Index, Data!.ID, reply =>
    {
        Param.UpRatingNeedItem?.SetAmount(reply[0].AsInt(), null);
        Hero!.SyncSkill(reply[1].AsArray());
        // Calculated after the skills are synchronised and before the event, so that listeners
        // find the new properties.
        Hero.CalcProperty();
        Client.EventMgr.SendEvent(EventEnum.Hero_UpRatingSkill, Hero.Data.ID, Data.ID);
    }, onDone);

    public void UnlockSkill(Action<bool>? onDone = null) => Request("UnlockSkill", Index, Data!.ID, reply =>
    {
        Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
        Hero!.SyncSkill(reply[2].AsArray());
        Hero.CalcProperty();
        Client.EventMgr.SendEvent(EventEnum.Hero_UnlockSkill, Hero.Data.ID, Data.ID);
        // Sent besides the hero's event, and carries just the skill's ID.
        Client.EventMgr.SendEvent(EventEnum.Task_UnLockSkill, Data.ID);
    }, onDone);

    /// <summary>
    /// Hero must be set by now. The server gets the hero's ID, the index and the skill's ID, in
    /// this order.
    /// </summary>
    private void Request(string action, int index, int skill, Action<Reply> apply, Action<bool>? onDone) =>
        Client.DataPack.Request("Hero", action, [Hero!.Data.ID, index, skill], apply, onDone);

    /// <summary>The red dot: something can be done for the skill. It hangs below that of the hero's skills.</summary>
    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            // Setting the same value again changes nothing, so listeners aren't added twice.
            if (value == NotifyEnabled) return;
            // The old listeners go and the old mark is reset before either reference is replaced;
            // afterwards neither could be reached from here.
            watch?.Dispose();
            NotifyMark?.Reset();
            NotifyMark = value ? GameClient.NotifyMark.Under(Hero?.SkillNotifyMark) : null;
            watch = value ? new NotifyWatch(CheckNotify) : null;
            watch?.Events(EventEnum.Player_GoldChange, EventEnum.Item_AmountChange, EventEnum.Hero_UpgradeSkill, EventEnum.Hero_UnlockSkill,
                EventEnum.Hero_UpRatingSkill, EventEnum.Hero_UpgradeLevel, EventEnum.Hero_UpgradeRating, EventEnum.Hero_SkillPointChange);
            // Shows the present state without waiting for an event. When switched off, the mark is
            // null and this does nothing.
            CheckNotify();
        }
    }

    /// <summary>
    /// At most one of the three holds: CanUnlock needs a locked skill, CanUpgrade a level below
    /// Param.MaxLevel, and CanUpRating one that has reached it.
    /// </summary>
    public void CheckNotify() =>
        NotifyMark?.ChangeNotify(Client.Hero.GetSkillFunc() is { Unlocked: true } && (CanUnlock || CanUpRating || CanUpgrade));

}
