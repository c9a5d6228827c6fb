/*
 * Sells bundles in two ways, both checked by ChoosePackage. BuyPackage takes a currency and hands
 * over the goods at once, while RequestPackageOrder only places an order, whose goods
 * GetPackageReward gives later. CountSales keeps the number sold in the store that the limit calls
 * for, and PackagesLeft sets it against the limit.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Bundles for a currency or for money. A limit counts for a player, for his day, or for the whole server.</summary>
internal sealed partial class Mall
{
    private const string Packages = "MallPackage";

    /// <summary>
    /// The order matters: the numbers 0 to 2 are matched with the "LimitType" column.
    /// </summary>
    private enum PackageLimit { Player, Daily, Server }

    private sealed class PackageSales
    {
        public JsonObject Counts { get; set; } = [];
    }

    public JsonArray QueryPackage(Player me, JsonArray held)
    {
        var offers = Offer.Running(World, Packages);
        JsonObject counts = [];
        // Counts go out for each running offer, even if its description is unchanged, because they
        // are not part of that description.
        foreach (var offer in offers)
            counts[$"{offer.Id}"] = CountSales(me, offer.Row, offer.Id, 0);
        return [Offer.Changes(held, offers.Select(DescribePackage)), counts];
    }

    [Needs("Activity.MallPackage")]
    public JsonArray BuyPackage(Player me, int id)
    {
        var package = ChoosePackage(me, id, isForMoney: false);
        var receipt = new Receipt(me).Take(package.Int("CurrencyID"), package.Int("CurrencyAmount")).Give(package.Pairs());
        return [me.Balance(package.Int("CurrencyID")), receipt.Amounts(), CountSales(me, package, id, 1)];
    }

    [Needs("Activity.MallPackage")]
    public JsonArray RequestPackageOrder(Player me, int id)
    {
        var package = ChoosePackage(me, id, isForMoney: true);
        var price = Tables.OrderRow(OrderType.MallPackage, package.Int("CurrencyAmount"));
        // Placing an order does not raise the count; that happens on delivery. PlaceOrder is
        // therefore given what is left now.
        return me.PlaceOrder(price, Packages, $"{id}", left: PackagesLeft(me, package, id)).ToReply(Tables);
    }

    /// <summary>Hands out what was paid for, also when its sale has ended since.</summary>
    public JsonArray GetPackageReward(Player me)
    {
        Receipt receipt = new(me);
        JsonArray delivered = [];
        // Orders whose package has no row are filtered out, which is why the lookup below can rely
        // on finding one. The subject is the package id that RequestPackageOrder wrote as text.
        foreach (var order in me.DeliverOrders(Packages, order => Offer.RowOf(Tables, Packages, int.Parse(order.Subject)) is not null))
        {
            var id = int.Parse(order.Subject);
            var package = Offer.RowOf(Tables, Packages, id)!;
            receipt.CountPayment(order).Give(package.Pairs());
            delivered.Add(new JsonArray(id, CountSales(me, package, id, 1)));
        }
        return [delivered, receipt.Amounts()];
    }

    private Row ChoosePackage(Player me, int id, bool isForMoney)
    {
        var package = Offer.Get(World, Packages, id).Row;
        // Works both ways: a money package cannot be bought through BuyPackage, nor a currency
        // package ordered for money.
        Check.That(Tables.IsMoney(package.Int("CurrencyID")) == isForMoney);
        Check.That(PackagesLeft(me, package, id) > 0, "当前礼包已售罄");
        Check.That(me.VipLevel >= package.Int("VipLevel"), "VIP等级不足！");
        Check.That(me.HasRoom(package.Pairs()), "背包空间不足！");
        return package;
    }

    /// <summary>
    /// A "BuyLimit" of 0 or less means no limit, and the largest int stands for that. With a limit
    /// of 3 and 2 sold, 1 is left.
    /// </summary>
    private int PackagesLeft(Player me, Row package, int id) =>
        package.Int("BuyLimit") is > 0 and var limit ? limit - CountSales(me, package, id, 0) : int.MaxValue;

    /// <summary>Adds to the count that the package's limit looks at, and returns it.</summary>
    private int CountSales(Player me, Row package, int id, int more)
    {
        // The daily count sits in the player's data for today, the server's count is shared by all
        // players, and any other type falls back to a count of the player's own.
        var counts = (PackageLimit)package.Int("LimitType") switch
        {
            PackageLimit.Daily => me.Today,
            PackageLimit.Server => World.Change<PackageSales>().Counts,
            _ => me.Part<PackageSales>().Counts,
        };
        // With more at 0 this reads the count without raising it, as PackagesLeft and QueryPackage
        // need.
        return more == 0 ? counts.Int($"Package_{id}") : (int)counts.Increase($"Package_{id}", more);
    }

    private void LetResidentBuyPackage(Player witness)
    {
        // Only packages with a shared limit qualify, since there a resident's purchase changes
        // what is left for others.
        var shared = Offer.Running(World, Packages).FindAll(offer => (PackageLimit)offer.Row.Int("LimitType") == PackageLimit.Server);
        if (shared.Count > 0 && SomeCustomers(1) is [var buyer]) BuyPackage(World.Find(buyer.Id)!, Dice.Pick(shared).Id);
    }

    private static JsonObject DescribePackage(Offer offer)
    {
        var row = offer.Row;
        JsonObject json = new()
        {
            ["Name"] = row.Text("Name"),
            ["Description"] = row.Text("Description"),
            ["StartTime"] = offer.Start,
            ["EndTime"] = offer.End,
            ["TotalBuyTimes"] = row.Int("BuyLimit"),
            ["Items"] = row.Pairs().ToJson(goods => goods.ToJson()),
            ["AdvURL"] = Offer.Poster(row.Text("Picture")),
        };
        foreach (var column in (string[])["Icon", "Status", "LimitType", "Sort", "Discount", "VipLevel", "CurrencyID", "CurrencyAmount"])
            json[column] = row.Int(column);
        // Versioned comes last, when all columns are in. Sales counts stay out of the description,
        // so a purchase does not alter it.
        return offer.Versioned(json);
    }
}
