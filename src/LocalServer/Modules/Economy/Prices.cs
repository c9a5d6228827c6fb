namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The kinds of rows of "IAP" by which offers are paid.</summary>
internal enum OrderType { LuckyOne = 4, GiftPackage, MallPackage, ActivityShop, GrowthFund }

/// <summary>What all who sell something need.</summary>
internal static class Prices
{
    public static bool IsMoney(this Tables tables, int currency) => tables.Item(currency).Is(ItemType.Money);

    /// <summary>The row by which a price in yuan is paid.</summary>
    public static Row OrderRow(this Tables tables, OrderType type, int price) =>
        tables.Where("IAP", "OrderType", (int)type).FirstOrDefault(row => row.Int("Price") == price)
        ?? throw new KeyNotFoundException($"The table IAP has no row of the type {type} for {price}.");

    /// <summary>The reply to a request for an offer's order.</summary>
    public static JsonArray ToReply(this Order order, Tables tables) =>
        [order.Goods, order.Number, tables.Get("IAP", order.Goods).Int("Price") * order.Count, new JsonObject(), order.Count];

    /// <summary>What the player has of a currency: of gold [value, start of its growth], else the amount.</summary>
    public static JsonNode Balance(this Player me, int currency) =>
        me.World.Tables.Item(currency).Is(ItemType.Gold) ? new JsonArray(me.Settled("Gold")) : me.Amount(currency);

    /// <summary>The same for replies that always carry two values.</summary>
    public static JsonArray BalancePair(this Player me, int currency) => me.Balance(currency) as JsonArray ?? [currency, me.Amount(currency)];

    /// <summary>Before a draw: refusing afterwards would let a player with a full bag draw until he likes the outcome.</summary>
    public static void CheckRoomForAny(this Player me, IEnumerable<Pair> prizes) => Check.That(prizes.All(prize => me.HasRoom([prize])), "背包空间不足！");

    /// <summary>What a row with the columns "ItemID" and "ItemAmount" gives.</summary>
    public static Pair Goods(this Row row) => new(row.Int("ItemID"), row.Int("ItemAmount"));
}
