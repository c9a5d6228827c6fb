namespace GameUI;

using GameClient;

/// <summary>What the player hears when something is missing, and the way to get it.</summary>
public partial class GameUIInterface
{
    /// <summary>Whether the player has so many gems; if not, he is asked whether to recharge.</summary>
    public bool CheckGems(long cost)
    {
        if (Client.Me.Gem.Amount >= cost) return true;
        ShowNoGemTip("元宝不足，是否充值？");
        return false;
    }

    /// <summary>Whether he has so much gold, what has grown back included; if not, he is offered the money tree.</summary>
    public bool CheckGold(long cost)
    {
        if (Client.Me.Gold.NowValue >= cost) return true;
        ShowNoGoldTip("金币不足，是否使用万宝窟？");
        return false;
    }

    /// <summary>Whether the bags have room for rewards; if not, he is told.</summary>
    public bool CheckRoom(IEnumerable<ItemAmount>? rewards)
    {
        if (Client.Bag.IsBagRoomsEnough(rewards)) return true;
        ShowNoBagRoomTip(0, "");
        return false;
    }

    public void ShowNoBagRoomTip(int needRoom, string tipText) => TextTip.Show("背包空间不足");

    public void ShowNoGemTip(string tipText) => NoticeTip.Show(new(tipText, DiamondDialog.Show));

    /// <summary>A limit of the day is reached: offers the next VIP level, while there is one.</summary>
    public void ShowDayLimit(string offer, string atTheTop = "今日次数已达上限", string okText = "确定")
    {
        var vip = Client.Me.VIPLevel;
        if (vip.IsMaxLevel) TextTip.Show(atTheTop);
        else NoticeTip.Show(new(offer, 2, okText, "取消", () => DiamondDialog.Show(true, vip.Level + 1)));
    }

    public void ShowNoGoldTip(string tipText)
    {
        if (Client.MoneyTree.GetFunc() is { Unlocked: false } func) TextTip.Show("当前金币不足，" + func.Description);
        else NoticeTip.Show(new(tipText, MoneyTreeDialog.Show));
    }

    public void PayOrder(int price)
    {
        if (Client.IAP.GetOrderByPrice(price) is not { } order)
        {
            TextTip.Show("该价格的订单不存在");
            return;
        }
        var state = order.GetPayState();
        if (state == PayState.CanPay) order.Pay(new NormalPay(), PayCallback);
        else PayStateMsg.ShowState(state);
    }

    /// <param name="getReward">What was paid for has arrived.</param>
    public void PayCallback(bool ret, bool getReward) => PayStateMsg.ShowOutcome(ret, getReward, () =>
    {
        TextTip.Show("充值成功！");
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
    });
}
