namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// Orders for real money. An order is made here, paid somewhere else (at the store, by tickets, by a card),
/// and handed out by "GetReward" once.
/// </summary>
internal sealed class Pay : Module
{
    private const int MaxOpen = 50, MaxDelivered = 50;

    public JsonArray RequestOrder(Player me, int id, int count = 1)
    {
        var row = World.Tables.Find("IAP", id) ?? throw new Refusal("商品不存在！");
        var limit = row.Int("BuyLimit");
        if (count is < 1 or > 1000 || limit > 0 && Paid(me, id) + count > limit)
            throw new Refusal("购买次数已达上限！");
        var orders = me.Private.Object("Orders");
        foreach (var old in orders.Where(o => !o.Value!.AsObject().Bool("IsPaid")).Select(o => o.Key).ToList().SkipLast(MaxOpen))
            orders.Remove(old);
        // The number tells the store whose order it is.
        var order = $"{World.Number}-{me.Id}-{me.Private.Increase("NextOrder", 1)}-{World.Dice.Next(100_000, 1_000_000)}";
        orders[order] = new JsonObject { ["ID"] = id, ["Count"] = count, ["IsPaid"] = false };
        return [order, row.Int("Price") * count, new JsonObject(), count];
    }

    /// <summary>
    /// What the client's platform believes to be paid; only what the store has told us is confirmed. That holds for delivered
    /// orders, too: the platform keeps a purchase open until it hears of it.
    /// </summary>
    public JsonArray VerifyOrder(Player me, JsonNode? first, JsonArray receipts)
    {
        JsonArray confirmed = [];
        var delivered = me.Private.Array("Delivered");
        foreach (var key in receipts.OfType<JsonArray>().Where(r => r.Count == 2).Select(r => r[0].AsText() ?? ""))
            if (me.IsPaid(key) || delivered.Any(d => d.AsText() == key))
                confirmed.Add(new JsonArray(key, "1"));
        return [confirmed];
    }

    public JsonArray GetReward(Player me)
    {
        JsonArray delivered = [];
        Receipt receipt = new(me);
        var (orders, done) = (me.Private.Object("Orders"), me.Private.Array("Delivered"));
        foreach (var (key, value) in orders.Where(o => o.Value!.AsObject().Bool("IsPaid")).ToList())
        {
            var (id, count) = (value!.AsObject().Int("ID"), value.AsObject().Int("Count"));
            // It stays paid, and is handed out when the tables know its goods again.
            if (World.Tables.Find("IAP", id) is not { } row)
                continue;
            orders.Remove(key);
            done.Add(key);
            if (done.Count > MaxDelivered)
                done.RemoveAt(0);
            receipt.Give(row.Int("Item"), (long)row.Int("Amount") * count).Give(row.Int("ExItem"), (long)row.Int("ExAmount") * count);
            me.AddPaidGems(World.Tables.Find("Item", row.Int("Item"))?.Int("ItemType") == (int)ItemType.Gem
                ? (long)row.Int("Amount") * count : (long)row.Int("Price") * 10 * count);
            delivered.Add(new JsonArray(id, me.State.Object("IAP").Object(id.ToString()).Increase("Ticket", count)));
        }
        var player = me.State.Object("Player");
        return [delivered, player.Int("VipLevel"), player.Int("VipPaidGem"), receipt.Amounts()];
    }

    public JsonArray ConsumeCashTicket(Player me, string order)
    {
        var price = World.Tables.Find("IAP", Open(me, order).Int("ID"))!.Int("Price") * Open(me, order).Int("Count");
        new Receipt(me).Take(ItemType.CashTicket, price);
        me.MarkPaid(order);
        return [me.Amount(World.Tables.FirstItem(ItemType.CashTicket)!.Int("ID"))];
    }

    /// <summary>A card names the order that it pays for, in front of its value.</summary>
    public JsonArray RechargeCardCost(Player me, int card, int price, string order)
    {
        var open = Open(me, order);
        var item = World.Tables.Find("Item", card);
        if (item?.Int("ItemType") != (int)ItemType.RechargeCard || item.Text("ItemParam").Split('|')[0] != open.Text("ID"))
            throw new Refusal("充值卡无法支付该订单！");
        new Receipt(me).Take(card, open.Int("Count"));
        me.MarkPaid(order);
        return [card, me.Amount(card)];
    }

    private static int Paid(Player me, int id) => (me.State.Object("IAP")[id.ToString()] as JsonObject)?.Int("Ticket") ?? 0;

    private static JsonObject Open(Player me, string order) =>
        me.Private.Object("Orders")[order] is JsonObject open && !open.Bool("IsPaid") ? open : throw new Refusal("订单不存在！");
}
