/*
 * Draws one altar's prices, tips and free call, and sends the player's calls. SetData stores the
 * altar, and the buttons read it from their owning panel when tapped; before that a tap does
 * nothing. OnFrame redraws only the free call as the clock moves on. A button picks its request by
 * its type and by what the altar allows, and on success shows what was drawn and raises the task
 * event.
 */
namespace GameUI;

using Engine;
using GameClient;

public enum AltarCallType { Call1, Call10, Call100 }

/// <summary>The panel of one altar: its prices and promises, its buttons, and what it can give drifting by.</summary>
[UiElement]
public class AltarItem : Component
{
    public Text txtTitle, txtCall1Count, txtNextTime, txtCallTenTip, txtCallHundredTip, txtDiscountTag10;
    public AltarButton AltarButton1, AltarButton10, AltarButton100;
    public SceneObject imgDiscount, goLock;
    public CommonRedPoint redPoint;
    public AltarBarrage barrage;

    /// <summary>The second in which the free call was last written.</summary>
    [State] private long shownAt;

    [State] public AltarInfo? info { get; private set; }

    public void SetData(AltarInfo altar)
    {
        info = altar;
        var data = altar.Data;
        bool isOrdinary = data.ID == AltarData.OrdinaryID;
        barrage.SetItems(altar.GetDisplayItemList().SelectMany(section => section));
        txtTitle.Value = data.Name;
        // Counts down to the tenth single call: with TotalCallCount_1 at 3 the text says 7.
        txtCall1Count.Value = $"单次历练{UIData.ColorText($"{10 - altar.TotalCallCount_1}", "F5D58E")}次后{data.Call_10_Tip}";
        AltarButton10.ShowPrice(data.Currency, altar.Call_10_Cost, isOrdinary);
        txtCallTenTip.Value = $"（{data.Call_10_Tip}）";
        imgDiscount.Active = altar.IsDailyFirstCall_10 && !isOrdinary;
        // For the day's first ten-call the tag gets 0 in place of the configured discount; except
        // on the ordinary altar, imgDiscount is shown then.
        txtDiscountTag10.ShowDiscount(altar.IsDailyFirstCall_10 ? 0 : data.Call_10.Discount);
        // The parent is switched and not the button alone, so all that stands in it goes too. Only
        // the ordinary altar offers the hundred-call.
        AltarButton100.Host.Parent.SetShown(isOrdinary);
        AltarButton100.ShowPrice(data.Currency, data.Call_100.CallCost, isOrdinary);
        txtCallHundredTip.Value = $"（{data.Call_100_Tip}）";
        goLock.Active = altar.GetFunc() is { Unlocked: false };
        redPoint.SetData(altar.NotifyMark);
        ShowFreeCall(altar);
    }

    public void ShowRewards() => AltarRewardListDialog.Show(info!);

    protected override void OnFrame()
    {
        // Frames with the same timestamp are skipped, so the text is not rebuilt on each of them.
        if (info is not null && shownAt != Client.System.NowTimeStamp) ShowFreeCall(info);
    }

    private void ShowFreeCall(AltarInfo altar)
    {
        shownAt = Client.System.NowTimeStamp;
        if (altar.CanFreeCall) AltarButton1.ShowFree();
        else AltarButton1.ShowPrice(altar.Data.Currency, altar.Data.Call_1.CallCost, isShort: false);
        // The first arm that matches wins, so the order counts. A VIP lock outranks the rest; a
        // free call with a limit of 0 shows nothing, and with 2 of 3 left it shows 2/3. Without a
        // free call, a cooldown below 1 means that today's are used up, and a longer one is shown
        // as a wait.
        txtNextTime.Value = altar switch
        {
            _ when altar.GetFunc() is { Unlocked: false, IsVIPFunc: true } func => $"（VIP{func.TargetVIP}或{func.TargetPlayerLevel}级开启）",
            { HasFreeChance: false } or { IsOpenCall100: true } or { CanFreeCall: true, Data.FreeLimit: 0 } => "",
            { CanFreeCall: true } => $"（今日免费次数：{altar.RemainFreeTimes}/{altar.Data.FreeLimit}）",
            { FreeCDTime: < 1 } => "（今日免费次数已用完）",
            _ => $"（{CommonUtil.GetDayOrTime(altar.FreeCDTime)}后免费）",
        };
    }
}

/// <summary>One of the calls of an altar.</summary>
[UiElement]
public class AltarButton : Component
{
    public AltarCallType type;
    [Own] public AltarItem altarItem;
    public Image sprCoinIcon;
    public Text txtPrice;
    public SceneObject goPrice, goFree;

    public void ShowFree()
    {
        goFree.Active = true;
        goPrice.Active = false;
    }

    public void ShowPrice(ItemData currency, int cost, bool isShort)
    {
        goFree.Active = false;
        goPrice.Active = true;
        sprCoinIcon.Show(currency.Icon.Content);
        txtPrice.Value = isShort ? CommonUtil.GetAbbreviatedNumber(cost) : $"{cost}";
    }

    public void Call()
    {
        if (altarItem.info is not { } altar || !altar.GetFunc().CheckUnlocked()) return;
        // The checks go from the altar to the hundred-call to the price, and the first that fails
        // gives its own notice. A shortage is therefore told only for a call that is open.
        if (!altar.IsOpenTopCall) NoticeTip.Show(new("梵天宝鉴需要VIP11或者69级开启", 1, "确定", null));
        else if (type == AltarCallType.Call100 && !altar.IsOpenCall100)
            NoticeTip.Show(new($"凡尘宝鉴百连需要{Client.System.GetMiscValue<int>("Altar.HundredRequireLevel")}级以上开启", 1, "确定", null));
        else if (Payable(altar) is not { } call) TellShortage(altar.Data.Currency);
        else call((success, lines) =>
        {
            // A failed call shows no dialog and sends no event; the lines are relied on only after
            // success.
            if (!success) return;
            CallItemDialog.Show(lines!, null, altar.Data.ID);
            Client.EventMgr.SendEvent(EventEnum.Task_AltarCall);
        });
    }

    /// <summary>
    /// Gives the request to send, or null if this type cannot be paid for. The free call is tried
    /// before the paid single one, so no currency is spent while a free call is there.
    /// </summary>
    private Action<Action<bool, List<RewardItemInfo>?>>? Payable(AltarInfo altar) => type switch
    {
        AltarCallType.Call1 when altar.CanFreeCall => altar.FreeCall,
        AltarCallType.Call1 when altar.CanCall_1 => altar.Call_1,
        AltarCallType.Call10 when altar.CanCall_10 => altar.Call_10,
        AltarCallType.Call100 when altar.CanCall_100 => altar.Call_100,
        _ => null,
    };

    private static void TellShortage(ItemData currency)
    {
        // Gems and gold go through the common shortage handling; any other currency gets a notice
        // that leads to the store.
        if (currency.ItemType is ItemType.Gem or ItemType.RewardGold) Shortages.Tell(currency, "");
        else NoticeTip.Show(new($"您的{currency.Name}数目不足无法开光\n是否前往{Client.Shop.GetFunc(ShopType.Normal)?.DisplayName}", StoreBoard.Show));
    }
}
