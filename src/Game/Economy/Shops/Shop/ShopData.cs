namespace GameClient;

using NorPlugin.Data.SQLite;

public enum ShopType { Normal = 1, Arena, Guild, Conquest, Mine, Glory }

public class ShopData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");

    /// <summary>For its tab.</summary>
    public string Name_S { get; } = row.OptValue("Name_S", "");
    public ShopType ShopType { get; } = (ShopType)(int)row.GetValue("ShopType");

    /// <summary>The hours at which new goods come.</summary>
    public List<int> RefreshTime { get; } = ShopInfo.ParseHours((string)row.GetValue("AutoRefresh"));
    public ItemData RefreshCurrency { get; } = Client.Item.Item((int)row.GetValue("RefreshCurrency"))!;

    /// <summary>The first price of new goods at once, and after how many times a day it doubles.</summary>
    public int RefreshCost_a { get; } = (int)row.GetValue("RefreshCost_a");
    public int RefreshCost_b { get; } = (int)row.GetValue("RefreshCost_b");
}

/// <summary>Something that a shop may offer.</summary>
public class ShopItemData
{
    public int ID { get; }
    public ShopInfo Shop { get; }
    public ItemData Item { get; }
    public int ItemAmount { get; }
    public ItemData Currency { get; }
    public int CurrencyAmount { get; }

    public ShopItemData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Shop = Client.Shop.Item((int)row.GetValue("ShopID"))!;
        Item = Client.Item.Item((int)row.GetValue("ItemID"))!;
        ItemAmount = (int)row.GetValue("ItemAmount");
        Currency = Client.Item.Item((int)row.GetValue("CurrencyID"))!;
        CurrencyAmount = (int)row.GetValue("CurrencyAmount");
        Item.GetWayInfo.DroppedShops.AddOnce(Shop.Data.ShopType);
    }
}
