/*
 * Sells activity goods for money and tracks how many were bought. PurchaseChecker finds the order
 * by kind and price, GetState tells whether it can be bought now, and Pay runs the payment and
 * then calls the Collect of the subclass. Collect goes through Client.Activity, which hands the
 * new count to SetBought. If nothing paid for is found, Collect offers itself for another try.
 */
namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Data.Json;

public enum GiftPackageState { Limited, Locked, NoOrder, PayNotEnable, IsPaying, CanBuy }

public static class GiftPackagePayStateMsg
{
    /// <summary>Tells why nothing can be bought; false when there is no such reason.</summary>
    public static bool ShowState(GiftPackageState state)
    {
        string? refusal = state switch
        {
            GiftPackageState.Limited => "已到达购买次数上限",
            GiftPackageState.Locked => "活动礼包未开启，暂不可购买",
            GiftPackageState.NoOrder => "该价格无可用的订单",
            GiftPackageState.PayNotEnable => "支付功能未开启",
            GiftPackageState.IsPaying => "正在支付中...",
            _ => null,
        };
        if (refusal is not null) TextTip.Show(refusal);
        return refusal is not null;
    }
}

/// <summary>Something that an activity sells for money. The parameter is its price, the goal its limit, and the server counts.</summary>
public abstract class PurchaseChecker(OrderType kind) : TaskChecker
{
    public ActivityTaskInfo Info { get; private set; } = null!;
    public PayOrderData? OrderData { get; private set; }

    public override int TaskProgress => GetStat<int>(Key);

    /// <summary>
    /// Task 7 of the kind GiftPackage counts under "7_GiftPackage".
    /// </summary>
    private string Key => $"{Info.Data.ID}_{kind}";

    /// <summary>
    /// OrderData stays null when no order has this kind and price; GetState then answers NoOrder.
    /// </summary>
    public override void SetTaskParam(string? paramStr) => OrderData = Client.IAP.GetOrderByTypeAndPrice(kind, Number(paramStr))?.Data;
    public override void OnInitTaskInfo(TaskInfo info, JObject json) => Info = (ActivityTaskInfo)info;

    /// <summary>
    /// Returns the first reason that applies, so the order of the tests decides which message the
    /// player sees. The test for a missing order has to come before the one that reads its price.
    /// With orders switched off, a cash ticket that covers the price still lets him buy.
    /// </summary>
    public GiftPackageState GetState()
    {
        if (Info.State == TaskState.Locked) return GiftPackageState.Locked;
        if (TaskProgress >= TaskGoal) return GiftPackageState.Limited;
        if (OrderData is null) return GiftPackageState.NoOrder;
        if (!Client.Config.IsOrderEnable && !Client.Bag.CheckCashTicket(OrderData.Price)) return GiftPackageState.PayNotEnable;
        return Prices.IsPaying ? GiftPackageState.IsPaying : GiftPackageState.CanBuy;
    }

    public void SetBought(int count, bool isRewarded)
    {
        // Taken before SetCount overwrites the old count. From 1 to 3 it is 2, and the event
        // reports two purchases; the same count again gives 0 and no event.
        int more = count - TaskProgress;
        Info.SetCount(Key, count);
        if (isRewarded) Info.SetSoldOut();
        if (more > 0 && OrderData is not null) Client.EventMgr.SendEvent(EventEnum.System_ActivityPaied, OrderData.ID, more);
    }

    /// <summary>Tells the player why he can't buy, or has the order paid and calls <paramref name="collect"/>.</summary>
    protected void Pay(string orderRoute, string failure, Action collect)
    {
        if (GiftPackagePayStateMsg.ShowState(GetState())) return;
        // Carnival tasks are turned away before an order is requested, since the request below
        // names the module "Activity" and an activity's ID.
        if (Info is CarnivalTaskInfo)
        {
            Log.Error($"Not Support {kind} Task in {Info.Data.TaskMode}");
            TextTip.Show(failure);
            return;
        }
        // The doubled braces leave a literal {0} in the message, to be filled with the order's ID
        // later.
        Prices.Pay("Activity", orderRoute, [Info.Activity.ID, Info.Data.ID], $"[Client] {kind} OrderID={{0}} Not Found!", isPaid =>
        {
            if (isPaid) collect();
            else TextTip.Show(failure);
        });
    }
}

/// <summary>A bundle of the task's rewards.</summary>
public class GiftPackageChecker() : PurchaseChecker(OrderType.GiftPackage)
{
    public void BuyGiftPackage() => Pay("RequestGiftPackageOrder", "购买活动礼包失败", Collect);

    /// <summary>
    /// Goes by the lines and not by the success flag: they are null when the reply names no
    /// package.
    /// </summary>
    private static void Collect() => Client.Activity.GetGiftPackageReward((_, lines) =>
    {
        if (lines is null)
        {
            Shortages.OfferRetry(Collect);
            return;
        }
        UI.Dialog.CloseIfOnTop(UIType.Dialog_GiftPackageInfo);
        GetItemDialog.Show("成功购买", lines);
    });
}

/// <summary>The growth fund gives nothing itself: its tiers are tasks that wait for this one.</summary>
public class GrowthFundChecker() : PurchaseChecker(OrderType.GrowthFund)
{
    public void Buy() => Pay("RequestGrowthFundOrder", "购买失败", Collect);

    /// <summary>
    /// isFound turns true only when the reply lists a paid fund, so a failed request also ends in
    /// the offer to retry.
    /// </summary>
    private static void Collect() => Client.Activity.GetGrowthFundReward((_, isFound) =>
    {
        if (isFound) TextTip.Show("购买成功");
        else Shortages.OfferRetry(Collect);
    });
}
