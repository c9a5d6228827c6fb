/*
 * Builds and tears down a hero's tree of red dots and keeps the one for level potions current.
 * Setting NotifyEnabled to true creates the marks, lets rank, rating, skills and the other parts
 * switch theirs on, runs the first checks and then subscribes to events. Setting it to false drops
 * the subscriptions first and the marks last. While it is off the marks are null, so the checks
 * that use them do nothing.
 */
namespace GameClient;

/// <summary>
/// The hero's red dots. They watch a good deal, so they exist only for those who fight: <see cref="ModHero.CheckNotify"/>
/// switches them on and off.
/// </summary>
public partial class HeroInfo
{
    /// <summary>Up to here a hero may get ahead of the player.</summary>
    private const int FreeLevels = 9;

    private NotifyWatch? watch;

    public NotifyMark? NotifyMark { get; private set; }
    public NotifyMark? CharacterNotifyMark { get; private set; }
    public NotifyMark? UpgradeNotifyMark { get; private set; }
    public NotifyMark? CanEquipNotify { get; private set; }
    public NotifyMark? RatingNotifyMark { get; private set; }
    public NotifyMark? MeridianNotifyMark { get; private set; }
    public NotifyMark? TalentNotifyMark { get; private set; }
    public NotifyMark? SkillNotifyMark { get; private set; }
    public NotifyMark? SpecialSkillNotifyMark { get; private set; }

    /// <summary>For the button that opens the histories. No other mark follows it.</summary>
    public NotifyMark? HistoryNotify { get; private set; }

    /// <summary>
    /// NotifyMark itself is the flag. Setting the same value again returns early, so a second true
    /// can't build a second set of marks and subscriptions over the first.
    /// </summary>
    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            if (value == NotifyEnabled) return;
            if (value) SwitchOn();
            else SwitchOff();
        }
    }

    private void SwitchOn()
    {
        // Parents come before children, since each mark is hung under one that must already exist.
        // This root hangs under the mark shared by all heroes.
        NotifyMark = GameClient.NotifyMark.Under(Client.Hero.NotifyMark);
        CharacterNotifyMark = GameClient.NotifyMark.Under(NotifyMark);
        UpgradeNotifyMark = GameClient.NotifyMark.Under(CharacterNotifyMark);
        CanEquipNotify = GameClient.NotifyMark.Under(CharacterNotifyMark);
        RatingNotifyMark = GameClient.NotifyMark.Under(NotifyMark);
        MeridianNotifyMark = GameClient.NotifyMark.Under(NotifyMark);
        TalentNotifyMark = GameClient.NotifyMark.Under(NotifyMark);
        SkillNotifyMark = GameClient.NotifyMark.Under(NotifyMark);
        SpecialSkillNotifyMark = GameClient.NotifyMark.Under(SkillNotifyMark);
        HistoryNotify = new NotifyMark();
        // Needs the marks above: the rating and the special skill, for instance, hang their own
        // marks under the hero's when they are switched on.
        SwitchParts(true);
        CheckUpGrade();
        CheckCanEquip();
        watch = new NotifyWatch(CheckUpGrade);
        watch.Event(EventEnum.Item_AmountChange, HaveNewItem);
        watch.Event(EventEnum.Hero_UpgradeSkill, HeroUpgradeSkill);
        watch.Event(EventEnum.Equip_DefuseEquip, CloseRecommond);
        watch.Event(EventEnum.Player_LevelUp, CheckUpGrades);
        watch.Event(EventEnum.System_ClientInited, CheckRecommonds);
    }

    private void SwitchOff()
    {
        // Goes first, so that no event reaches a handler while the marks are being taken down.
        watch?.Dispose();
        SwitchParts(false);
        // Children are reset before their parents, with the hero's root after everything that
        // hangs under it.
        foreach (var mark in (NotifyMark?[])[CharacterNotifyMark, UpgradeNotifyMark, CanEquipNotify, RatingNotifyMark, MeridianNotifyMark,
            TalentNotifyMark, SpecialSkillNotifyMark, SkillNotifyMark, NotifyMark, HistoryNotify]) mark?.Reset();
        CharacterNotifyMark = UpgradeNotifyMark = CanEquipNotify = RatingNotifyMark = MeridianNotifyMark = TalentNotifyMark
            = SpecialSkillNotifyMark = SkillNotifyMark = NotifyMark = HistoryNotify = null;
    }

    private void SwitchParts(bool isOn)
    {
        if (HeroSpecialSkill is not null) HeroSpecialSkill.NotifyEnabled = isOn;
        Rank.NotifyEnabled = isOn;
        Rating.NotifyEnabled = isOn;
        foreach (var skill in Skills) skill.NotifyEnabled = isOn;
        foreach (var spirit in SpiritStones) spirit.NotifyEnabled = isOn;
        foreach (var history in Historys)
            if (history is not null) history.NotifyEnabled = isOn;
        foreach (var talent in Talents) talent.NotifyEnabled = isOn;
        if (Meridian is not null) Meridian.NotifyEnabled = isOn;
    }

    /// <summary>There is a potion, of whichever kind, and the hero may drink it.</summary>
    public void CheckUpGrade() =>
        UpgradeNotifyMark?.ChangeNotify((Level < Client.Me.Level.NowLevel || Level <= FreeLevels)
            && Client.Item.GetItems(ItemType.ExpPotion).Exists(potion => potion.NowAmount > 0));

    /// <summary>
    /// A higher player level raises the limit for potions, so a hero who had caught up may drink
    /// again.
    /// </summary>
    public void CheckUpGrades(EventEnum type, object?[] args)
    {
        CheckUpGrade();
        CheckCanEquip();
    }

    /// <param name="args">The item, how many there were and how many there are.</param>
    public void HaveNewItem(EventEnum type, object?[] args)
    {
        // Ignores items other than experience potions, and anything that arrives while the marks
        // are off.
        if (UpgradeNotifyMark is null || Client.Item.Item((int)args[0]!)?.ItemType != ItemType.ExpPotion) return;
        // With a hero at 12, a player at 20 and a count now at 3, the dot lights without a search.
        // If the count fell to 0, another kind of potion may remain, so the full check decides.
        if (Level < Client.Me.Level.NowLevel && (int)args[2]! > 0) UpgradeNotifyMark.ChangeNotify(true);
        else CheckUpGrade();
    }

    /// <summary>
    /// An empty place counts as not equipped: four equipped histories in six places give false here
    /// and 4 below.
    /// </summary>
    public bool IsFullHistory => Array.TrueForAll(Historys, history => history is { Equiped: true });
    public int EquipedHistoryCount => Historys.Count(history => history is { Equiped: true });
}
