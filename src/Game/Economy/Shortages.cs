namespace GameUI;

using GameClient;

/// <summary>What a player is told who lacks something, or whose goods are late.</summary>
public static class Shortages
{
    /// <summary>Offers the way to more gems or gold. Of everything else it says <paramref name="tip"/> and shows where that comes from.</summary>
    public static void Tell(ItemData? missing, string tip)
    {
        switch (missing?.ItemType)
        {
            case ItemType.Gem: UI.Interface.ShowNoGemTip("元宝不足，是否充值？"); break;
            case ItemType.RewardGold: UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？"); break;
            default:
                TextTip.Show(tip);
                ItemInfoTipDialog.Show(missing);
                break;
        }
    }

    /// <param name="text">With {0} for the level.</param>
    public static void TellVip(string text, int level, int buttons = 2) => NoticeTip.Show(new(
        string.Format(text, UIData.StrColorDarkGreen + level + UIData.StrColorEnd), buttons, "查看特权", () => DiamondDialog.Show(true, level)));

    /// <summary>The payment went through, but its goods haven't come yet.</summary>
    public static void OfferRetry(Action retry, string text = "未查询到相应订单，请稍后重试！\n如果购买成功但未到账，请联系客服！") =>
        NoticeTip.Show(new(text, retry) { OkText = "重试" });
}
