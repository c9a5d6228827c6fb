namespace GameUI;

using GameClient;

/// <summary>What the player hears when something is missing, and the way to get it.</summary>
public partial class GameUIInterface
{
    public void ShowNoBagRoomTip(int needRoom, string tipText) => TextTip.Show("背包空间不足");

    public void ShowNoGemTip(string tipText) => NoticeTip.Show(new NoticeTipData(tipText, DiamondDialog.Show));

    public void ShowNoGoldTip(string tipText)
    {
        if (Client.MoneyTree.GetFunc() is { Unlocked: false } func) TextTip.Show("当前金币不足，" + func.Description);
        else NoticeTip.Show(new NoticeTipData(tipText, MoneyTreeDialog.Show));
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
