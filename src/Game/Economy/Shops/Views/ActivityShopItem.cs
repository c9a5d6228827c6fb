/*
 * Draws one row of an event shop and buys its goods. Draw fills the labels and flags from the
 * goods; Buy asks for their state, and either explains what stands in the way or starts the
 * purchase, whose outcome comes back to OnBought.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One of the goods of an event shop, bought with one tap.</summary>
public class ActivityShopItem : BaseLoopListItem<ActivityShopItemInfo>
{
    public CommonItemIcon Icon;
    public Text txtName, txtLimitCount, txtRecommend, txtDiscount, txtVIP;
    public OfferPrice price;
    public SceneObject[] goSaleOut;

    protected override void Draw(ActivityShopItemInfo goods)
    {
        Host.Name = $"{goods.Slot}";
        Icon.SetItemIconData(goods.Item.Data, goods.Item.Amount, "x");
        txtName.Value = goods.Item.Data?.Name ?? "";
        price.Show(goods.Currency);
        txtLimitCount.Value = goods.IsNotLimited ? "" : $"( 限购{goods.HasBuyTimes}/{goods.TotalBuyTimes} )";
        txtVIP.ShowFlag(goods.NeedVip > 0 ? $"VIP{goods.NeedVip}" : null);
        txtDiscount.ShowDiscount(goods.Discount);
        // Recommend has a tag of its own, Normal has none, and every other state gets the second
        // tag.
        if (goods.State == ActivityShopItemState.Recommend) txtRecommend.ShowFlag("推荐", "Frame_BG_MallTag1");
        else txtRecommend.ShowFlag(goods.State == ActivityShopItemState.Normal ? null : "热销", "Frame_BG_MallTag2");
        foreach (var part in goSaleOut) part.Active = goods.IsSoldOut;
    }

    public void ShowItemTip() => ItemInfoTipDialog.Show(info?.Item.Data);

    public void Buy()
    {
        // Without goods, or without data for their currency, a tap does nothing.
        if (info is not { Currency.Data: { } currency } goods) return;
        switch (goods.GetBuyState())
        {
            case ActivityShopBuyState.SoldOut: TextTip.Show("该物品已售罄"); break;
            case ActivityShopBuyState.NoCurrency: Shortages.Tell(currency, "当前所需的货币不足"); break;
            case ActivityShopBuyState.NeedVipLevel: Shortages.TellVip("该物品VIP{0}尊享，特权等级不足！", goods.NeedVip); break;
            case ActivityShopBuyState.PayNotEnabled: PayStateMsg.ShowState(PayState.NotEnabled); break;
            case ActivityShopBuyState.IsPaying: PayStateMsg.ShowState(PayState.IsPaying); break;
            case ActivityShopBuyState.NeedBagRoom: UI.Interface.ShowNoBagRoomTip(0, "缺少{0}个背包格子，是否扩充？"); break;
            default: goods.Buy(OnBought); break;
        }

        // Success without lines means that the payment went through but the goods haven't come.
        // The retry collects them with this same handler, so it can be offered again after another
        // empty answer.
        void OnBought(bool success, List<RewardItemInfo>? lines)
        {
            if (!success) TextTip.Show("购买物品失败");
            else if (lines is null) Shortages.OfferRetry(() => goods.Collect(OnBought));
            else ActivityShopBoard.ShowRewards(lines);
            // The reply may come after the row is gone, so it is redrawn only if it still exists.
            if (this.Exists()) RefreshData();
        }
    }
}
