/*
 * Shows gold, gems, battle points and experience, and plays a tween when one of the first three
 * changes. OnCreated subscribes to the client's events and OnStarted fills everything once. The
 * update methods compare with the value last shown, so a repeated event changes nothing. A prize
 * given to KeepSecret is subtracted from gold and gems until KeepSecret is called with null; it is
 * static, so a board created meanwhile respects it too.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>The bar with what the player owns, above the main screen and most menus.</summary>
public class TopBoard : BaseItem
{
    public static TopBoard? instance => Newest.Of<TopBoard>();

    public Text? labGold, labGem, labBattlePoint, txtExp;
    public TweenScale? scaGold, scaGem, scaBattlePoint;
    public Slider? sldExp;
    public CommonRedPoint? redPoint;

    /// <summary>A prize that a wheel hasn't come to yet: the counters mustn't tell it before.</summary>
    private static RewardItemInfo? secret;

    [State] private long _goldValue;
    [State] private int _gemValue, _battlePointValue;

    protected override void OnCreated()
    {
        InitValue();
        this.ListenWhileAlive(() => UpdateGold(Client.Me.Gold.NowValue), EventEnum.Player_GoldRestore, EventEnum.Player_GoldChange);
        this.ListenWhileAlive(ShowExp, EventEnum.Player_ExpRestore, EventEnum.Player_ExpChange);
        this.ListenWhileAlive(OnItemChange, EventEnum.Item_AmountChange);
        this.ListenWhileAlive(UpdateBattlePoint, EventEnum.Game_Campaign_SaveTeam, EventEnum.Hero_CalcProperty);
    }

    protected override void OnStarted()
    {
        UpdateInfo();
        // The first look builds the collections with their read marks, which light the dot.
        Client.Player.GetHeadIconList();
        Client.Player.GetHeadFrameList();
        Client.Player.GetHeadTitleList();
    }

    protected override void OnEnabled() => redPoint?.SetData(Client.Player.NotifyMark);

    public void InitValue()
    {
        // -1 means that nothing was shown yet: the first update writes the label but skips the
        // tween. Battle points use 0 for this and aren't reset here.
        _goldValue = _gemValue = -1;
        scaGold?.ResetToBeginning();
        scaGem?.ResetToBeginning();
    }

    public void UpdateInfo()
    {
        UpdateGold(Client.Me.Gold.NowValue);
        UpdateGem(Client.Me.Gem.Amount);
        // None is no hero event, so the empty arguments aren't searched for a hero and the team's
        // total is taken as it is.
        UpdateBattlePoint(EventEnum.None, []);
        ShowExp();
    }

    private void ShowExp()
    {
        // 30 of 120 fills a quarter of the bar. A maximum of 0 gives a full bar and avoids
        // dividing by zero.
        var level = Client.Me.Level;
        // The top level needs nothing more.
        if (sldExp.Exists()) sldExp.Value = level.NowLevelMaxExp > 0 ? (float)level.NowLevelExp / level.NowLevelMaxExp : 1;
        txtExp.SetText($"{level.NowLevelExp}/{level.NowLevelMaxExp}");
    }

    /// <summary>
    /// Without a team the value is 0. A recalculated hero counts only if he is the first argument
    /// and belongs to the team; other events take the team's total unconditionally.
    /// </summary>
    public void UpdateBattlePoint(EventEnum type, object?[] args)
    {
        if (Client.Campaign.Team is not { } team) UpdateBattlePoint(0, false);
        else if (type != EventEnum.Hero_CalcProperty || args is [HeroInfo hero, ..] && team.Heros.Contains(hero))
            UpdateBattlePoint(team.TotalBattlePoint, type == EventEnum.Game_Campaign_SaveTeam);
    }

    public void UpdateBattlePoint(int value, bool isSaveTeam)
    {
        if (value == _battlePointValue) return;
        // Going from 5000 to 5600 reports 600. The first fill, which starts from 0, and a saved
        // team report nothing. The old value is needed here, so it is replaced only at the end.
        if (_battlePointValue != 0 && !isSaveTeam) TeamPowerChangeTip.Show(value - _battlePointValue);
        labBattlePoint.SetText(CommonUtil.Grouped(value));
        OpenClose.Restart(scaBattlePoint);
        _battlePointValue = value;
    }

    /// <param name="prize">Null when all has come out.</param>
    public static void KeepSecret(RewardItemInfo? prize)
    {
        secret = prize;
        // Redraws at once, so the counters drop by a new prize or catch up when it is released.
        // Without a board only the secret is kept.
        if (Client.Inited && instance is { } board && board.Exists()) board.UpdateInfo();
    }

    /// <summary>How much of an item the player knows of.</summary>
    public static int Known(ItemData? item) => item is null ? 0 : item.NowAmount - (secret?.Data == item ? secret.Amount : 0);

    /// <summary>
    /// Matches by item type and gives 0 when there is no secret or it is of another type.
    /// </summary>
    private static int SecretAmount(ItemType type) => secret is { Data: { } item } && item.ItemType == type ? secret.Amount : 0;

    public void UpdateGold(long value)
    {
        // With 1500 gold in the client and a secret of 500 the label says 1000. After the release
        // the same 1500 differs from the stored 1000, so the label changes and the tween plays.
        value -= SecretAmount(ItemType.RewardGold);
        if (value == _goldValue) return;
        labGold.SetText(CommonUtil.GetAbbreviatedNumber(value));
        if (_goldValue != -1) OpenClose.Restart(scaGold);
        _goldValue = value;
    }

    public void UpdateGem(int value)
    {
        value -= SecretAmount(ItemType.Gem);
        if (value == _gemValue) return;
        labGem.SetText(value.ToString(CultureInfo.InvariantCulture));
        if (_gemValue != -1) OpenClose.Restart(scaGem);
        _gemValue = value;
    }

    private void OnItemChange(EventEnum type, object?[] args)
    {
        // Ignores events whose first argument isn't an int or whose id has no item.
        if (args is not [int id, ..] || Client.Item.Item(id) is not { } item) return;
        switch (item.ItemType)
        {
            case ItemType.Gem:
                UpdateGem(Client.Me.Gem.Amount);
                return;
            // Looking a decoration up makes it count as new.
            case ItemType.PlayerHeadIcon or ItemType.SpecialHeadIcon: Client.Player.GetHeadIcon(id); break;
            case ItemType.PlayerHeadFrame: Client.Player.GetHeadFrame(id); break;
            case ItemType.PlayerHeadTitle or ItemType.PlayerHeadTitleRob: Client.Player.GetHeadTitle(id); break;
            default: return;
        }
        // Only decorations get here. The mark is handed over after the lookup, which may have
        // changed it.
        redPoint?.SetData(Client.Player.NotifyMark);
    }
}
