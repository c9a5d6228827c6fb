namespace GameClient;

using GameUI;

public enum PayState { NotEnabled, IsPaying, NotAvaliable, CanPay }

public abstract class PayType;

public class NormalPay : PayType;

public class PayOrderInfo
{
    public PayState GetPayState() => PayState.NotEnabled;
    public void Pay(PayType type, Action<bool, bool>? onDone) => onDone?.Invoke(false, false);
}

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
}
