/*
 * Shows the player's energy, its price and its recovery, and buys more for gems. The amount and
 * both countdowns are given functions to read, while the other texts are written once by SetData
 * and change only when it runs again, on Player_AdvValueChange or when the dialog is resumed. Buy
 * checks the limits before it sends the request.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Sells the energy that boss fights cost, and tells when it comes back by itself.</summary>
public class BuyAdvValueDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/BuyAdvValueDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_BuyAdvValue, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtCurrentValue, txtBoughtTimes, txtCost, txtReward, txtNextStoreTime, txtAllStoreTime, txtStoreUpdateTime;

    private static AdventureValue info => Client.Me.AdventureValue;

    public static void Show() => UI.Dialog.ShowUI<BuyAdvValueDialog>(ThisInfo);

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.Player_AdvValueChange);

    public override void SetData()
    {
        txtCurrentValue.Follow(() => info.NowValue, value => $"{value} 次");
        txtBoughtTimes.Value = $"{info.TodayBuyTimes} / {info.BuyLimit}";
        txtCost.ShowCost(info.BuyGemCost, Client.Me.Gem.Amount);
        // A RestoreTime of 360 seconds reads as 6 minutes.
        txtStoreUpdateTime.Value = $"{info.RestoreTime / 60}分钟/次";
        txtReward.Value = $"{info.BuyGetAmount} <Color=#31637AFF>探索次数</Color>";
        txtNextStoreTime.CountDown(() => info.RestoreNextTime, Describe);
        txtAllStoreTime.CountDown(() => info.RestoreAllTime, Describe);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // The price and the gems beside it are read just once per SetData, so they are read again
        // here.
        SetData();
    }

    private static string Describe(long left) => left <= 0 ? "探索次数已满" : UIData.StrColorRed + CommonUtil.GetSimpleFormatTime(left) + UIData.StrColorEnd;

    public void Buy()
    {
        // The gems are checked last, so the price only comes up when a purchase is allowed at all.
        if (info.IsReachLimit) TextTip.Show("您的探索次数已到达上限了哦，先消耗掉一些吧！");
        else if (info.RemainBuyTimes < 1) TextTip.Show("购买次数已达上限，不可续购");
        else if (UI.Interface.CheckGems(info.BuyGemCost)) info.BuyAdvValue(success =>
        {
            if (!success) return;
            TextTip.Show("购买成功！");
            // The reply may come when another dialog already lies on top, which must not be closed
            // in its place.
            CloseIfOnTop();
        });
    }
}
