/*
 * Lets the player choose how many shares of the current draw to buy, then pays for them. SetData
 * starts at one share, ChangeBuyAmount keeps the number in range and redraws the labels, and
 * UseButton asks for the draw's state again before it hands the number over. PayCallback takes the
 * outcome and is entered again by each retry while the paid shares have not arrived.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Buys shares of the draw.</summary>
public class MallOneRechargeDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/MallOneRechargeDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MallOneRecharge, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static MallOneRechargeDialog? instance => Newest.Of<MallOneRechargeDialog>();

    public Text Number, LeftNumber, txtPrice;

    [State] private int chipAmount = 1;

    public static void Show() => UI.Dialog.ShowUI<MallOneRechargeDialog>(ThisInfo);

    public override void SetData()
    {
        chipAmount = 1;
        ChangeBuyAmount(0, false);
    }

    /// <summary>
    /// With isMax the number jumps to the highest allowed: a limit of 5 gives 5 with 8 shares left,
    /// but 3 with 3 left. It stays at 1 even when none are left.
    /// </summary>
    public void ChangeBuyAmount(int amount, bool isMax)
    {
        if (Client.Mall.MallLuckyOne is not { } draw) return;
        // A configured count of 0 or less means no limit.
        int most = SDKManager.OneMaxCount() is > 0 and var limit ? limit : int.MaxValue;
        if (chipAmount + amount > most)
        {
            TextTip.Show($"本次最多可购买份额为{most}份");
            return;
        }
        chipAmount = Math.Max(1, Math.Min(draw.LeftCount, isMax ? most : chipAmount + amount));
        Number.Value = $"{chipAmount}";
        LeftNumber.Value = $"{Math.Max(0, draw.LeftCount - chipAmount)}";
        txtPrice.Value = Prices.MoneyText(chipAmount * (draw.OrderData?.Price ?? 1));
    }

    public void UseButton()
    {
        if (Client.Mall.MallLuckyOne is not { } draw) return;
        draw.InitLuckyOneShop(success =>
        {
            if (!success || !LuckyOneBoard.CheckOnSale(draw)) return;
            // Compared only after the query, as others may have bought shares while the dialog was
            // open.
            if (chipAmount > draw.LeftCount) TextTip.Show("购买数量超出剩余数量");
            else draw.BuyLuckyOne(chipAmount, PayCallback);
        });
    }

    private static void PayCallback(bool payRet, bool getReward)
    {
        // A retry passes true for payRet, so only the delivery is still in question.
        if (!payRet) TextTip.Show("支付失败");
        else if (!getReward)
            Shortages.OfferRetry(() => Client.Mall.MallLuckyOne?.GetLuckyOneReward((_, got) => PayCallback(true, got)),
                "未查询到相应订单，请稍后重试！\n如果充值成功但未到账，请联系客服！");
        else
        {
            TextTip.Show("购买成功");
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
            LuckyOneBoard.instance?.Refresh();
            UI.Dialog.CloseIfOnTop(ThisInfo.Type);
        }
    }
}
