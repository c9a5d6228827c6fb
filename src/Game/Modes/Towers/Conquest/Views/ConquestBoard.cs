/*
 * Shows a stage, starts its fight or opens its chest, and moves on to its neighbours. Stages come
 * from ModConquest through WhileOpen; on a move, MoveTo hides the old stage, lets the terraces
 * pass and then calls SetData, which fills the view and keeps the stage in info. The buttons
 * follow from that stage's State, and IsBusy blocks them on the way. Below it stand the entry in
 * the city, the shop button and the coin display.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One stage of the conquest at a time: its guards on their terrace, and when they are beaten its chest.</summary>
public class ConquestBoard : DialogUI
{
    private const int PlaysOfAReset = 2;

    public const string ITEM_NAME = "UI/Dialog/Conquest/ConquestBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Conquest, ITEM_NAME);

    public ConquestBoxShow boxShow;
    public Text labResetTimes, labLevel, labBattlePower, btnLabel;
    public SceneObject sprPrevButton, sprNextButton, butStart, goGuard, goLoading;
    public CommonPlayerIcon usericon;
    public ConquestHero[] heroes;

    [State] private ConquestInfo? info;

    private static ModConquest Conquest => Client.Conquest;

    /// <summary>On the way to another stage, or while the chest opens, nothing else can be begun.</summary>
    private bool IsBusy => goLoading.Active || boxShow.IsOpening;

    public static void Show()
    {
        if (Conquest.GetFunc().CheckUnlocked()) Conquest.RefreshInfo(Completion.OnSuccess(() => UI.Dialog.ShowUI<ConquestBoard>(ThisInfo)));
    }

    /// <summary>
    /// Both events change the count: the day its used resets, the VIP level its limit.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(ShowResets, EventEnum.System_OverDay, EventEnum.Player_VIPLevelUp);

    public override void SetData()
    {
        ShowResets();
        // Must come before the fetch: a stage already at hand is shown at once, and hiding
        // afterwards would blank it.
        ShowLevelInfo(false);
        Conquest.FetchCurrent(WhileOpen(SetData));
    }

    /// <summary>
    /// Drops failed answers, and those that come after the board is gone. A success always brings a
    /// stage, hence the stage! below.
    /// </summary>
    private Action<bool, ConquestInfo?> WhileOpen(Action<ConquestInfo> show) => (success, stage) =>
    {
        if (success && this.Exists()) show(stage!);
    };

    /// <summary>
    /// The limit may lie below what was used: limit 1 with 2 used shows 0, not -1.
    /// </summary>
    private void ShowResets() => labResetTimes.Value = $"今日剩余次数：{UIData.StrColorDarkGreen}{Math.Max(0, Conquest.RemainResetTimes)}{UIData.StrColorEnd}";

    private void SetData(ConquestInfo stage)
    {
        info = stage;
        var guard = stage.EnemyPlayer;
        ShowResets();
        ShowLevelInfo(true);
        labLevel.Value = $"第\n{CommonUtil.GetChineseNum(stage.Data.MapID)}\n重";
        usericon.SetData(guard);
        labBattlePower.Value = $"{UIData.StrColorDarkGreen}{guard.Team?.TotalBattlePoint}{UIData.StrColorEnd}";
        // A loss of 0.25 gives a bar of 0.75; a loss of 1 gives null, which hides the slot. Damage
        // has six places, so there may be no more slots than that.
        foreach (var (place, slot) in heroes.Index()) slot.SetData(guard.Damage[place] < 1 ? guard.Team?.GetHero(place) : null, 1 - guard.Damage[place]);
        btnLabel.Value = stage.CanGetReward ? "领取" : "挑战";
        boxShow.SetBox(stage.Data.ChestPrefab, stage.State);
        // Relies on ShowLevelInfo having set the buttons. On the last stage with its chest taken,
        // only the way back is left.
        UI.Focus.LeadTo(butStart.Active ? butStart : sprNextButton.Active ? sprNextButton : sprPrevButton);
    }

    private void ShowLevelInfo(bool isShow)
    {
        goLoading.Active = !isShow;
        goGuard.Active = isShow;
        labLevel.Host.Parent!.Active = isShow;
        // The patterns fail on null, so neither arrow shows before the first stage has come.
        sprPrevButton.Active = isShow && info is { IsFirst: false };
        sprNextButton.Active = isShow && info is { State: ConquestState.Rewarded, IsLast: false };
        butStart.Active = isShow && info is { State: not ConquestState.Rewarded };
        if (isShow) return;
        boxShow.ShowBox(false);
        foreach (var slot in heroes) slot.SetData(null, 0);
    }

    /// <param name="plays">Terraces that pass by on the way: above 0 upwards.</param>
    private void MoveTo(ConquestInfo stage, int plays)
    {
        // Turns goLoading on, which keeps IsBusy true until SetData runs after the last terrace.
        ShowLevelInfo(false);
        boxShow.PlayChangeLevel(plays, () => SetData(stage));
    }

    public void StartGame()
    {
        if (info is null || IsBusy) return;
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("等与大妖挑战结束再来登仙台挑战吧");
        else if (info.State != ConquestState.UnPass) GetReward();
        else
        {
            UIInfo.battleLevel = info;
            FightPrepareBoard.Show(FightPrepareClass.Conquest);
        }
    }

    public void GetReward()
    {
        if (info is not { } stage || IsBusy) return;
        // The request goes out only after the opening has played. The local stage keeps the claim
        // on the same one, even if info changes.
        if (stage.CanGetReward) boxShow.SetOpen(() => stage.GetReward((success, lines) => OnClaimed(stage, success ? lines : null)));
        else TextTip.Show(stage.State == ConquestState.Rewarded ? "该关卡奖励已领取" : "通关当前关卡即可获得丰厚奖励");
    }

    private void OnClaimed(ConquestInfo stage, List<RewardItemInfo>? lines)
    {
        // Needed after a failure too: SetBox ends IsOpening, and the chest is drawn shut again
        // because State is still Passed.
        if (this.Exists()) SetData(stage);
        if (lines is not null) GetItemDialog.Show("登仙台奖励", lines, ClimbOn);
    }

    private void ClimbOn()
    {
        // The reward dialog may close when the board is gone or hidden, and after the last stage
        // there is nowhere to climb.
        if (!this.Exists() || !Host.ActiveInTree || info is not { IsLast: false }) return;
        // The chest picture's name must end in a digit: one ending in 3 gives 3 terraces plus a
        // random number.
        Conquest.GetNextConquest(info.Data.MapID, WhileOpen(next => MoveTo(next, next.Data.ChestPrefab[^1] - '0' + Dice.Range(0, 2))));
    }

    public void ShowPrevConquest()
    {
        if (info is null || IsBusy) return;
        if (info.IsFirst) TextTip.Show("当前已是第一阶！");
        else Conquest.GetPrevConquest(info.Data.MapID, WhileOpen(stage => MoveTo(stage, -1)));
    }

    public void ShowNextConquest()
    {
        if (info is null || IsBusy) return;
        if (info.IsLast) TextTip.Show("当前已是最后一阶！");
        else if (info.State != ConquestState.Rewarded) TextTip.Show(info.CanGetReward ? "请领取当前关卡奖励！" : "当前关卡未通关！");
        else Conquest.GetNextConquest(info.Data.MapID, WhileOpen(stage => MoveTo(stage, 1)));
    }

    public void ResetConquest()
    {
        if (!IsBusy) NoticeTip.Show(new($"是否重置{Conquest.GetFunc()?.DisplayName}？", Reset));
    }

    private void Reset()
    {
        // After a reset GetConquest gives the stage just stored, and the negative number leads the
        // way down to it.
        if (Conquest.RemainResetTimes < 1) UI.Interface.ShowDayLimit("重置次数不足，提升VIP特权等级增加重置次数。", "重置次数不足", "查看特权");
        else Conquest.ResetConquest(success => WhileOpen(first => MoveTo(first, -PlaysOfAReset))(success, Conquest.GetConquest()));
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Conquest.GetFunc()!);
}

/// <summary>The conquest's building in the city.</summary>
public class ConquestName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Conquest.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Conquest.NotifyMark;

    public void Show() => ConquestBoard.Show();
}

public class ConquestStoreButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        if (Client.Shop.GetFunc(ShopType.Conquest).CheckUnlocked()) StoreBoard.Show(ShopType.Conquest, false);
    }
}

/// <summary>The player's conquest coins. They swell for a moment when they change.</summary>
public class ConquestStoreTopBoard : Component
{
    public Text labCoin;
    public TweenScale scaCoin;

    /// <summary>
    /// With -1 no amount has been shown yet, so going from -1 to 120 only writes the text, while
    /// 120 to 150 also swells.
    /// </summary>
    [State] private int _coinValue = -1;

    protected override void OnFrame()
    {
        var value = Client.Me.ConquestCoin.Amount;
        if (value == _coinValue) return;
        labCoin.Value = CommonUtil.Grouped(value);
        if (_coinValue != -1) scaCoin.Replay();
        _coinValue = value;
    }
}
