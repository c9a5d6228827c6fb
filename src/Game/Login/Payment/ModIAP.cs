namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;
using NorPlugin.Pack;

/// <summary>
/// What can be bought for real money, and the road from the order to its reward: the server makes an order, the plug-in
/// has it paid, and the server hands out whatever it knows to be paid.
/// </summary>
public class ModIAP : ClientModule
{
    /// <summary>A dearer pack of gems is offered only beside the month cards.</summary>
    private const int HighestEarlyPrice = 648;

    private readonly Dictionary<int, PayOrderInfo> orderList = [];

    /// <summary>Null before the first login.</summary>
    [State] public IPayPlugin? PayPlugin { get; private set; }

    /// <summary>Opens the recharge dialog and its entries.</summary>
    public SystemFunc? GetRechargeFunc() => Client.FuncMgr.GetFunc("Recharge");

    public override void InitData(DbAccess db) => db.Read("IAP", "ID", orderList, row => new(new PayOrderData(row)));

    public override void InitInfo(JObject json)
    {
        foreach (var paid in json["IAP"].OptObject())
            if (int.TryParse(paid.Name, CultureInfo.InvariantCulture, out var id) && Item(id) is { } order)
                order.PaiedTimes = paid["Ticket"].OptInt();
        if (PayPlugin is null) SetPayPlugin<SDKPay>();
    }

    public override void ResetInfo()
    {
        foreach (var order in orderList.Values) order.PaiedTimes = 0;
    }

    public override void ResetData()
    {
        orderList.Clear();
        PayPlugin?.ResetState();
    }

    /// <summary>Puts a plug-in in the place of the one before. It lives as long as the client.</summary>
    public IPayPlugin SetPayPlugin<T>() where T : Component, IPayPlugin, new()
    {
        if (PayPlugin is T known) return known;
        (PayPlugin as Component)?.Host.DestroyNow();
        return PayPlugin = new SceneObject(typeof(T).Name, Host).Add<T>();
    }

    public PayOrderInfo? Item(int id) => orderList.GetValueOrDefault(id);
    public PayOrderInfo? GetOrderByID(int orderID) => Item(orderID);

    /// <summary>A pack of gems or a card of this price that is on offer now.</summary>
    public PayOrderInfo? GetOrderByPrice(int price) =>
        Find(order => order.Data.Price == price && order.Data.OrderType is OrderType.Gem or OrderType.MonthCard && order.IsShow);

    /// <summary>The first order of a kind, on offer or not.</summary>
    public PayOrderInfo? GetOrderByType(OrderType type) => Find(order => order.Data.OrderType == type);

    public PayOrderInfo? GetOrderByTypeAndPrice(OrderType type, int price) =>
        Find(order => order.Data.OrderType == type && order.Data.Price == price);

    /// <summary>The first in the order of the table.</summary>
    private PayOrderInfo? Find(Func<PayOrderInfo, bool> wanted) => orderList.Values.FirstOrDefault(wanted);

    /// <summary>What the recharge dialog offers. The platform may hide prices and turn the gem packs around.</summary>
    public List<PayOrderInfo> GetOrderList()
    {
        var hasCards = Client.FuncMgr.GetFunc("MonthCard") is { Unlocked: true };
        var list = orderList.Values.Where(order => order.IsShow && order.Data.OrderType switch
        {
            OrderType.Gem => (hasCards || order.Data.Price <= HighestEarlyPrice)
                && Client.Config.GetValue($"RemoveOrder_{order.Data.Price}", "false") == "false",
            OrderType.MonthCard => hasCards,
            OrderType.FakeMonthCard => !hasCards,
            _ => false,
        }).OrderBy(order => order.Data.OrderIndex).ToList();
        if (Client.Config.GetValue("OrderDesc", "false") != "true") return list;
        // Cards keep their places among the gem packs.
        var gems = new Stack<PayOrderInfo>(list.Where(IsGem));
        return list.ConvertAll(order => IsGem(order) ? gems.Pop() : order);

        static bool IsGem(PayOrderInfo order) => order.Data.OrderType == OrderType.Gem;
    }

    /// <summary>Has the server look at what the platform reports as paid. Nothing to report is a success.</summary>
    public void VerifyOrder(Action<bool>? onDone)
    {
        var paid = JArray.OptParse(PayPlugin?.GetPaidOrder());
        var receipts = paid is [_, var orders, ..]
            ? JArray.From(orders.OptObject().Where(order => order.IsString), order => new JArray { order.Name, order })
            : [];
        if (receipts.Count == 0)
        {
            onDone?.Invoke(true);
            return;
        }
        paid[1] = receipts;
        Client.DataPack.AddPack(new PackItem
        {
            M = "Pay",
            A = "VerifyOrder",
            P = paid,
            IsSecret = true,
            CallBack = pack =>
            {
                if (pack is not { Success: true, Msg: [var confirmed, ..] }) return;
                var result = new JObject();
                foreach (var order in confirmed.OptArray())
                    if (order is JArray and [var key, var value]) result[key.OptString()] = value.GetString() ?? "";
                PayPlugin?.ConsumeOrder(result);
            },
            OnDone = onDone,
        });
    }

    /// <summary>Collects what was paid for.</summary>
    /// <param name="onDone">Whether the server answered, and whether anything has arrived.</param>
    public void GetReward(Action<bool, bool>? onDone)
    {
        // Queued first, so that the server knows what it is asked for.
        VerifyOrder(null);
        Client.DataPack.RequestValue("Pay", "GetReward", null, reply =>
        {
            if (reply[0] is not JArray { Count: > 0 } delivered) return false;
            int level = reply[1].OptInt(), paidGem = reply[2].OptInt();
            if (level != 0 || paidGem != 0) Client.Me.VIPLevel.SetValue(level, paidGem);
            Client.Bag.ApplyItemAmount(reply[3].GetArray());
            foreach (var entry in delivered)
            {
                if (Item(entry[0].AsInt()) is not { } order) continue;
                order.PaiedTimes = entry[1].AsInt();
                Client.EventMgr.SendEvent(EventEnum.System_OrderPaied, order.Data.ID, order.Data.OrderType);
            }
            return true;
        }, onDone);
    }

    public void ConsumeCashTicket(string cpOrderID, Action<bool>? onDone) => Client.DataPack.Request("Pay", "ConsumeCashTicket", [cpOrderID], reply =>
    {
        if (reply[0].GetInt() is { } left) Client.Item.FindItemByType(ItemType.CashTicket)?.SetAmount(left, null);
    }, onDone);

    public void RechargeCardCost(RechargeCard card, string cpOrderID, Action<bool>? onDone) =>
        Client.DataPack.Request("Pay", "RechargeCardCost", [$"{card.ID}", $"{card.price}", cpOrderID], reply =>
        {
            if (reply[1].GetInt() is not { } left) return;
            Client.Item.Item(reply[0].AsInt())?.SetAmount(left, null);
            card.SetAmount(left, null);
        }, onDone);
}
