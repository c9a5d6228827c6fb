namespace GameUI;

using GameClient;

/// <summary>What the player is told on his way through a payment.</summary>
public static class PayStateMsg
{
    public static void ShowState(PayState state)
    {
        var text = state switch
        {
            PayState.NotEnabled => "支付功能未开启",
            PayState.IsPaying => "正在支付中...",
            PayState.NotAvaliable => "不满足订单条件",
            _ => null,
        };
        if (text is not null) TextTip.Show(text);
    }

    /// <summary>Says how a payment ended. One whose reward hasn't come yet can be asked for again, as often as it takes.</summary>
    public static void ShowOutcome(bool paid, bool gotReward, Action onReward)
    {
        if (!paid) TextTip.Show("支付失败");
        else if (gotReward) onReward();
        else
            // It stays paid, whatever becomes of the next request.
            NoticeTip.Show(new("未查询到相应订单，请稍后重试！\n如果充值成功但未到账，请联系客服！",
                () => Client.IAP.GetReward((_, got) => ShowOutcome(true, got, onReward)))
            { OkText = "重试" });
    }
}
