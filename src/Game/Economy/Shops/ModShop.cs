/*
 * Finds the function of a shop type and records, from the database, which shop types offer each
 * item.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModShop : ClientModule
{
    public SystemFunc? GetFunc(ShopType type) => Client.FuncMgr.GetFunc("Shop." + type);

    public override void InitData(DbAccess db)
    {
        // Filled first, because ShopItem rows name only a ShopID. A row with a known item but a
        // ShopID missing here throws.
        var types = new Dictionary<int, ShopType>();
        var row = db.ReadFullTable("Shop");
        while (row.Read()) types.Add((int)row.GetValue("ID"), (ShopType)(int)row.GetValue("ShopType"));
        row = db.ReadFullTable("ShopItem");
        while (row.Read()) Client.Item.Item((int)row.GetValue("ItemID"))?.GetWayInfo.DroppedShops.AddOnce(types[(int)row.GetValue("ShopID")]);
    }

    /// <summary>Whether a shop has an item on its shelves right now. There are no shelves yet.</summary>
    public bool IsOnSale(ShopType type, ItemData item) => false;

    public void CheckAllShopsAutoRefresh(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}
