/*
 * Runs the wheel's screen, from the request before it opens to the prize dialog. Show fetches the
 * activity and opens the board only if there is one. Buy acts on the activity's state and leaves
 * the spin to it; the result goes to OnSpun and then ShowPrize, which plays the light or shows the
 * prize at once. The prize is known before the light starts, so the animation decides nothing.
 * While it runs, isLotterying blocks another spin and CloseDialog.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The lucky wheel. A light runs round its slots, slows down, and stops on what the server drew.</summary>
public class TurnTableBoard : DrawBoard
{
    /// <summary>
    /// Full rounds that the light makes before it runs on to the prize's slot.
    /// </summary>
    private const int circleTimes = 5;

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_TurnTable, "UI/Dialog/Activity/TurnTableBoard");

    /// <summary>Clockwise from the top.</summary>
    public CommonItemIcon[] awardsList;

    /// <summary>Lights the slot at the top, and the others by turning.</summary>
    public SceneObject light;
    public Image imgMyCurrency, imgCostCurrency;
    public Text txtActivityTime, txtLeftTimes, txtMyCurrencyAmount, txtCostCurrencyAmount;
    public SceneObject emptyClick;

    [State] public bool isLotterying { get; private set; }

    private static TurntableActivityInfo? Turntable => Client.Turntable.ActivityInfo;

    public static void Show()
    {
        if (!Client.Turntable.GetFunc().CheckUnlocked() || UI.Dialog.Uncover<TurnTableBoard>(ThisInfo)) return;
        Client.Turntable.GetTurntable(success =>
        {
            if (success && Turntable is not null) UI.Dialog.ShowUI<TurnTableBoard>(ThisInfo);
            else TextTip.Show(success ? "未获取到活动信息" : "获取大转盘信息出错");
        });
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshNowInfo, EventEnum.Item_AmountChange, EventEnum.Player_GoldChange, EventEnum.Player_VIPLevelUp,
            EventEnum.System_OverDay, EventEnum.System_ActivityInited);
        light.Active = false;
        if (Turntable is not { } turntable) return;
        // Icons and slots pair by position. GetItemIndex counts in the same order, and its result
        // sets where the light stops.
        foreach (var (icon, slot) in awardsList.Zip(turntable.CanGetItems)) icon.SetItemIconData(slot.Data, slot.Amount, "x");
        RefreshNowInfo();
        // A payment may have ended while the game was closed.
        if (turntable.BuyInfos.Exists(Prices.IsMoney)) turntable.GetReward((_, prize) => ShowPrize(prize));
    }

    /// <summary>The prize is in the bag already, so whoever leaves a spin loses nothing.</summary>
    protected override void OnDisabled()
    {
        // Cleans up here rather than count on the routine reaching its end: while isLotterying
        // stays set, Buy returns at once and clicks stay disabled.
        if (isLotterying) SetEmptyClick(false);
    }

    public void Buy()
    {
        if (isLotterying || !Client.Turntable.GetFunc().CheckUnlocked()) return;
        switch (Client.Turntable.GetTurnState())
        {
            case TurntableBuyState.SoldOut: NoticeTip.Show(new("您的次数已用完，谢谢参与！", UI.Dialog.CloseUI)); break;
            // Neither Turntable nor NowBuyInfo is null here, since the state would be None without
            // them.
            case TurntableBuyState.NoCurrency: Shortages.Tell(Turntable!.NowBuyInfo!.Data!, "当前货币不足"); break;
            case TurntableBuyState.OutDate: NoticeTip.Show(new("不在活动时间内，欢迎继续关注！", UI.Dialog.CloseUI)); break;
            case TurntableBuyState.NeedVipLevel:
                NoticeTip.Show(new("您的次数已用完，提升VIP等级可以获得更多次数，是否提升？", () => DiamondDialog.Show(true, 0)));
                break;
            case TurntableBuyState.CanBuy: Turntable!.Buy(OnSpun); break;
            case TurntableBuyState.None: TextTip.Show("未获取到活动信息"); break;
        }
    }

    public void CloseDialog()
    {
        if (isLotterying) TextTip.Show("大转盘正在转动中~请勿离开");
        else UI.Dialog.CloseUI();
    }

    public void ShowRuleDialog() => CommonRuleDialog.Show(Client.Turntable.GetFunc()!);

    private void OnSpun(bool success, RewardItemInfo? prize)
    {
        // Retries with GetReward, not Buy, so nothing is charged again. Passing true on means that
        // another reply without a prize offers the retry once more.
        if (success && prize is null) Shortages.OfferRetry(() => Turntable?.GetReward((_, late) => OnSpun(true, late)));
        else ShowPrize(prize);
    }

    private void ShowPrize(RewardItemInfo? prize)
    {
        if (prize is null) return;
        int index = Turntable?.GetItemIndex(prize) ?? -1;
        // The reply may come after the board was left; the prize then goes straight to the dialog
        // and no label is touched.
        bool isInSight = this.Exists() && Host.ActiveInTree;
        // The light can't point at a prize that matches no slot (-1) or at a slot without an icon.
        bool isPlayed = isInSight && !isLotterying && index >= 0 && index < awardsList.Length;
        // Comes before the refresh, whose balance goes through TopBoard.Known, so that the amount
        // doesn't give the prize away while the light runs.
        if (isPlayed) TopBoard.KeepSecret(prize);
        if (isInSight) RefreshNowInfo();
        if (isPlayed) this.StartRoutine(PlayLotteryAnimation(index, prize));
        else GetItemDialog.Show("获得奖励", [prize]);
    }

    private IEnumerator PlayLotteryAnimation(int index, RewardItemInfo prize)
    {
        SetEmptyClick(true);
        light.Active = true;
        // With 12 slots and index 3 the last count is 5 * 12 + 3 = 63, and 63 % 12 = 3 leaves the
        // light on the prize.
        int slots = awardsList.Length, circleCount = circleTimes * slots + index;
        float pauseTime = 0.08f;
        for (int count = 0; count <= circleCount; count++)
        {
            // With those numbers, counts up to 36 wait 0.08 s, 37 to 48 each add 1/63 s, and 49 to
            // 63 each add 0.05 s, so the last pause is about 1.02 s.
            if (count > 3 * slots) pauseTime += count > slots * (circleTimes - 1) ? 0.05f : 1f / circleCount;
            // One slot is 360 / slots degrees, 30 with 12; the minus sign turns the light
            // clockwise, as awardsList is ordered.
            light.LocalAngles = new(0, 0, -360f * (count % slots) / slots);
            AudioController.Instance?.PlayUISfx("Audio_Wheel_Tick");
            yield return Wait.Seconds(pauseTime);
        }
        yield return Wait.Seconds(0.5f);
        for (int i = 0; i < slots; i++)
        {
            light.Active = !light.Active;
            yield return Wait.Seconds(0.2f);
        }
        SetEmptyClick(false);
        GetItemDialog.Show("获得奖励", [prize]);
    }

    private void RefreshNowInfo()
    {
        if (Turntable is not { NowBuyInfo: { Data: { } currency } price } turntable) return;
        // Money has no balance in the game, so the player's gems are shown instead.
        var owned = price.IsMoney() ? Client.Me.Gem.Data : currency;
        imgMyCurrency.Show(owned?.Icon.Content);
        txtMyCurrencyAmount.Value = $"{TopBoard.Known(owned)}";
        imgCostCurrency.SetShown(!price.IsMoney());
        imgCostCurrency.Show(currency.Icon.Content);
        txtCostCurrencyAmount.Value = price.IsMoney()
            ? Client.Config.GetValue($"Order_Price_{(int)Prices.Convert(price.Amount)}", Prices.MoneyText(price.Amount))
            : "x" + CommonUtil.GetAbbreviatedNumber(price.Amount);
        txtActivityTime.Value = $"活动时间：{turntable.GetTimeDesc(ActivityTimeType.Normal)}";
        txtLeftTimes.Value = $"剩余次数：{turntable.RemainBuyTimes}/{turntable.NowMaxBuyTimes}";
    }

    private void SetEmptyClick(bool isOn)
    {
        emptyClick.Active = isLotterying = isOn;
        UI.Focus.SetClickEnable(!isOn);
        // Only the end of a spin goes on from here: the secret is lifted first, so that the
        // refresh can show the new balance.
        if (isOn) return;
        TopBoard.KeepSecret(null);
        RefreshNowInfo();
    }
}

/// <summary>The entry of the wheel on the main screen.</summary>
public class TurntableName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Turntable.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;

    public void Show() => TurnTableBoard.Show();
}
