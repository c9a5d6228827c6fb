/*
 * Shows one package and buys it. Show stores the package in the dialog, SetData draws it, and
 * BuyPackage either starts the purchase or tells the player what stands in the way. PayCallback
 * then separates a failed payment from one whose content has not arrived yet, and shows the items
 * once they are there.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a package holds, and the button that buys it.</summary>
public class MallPackageInfoDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/MallPackageInfoDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MallPackageInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtName, txtDesc, txtDiscount;
    public OfferPrice price;
    public RewardRow contents;

    [State] private MallPackageItemInfo? info;

    public static void Show(MallPackageItemInfo package) => UI.Dialog.ShowWith<MallPackageInfoDialog>(ThisInfo, dialog => dialog.info = package);

    public override void SetData()
    {
        if (info is null) return;
        txtName.Value = info.Name;
        txtDesc.Value = info.Desc.Length == 0 ? "（购买后即可获得全部道具）" : $"（{info.Desc}）";
        txtDiscount.ShowDiscount(info.Discount);
        price.Show(info.Currency, info.Discount);
        contents.Show(info.Items);
    }

    public void BuyPackage()
    {
        // Without a package or a known currency the button does nothing.
        if (info is not { Currency.Data: { } currency }) return;
        switch (info.GetBuyState())
        {
            case MallBuyState.SoldOut: TextTip.Show("当前礼包已售罄"); break;
            // Must stand before the general NoCurrency case, which would otherwise catch a lack of
            // score as well and send it to Shortages.
            case MallBuyState.NoCurrency when currency.ItemType == ItemType.Score: TextTip.Show("当前所需的积分不足"); break;
            case MallBuyState.NoCurrency: Shortages.Tell(currency, "当前所需的货币不足"); break;
            case MallBuyState.NeedVipLevel: Shortages.TellVip("该礼包VIP{0}尊享，特权等级不足！", info.NeedVip); break;
            case MallBuyState.OutDate: TextTip.Show("当前所售物品不在可购买时间内"); break;
            case MallBuyState.NeedBagRoom: UI.Interface.ShowNoBagRoomTip(0, "缺少{0}个背包格子，是否扩充？"); break;
            case MallBuyState.CanBuy: info.Buy(PayCallback); break;
        }
    }

    private void PayCallback(bool success, List<RewardItemInfo>? lines)
    {
        // Three outcomes: no success is a failed purchase, success with null lines is a paid
        // package not yet delivered, and success with lines is complete. The retry only asks for
        // the reward and comes back here with success set, so it can be offered again until lines
        // arrive, without a second payment.
        if (!success) TextTip.Show("购买商城礼包失败");
        else if (lines is null) Shortages.OfferRetry(() => Client.Mall.MallPackage.GetPackageReward((_, late) => PayCallback(true, late)));
        else
        {
            CloseIfOnTop();
            GetItemDialog.Show(info!.Name, lines);
        }
    }
}
