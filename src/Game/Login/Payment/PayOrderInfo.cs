namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Pack;

public enum PayState { NotEnabled, IsPaying, NotAvaliable, CanPay }

/// <summary>An order as this player sees it, and the way to buy it.</summary>
public class PayOrderInfo(PayOrderData data)
{
    /// <summary>What <see cref="PaiedTimes"/> comes to when all that was ordered has arrived.</summary>
    private int orderedTimes;

    public PayOrderData Data { get; } = data;

    /// <summary>How often the player has paid for it.</summary>
    public int PaiedTimes { get; set; }

    /// <summary>How many the next request asks for.</summary>
    public int Count { get; set; } = 1;

    /// <summary>Of a chain of offers one is shown at a time: the next one follows when the limit of the one before is reached.</summary>
    public bool IsShow =>
        Data.ParentOrder?.MyInfo is not { IsShow: true } && Data.ParentOrder?.ParentOrder?.MyInfo is not { IsShow: true }
        && (Data.BuyLimit == 0 || PaiedTimes < Data.BuyLimit);

    public PayState GetPayState()
    {
        if (!IsShow) return PayState.NotAvaliable;
        if (Client.IAP.PayPlugin is { IsPaying: true }) return PayState.IsPaying;
        return Client.Config.IsOrderEnable || Client.Bag.CheckCashTicket(Data.Price) ? PayState.CanPay : PayState.NotEnabled;
    }

    /// <summary>The whole way: an order of the server, its payment, its reward.</summary>
    /// <param name="onDone">Whether it was paid, and whether what was paid for has arrived.</param>
    public void Pay(PayStruct type, Action<bool, bool>? onDone)
    {
        if (type.Type == PayType.Normal && GetPayState() != PayState.CanPay)
        {
            onDone?.Invoke(false, false);
            return;
        }
        RequestOrder((success, req) =>
        {
            if (!success || req is null || Client.IAP.PayPlugin is not { } plugin)
            {
                onDone?.Invoke(false, false);
                return;
            }
            int due = orderedTimes = Math.Max(orderedTimes, PaiedTimes) + req.Count;
            plugin.Pay(req, type, paid =>
            {
                // Its goods may have come with those of the payment before.
                if (paid) Client.IAP.GetReward((_, gotReward) => onDone?.Invoke(true, gotReward || PaiedTimes >= due));
                else onDone?.Invoke(false, false);
            });
        });
    }

    public void RequestOrder(Action<bool, PayOrderReq?>? onDone) => Client.DataPack.RequestValue("Pay", "RequestOrder", [Data.ID, Count], reply =>
        reply[0].GetString() is { } id ? new PayOrderReq(Data, id, reply[3].OptInt(1), reply[1].AsFloat(), reply[2].OptObject()) : null, onDone);
}
