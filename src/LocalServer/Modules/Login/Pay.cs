namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Gems and cards for real money, and the ways to pay an order of any purpose.</summary>
internal sealed class Pay : Module
{
    private const string Purpose = "Pay";

    public JsonArray RequestOrder(Player me, int id, int count = 1)
    {
        var goods = Tables.Find("IAP", id) ?? throw new Refusal("商品不存在！");
        // The price of an offer is ordered through that offer, which delivers it.
        Check.That(!Enum.IsDefined((OrderType)goods.Int("OrderType")), "商品不存在！");
        var left = goods.Int("BuyLimit") is > 0 and var limit ? limit - Bought(me, id) : int.MaxValue;
        var order = me.PlaceOrder(goods, Purpose, id.ToString(), count, left);
        return [order.Number, goods.Int("Price") * count, new JsonObject(), count];
    }

    /// <summary>
    /// What the client's platform believes to be paid; only what the store has told us is confirmed. That holds for delivered
    /// orders, too: the platform keeps a purchase open until it hears of it.
    /// </summary>
    public JsonArray VerifyOrder(Player me, JsonNode? first, JsonArray receipts)
    {
        var numbers = receipts.OfType<JsonArray>().Where(receipt => receipt.Count == 2).Select(receipt => receipt[0].AsText() ?? "");
        return [numbers.Where(number => me.FindOrder(number)?.IsPaid ?? me.WasDelivered(number)).ToJson(number => new JsonArray(number, "1"))];
    }

    public JsonArray GetReward(Player me)
    {
        JsonArray delivered = [];
        Receipt receipt = new(me);
        // An order stays paid, and is handed out when the tables know its goods again.
        foreach (var order in me.DeliverOrders(Purpose, order => Tables.Find("IAP", order.Goods) is not null))
        {
            var goods = Tables.Get("IAP", order.Goods);
            receipt.Give(goods.Int("Item"), goods.Long("Amount") * order.Count).Give(goods.Int("ExItem"), goods.Long("ExAmount") * order.Count);
            me.AddPaidGems(goods.Long("Price") * order.Count);
            World.Get<Activity>().CountPayment(me, goods.Long("Price") * order.Count);
            delivered.Add(new JsonArray(goods.Id, me.State.Object("IAP").Object(goods.Text("ID")).Increase("Ticket", order.Count)));
        }
        return [delivered, me.VipLevel, me.Profile.Int("VipPaidGem"), receipt.Amounts()];
    }

    public JsonArray ConsumeCashTicket(Player me, string number)
    {
        var order = Unpaid(me, number);
        new Receipt(me).Take(ItemType.CashTicket, Tables.Get("IAP", order.Goods).Long("Price") * order.Count);
        order.IsPaid = true;
        return [me.Amount(ItemType.CashTicket)];
    }

    /// <summary>A card names the goods that it pays for, in front of its value.</summary>
    public JsonArray RechargeCardCost(Player me, int card, int price, string number)
    {
        var order = Unpaid(me, number);
        Check.That(Tables.Item(card, ItemType.RechargeCard).Ints("ItemParam")[0] == order.Goods, "充值卡无法支付该订单！");
        new Receipt(me).Take(card, order.Count);
        order.IsPaid = true;
        return [card, me.Amount(card)];
    }

    private static int Bought(Player me, int id) => (me.State.Object("IAP")[id.ToString()] as JsonObject)?.Int("Ticket") ?? 0;

    private static Order Unpaid(Player me, string number) => me.FindOrder(number) is { IsPaid: false } order ? order : throw new Refusal("订单不存在！");
}
