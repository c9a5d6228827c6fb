/*
 * Sells goods drawn from "ShopItem" off a Shelf that each player has for each shop. GetShopItem
 * fills the shelf when one of the shop's hours has struck, RefreshShopItem fills it for a price,
 * and Buy takes a place by its index on the shelf as last filled. Buy therefore never restocks.
 * All three pass through Enter, which requires the shop to be open to the player.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The shops that are always there, one for each currency.</summary>
internal sealed class Shop : Module
{
    private enum ShopType { Normal = 1, Arena, Guild, Conquest, Mine, Glory }

    private sealed class Shelves
    {
        public Dictionary<int, Shelf> OfShop { get; set; } = [];
    }

    public JsonArray GetLastRefreshTime(Player me, int shop) => [ShelfOf(me, Tables.Get("Shop", shop)).Time];

    public JsonArray GetShopItem(Player me, int id)
    {
        var shop = Enter(me, id);
        var shelf = ShelfOf(me, shop);
        shelf.Restock(Now, shop.Ints("AutoRefresh"), () => Draw(me, shop));
        return [ToJson(shelf), me.Today.Int(RefreshKey(shop)), shelf.Time];
    }

    public JsonArray RefreshShopItem(Player me, int id)
    {
        var shop = Enter(me, id);
        // Counts the refreshes made before this one: with a RefreshCost_b of 5, the first five
        // cost RefreshCost_a, the next five twice that. The cap keeps the shift in range.
        var doublings = Math.Min(30, me.Today.Int(RefreshKey(shop)) / shop.Int("RefreshCost_b"));
        new Receipt(me).Take(shop.Int("RefreshCurrency"), shop.Long("RefreshCost_a") << doublings);
        var shelf = ShelfOf(me, shop);
        // Leaves Time alone, so a paid refresh doesn't put off the next restock by the hour.
        shelf.Fill(Draw(me, shop));
        return [me.Balance(shop.Int("RefreshCurrency")), ToJson(shelf), me.Today.Increase(RefreshKey(shop), 1)];
    }

    public JsonArray Buy(Player me, int shop, int index)
    {
        var place = Check.At(ShelfOf(me, Enter(me, shop)).Places, index);
        // One sale empties a place until the shelf is filled again.
        Check.That(place.Bought++ == 0, "该物品已售罄");
        var goods = Tables.Get("ShopItem", place.Goods);
        var receipt = new Receipt(me, Overflow.Refuse).Take(goods.Int("CurrencyID"), goods.Int("CurrencyAmount")).Give([goods.Goods()]);
        return [me.BalancePair(goods.Int("CurrencyID")), receipt.Amounts()];
    }

    private Row Enter(Player me, int id)
    {
        var shop = Tables.Get("Shop", id);
        me.Require($"Shop.{(ShopType)shop.Int("ShopType")}");
        return shop;
    }

    private List<Row> Draw(Player me, Row shop) =>
        Dice.Some(Tables.Where("ShopItem", "ShopID", shop.Id).Where(goods => goods.Int("Level") <= me.Level), shop.Int("Slot"));

    private static Shelf ShelfOf(Player me, Row shop) => me.Part<Shelves>().OfShop.GetOrAdd(shop.Id);

    private static JsonArray ToJson(Shelf shelf) => shelf.Places.ToJson(place => new JsonArray(place.Goods, place.Bought > 0));

    private static string RefreshKey(Row shop) => $"Shop_{shop.Id}_ManualRefresh";
}
