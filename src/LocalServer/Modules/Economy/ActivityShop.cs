/*
 * Runs shops that are open for a round, each with a shelf per player, kept by round id in
 * EventShelves. GetShopItem restocks the shelf by the shop's times and RefreshShopItem refills it
 * for a price; both draw rows of ActivityShopItem. A slot is a position on that shelf, which
 * Choose checks for a purchase. Buy settles in game currency at once, while RequestOrder places an
 * order for money that GetReward later hands out and counts.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The shops that open for a time. A limit holds until the shelf is filled anew.</summary>
internal sealed class ActivityShop : Module
{
    private const string Table = "ActivityShop", Function = "Activity.Shop";

    private sealed class EventShelves
    {
        public Dictionary<int, Shelf> OfRound { get; set; } = [];
    }

    public JsonArray QueryShop(Player me, JsonArray held)
    {
        var open = Offer.Running(World, Table);
        var mine = me.Part<EventShelves>();
        // Forgets the shelves of closed rounds, with their purchase counts.
        mine.OfRound = mine.OfRound.Where(shelf => open.Exists(shop => shop.Id == shelf.Key)).ToDictionary();
        return [Offer.Changes(held, open.Select(Describe))];
    }

    /// <summary>
    /// Reads without making a shelf; a round not yet visited gives 0.
    /// </summary>
    public JsonArray GetLastRefreshTime(Player me, int id) => [me.Part<EventShelves>().OfRound.GetValueOrDefault(id)?.Time ?? 0];

    [Needs(Function)]
    public JsonArray GetShopItem(Player me, int id)
    {
        var (shop, shelf) = Enter(me, id);
        // The draw is passed as a function, so it happens only if Restock calls for it.
        shelf.Restock(Now, shop.Ints("RefreshTime"), () => Draw(shop));
        return [ToJson(shelf), shelf.Time];
    }

    [Needs(Function)]
    public JsonArray RefreshShopItem(Player me, int id)
    {
        var (shop, shelf) = Enter(me, id);
        new Receipt(me).Take(shop.Int("CurrencyID"), shop.Int("CurrencyAmount"));
        shelf.Fill(Draw(shop));
        return [me.Balance(shop.Int("CurrencyID")), ToJson(shelf)];
    }

    [Needs(Function)]
    public JsonArray Buy(Player me, int id, int slot)
    {
        var (place, goods) = Choose(me, id, slot, isForMoney: false);
        // Overflow.Refuse goes with a purchase made on the spot. Bought is raised after this line,
        // so an exception here leaves the count as it was.
        var receipt = new Receipt(me, Overflow.Refuse).Take(goods.Int("CurrencyID"), goods.Int("CurrencyAmount")).Give([goods.Goods()]);
        return [me.Balance(goods.Int("CurrencyID")), receipt.Amounts(), ++place.Bought];
    }

    [Needs(Function)]
    public JsonArray RequestOrder(Player me, int id, int slot)
    {
        var (place, goods) = Choose(me, id, slot, isForMoney: true);
        // Room is checked before an order exists, because the goods arrive only after payment,
        // through GetReward.
        Check.That(me.HasRoom([goods.Goods()]), "背包空间不足！");
        var price = Tables.OrderRow(OrderType.ActivityShop, goods.Int("CurrencyAmount"));
        // Names the goods and not the slot, since the shelf may be filled anew before delivery and
        // the slot then hold something else.
        return me.PlaceOrder(price, Table, $"{id}:{goods.Id}", left: Left(place, goods)).ToReply(Tables);
    }

    /// <summary>Purchases are counted when they are delivered; this only tells the count.</summary>
    public JsonArray SetBuyTimes(Player me, int id, int slot) => [Check.At(Enter(me, id).Shelf.Places, slot).Bought];

    /// <summary>Hands out what was paid for, also when its shop has closed since.</summary>
    public JsonArray GetReward(Player me)
    {
        Receipt receipt = new(me);
        JsonArray lines = [];
        foreach (var order in me.DeliverOrders(Table, order => Tables.Find("ActivityShopItem", SubjectOf(order).Goods) is not null))
        {
            var (shop, id) = SubjectOf(order);
            var goods = Tables.Get("ActivityShopItem", id).Goods();
            receipt.CountPayment(order).Give([goods]);
            lines.Add(goods.ToJson());
            // The count rises only if the shelf still exists and still holds these goods. The
            // goods themselves are handed out either way.
            if (me.Part<EventShelves>().OfRound.GetValueOrDefault(shop)?.Places.Find(place => place.Goods == id) is { } sold) sold.Bought++;
        }
        return [lines, receipt.Amounts()];
    }

    private (Row Shop, Shelf Shelf) Enter(Player me, int id)
    {
        var shop = Offer.Get(World, Table, id).Row;
        // The first visit to a round makes its shelf; Offer.Get comes first, so a round it refuses
        // leaves no entry.
        return (shop, me.Part<EventShelves>().OfRound.GetOrAdd(id));
    }

    private (Shelf.Place Place, Row Goods) Choose(Player me, int id, int slot, bool isForMoney)
    {
        var place = Check.At(Enter(me, id).Shelf.Places, slot);
        var goods = Tables.Get("ActivityShopItem", place.Goods);
        // Keeps goods priced in money out of Buy, and goods priced in game currency out of
        // RequestOrder.
        Check.That(Tables.IsMoney(goods.Int("CurrencyID")) == isForMoney);
        Check.That(Left(place, goods) > 0, "该物品已售罄");
        Check.That(me.VipLevel >= goods.Int("VipLevel"), "VIP等级不足！");
        return (place, goods);
    }

    /// <summary>
    /// Takes as many of the shop's rows as it has slots.
    /// </summary>
    private List<Row> Draw(Row shop) => Dice.Some(Tables.Where("ActivityShopItem", "ShopID", shop.Id), shop.Int("Slot"));

    private JsonArray ToJson(Shelf shelf)
    {
        // A row that the table has lost would leave a gap in the list, and every later place would mean another.
        shelf.Places.RemoveAll(place => Tables.Find("ActivityShopItem", place.Goods) is null);
        return shelf.Places.ToJson(place => Entry(Tables.Get("ActivityShopItem", place.Goods), place.Bought));
    }

    private static JsonArray Entry(Row goods, int bought) =>
    [
        goods.Int("ItemID"), goods.Int("ItemAmount"), goods.Int("Tag"), goods.Int("Discount"), goods.Int("BuyLimit"),
        goods.Int("CurrencyID"), goods.Int("CurrencyAmount"), bought, goods.Int("VipLevel"),
    ];

    private static JsonObject Describe(Offer shop) => shop.Versioned(new()
    {
        ["Name"] = shop.Row.Text("Name"),
        ["Description"] = shop.Row.Text("Description"),
        ["Sort"] = shop.Row.Int("Sort"),
        ["CurrencyID"] = shop.Row.Int("CurrencyID"),
        ["CurrencyAmount"] = shop.Row.Int("CurrencyAmount"),
        ["RefreshTime"] = shop.Row.Text("RefreshTime"),
        ["Url"] = Offer.Poster(shop.Row.Text("Picture")),
    });

    /// <summary>
    /// A BuyLimit of 0 or less means no limit. With a limit of 5 and 2 bought, 3 are left.
    /// </summary>
    private static int Left(Shelf.Place place, Row goods) => goods.Int("BuyLimit") is > 0 and var limit ? limit - place.Bought : int.MaxValue;

    /// <summary>
    /// Undoes the subject written by RequestOrder: 12:340 is shop 12, goods 340.
    /// </summary>
    private static (int Shop, int Goods) SubjectOf(Order order) => (int.Parse(order.Subject.Split(':')[0]), int.Parse(order.Subject.Split(':')[1]));
}
