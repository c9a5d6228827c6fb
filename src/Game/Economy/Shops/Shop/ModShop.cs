/*
 * Loads the permanent shops and their goods from the database and finds them by ID or type.
 * InitData fills both tables and ResetData empties them. The shelves belong to each ShopInfo; this
 * module only reads them to tell what is on sale.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The shops that are always there: the general one, and one for the currency of each mode.</summary>
public class ModShop : ClientModule
{
    private readonly Dictionary<int, ShopInfo> shopList = [];
    private readonly Dictionary<int, ShopItemData> shopItemList = [];

    public NotifyMark NotifyMark { get; } = new();
    public int ShopCount => shopList.Count;

    public SystemFunc? GetFunc(ShopType type) => Client.FuncMgr.GetFunc("Shop." + type);

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        db.Read("Shop", "ID", shopList, row => new(new ShopData(row)));
        // Rows without an ItemID are skipped. Add throws on an ID it already holds, so ResetData
        // must run before another load.
        foreach (var row in db.Rows("ShopItem"))
            if (row.GetNullable<int>("ItemID") is not null) shopItemList.Add((int)row.GetValue("ID"), new ShopItemData(row));
    }

    public override void ResetData()
    {
        NotifyMark.Reset();
        shopList.Clear();
        shopItemList.Clear();
    }

    public ShopInfo? Item(int shopID) => shopList.GetValueOrDefault(shopID);
    public ShopInfo? GetShop(ShopType type) => shopList.Values.FirstOrDefault(shop => shop.Data.ShopType == type);
    /// <summary>
    /// With unlockedOnly, a shop that has no function counts as locked.
    /// </summary>
    public List<ShopInfo> GetAllShops(bool unlockedOnly) => [.. shopList.Values.Where(shop => !unlockedOnly || shop.GetFunc() is { Unlocked: true })];
    public ShopItemData? GetShopItem(int shopItemID) => shopItemList.GetValueOrDefault(shopItemID);

    /// <summary>Whether a shop has an item on its shelf right now, as far as the player has seen.</summary>
    public bool IsOnSale(ShopType type, ItemData item) => GetShop(type)?.OnSaleItems?.Exists(goods => goods.Data.Item == item && !goods.IsSoldOut) == true;

    public void CheckAllShopsAutoRefresh(Action<bool>? onDone = null)
    {
        // Locked shops send no request. onDone is added once, behind the requests of the others.
        foreach (var shop in GetAllShops(unlockedOnly: true)) shop.GetLastRefreshTime(null);
        Client.DataPack.AddCallBack(onDone);
    }
}
