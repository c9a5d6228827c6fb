namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>Where an order is on offer. The recharge dialog lists the first three kinds.</summary>
public enum OrderType
{
    Gem = 1,
    MonthCard,
    /// <summary>Stands in for a month card while cards are still locked.</summary>
    FakeMonthCard,
    LuckyOne, GiftPackage, MallPackage, ActivityShop, GrowthFund,
    /// <summary>Paid by using a card.</summary>
    RechargeCard,
}

/// <summary>Something that can be bought for real money: a row of the table "IAP".</summary>
public class PayOrderData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public int OrderIndex { get; } = (int)row.GetValue("OrderIndex");
    public OrderType OrderType { get; } = (OrderType)(int)row.GetValue("OrderType");

    /// <summary>On offer before this one. Its row stands above this one's.</summary>
    public PayOrderData? ParentOrder { get; } = row.GetNullable<int>("ParentOrder") is { } parent ? Client.IAP.Item(parent)?.Data : null;
    public string Name { get; } = row.OptValue("Name", "");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public string Description { get; } = row.OptValue("Description", "");

    /// <summary>Also what it costs in cash tickets.</summary>
    public int Price { get; } = (int)row.GetValue("Price");
    public string Unit { get; } = row.OptValue("Unit", "");
    public ItemData? Item { get; } = Client.Item.Item((int)row.GetValue("Item"));
    public int Amount { get; } = (int)row.GetValue("Amount");
    public ItemData? ExItem { get; } = row.GetNullable<int>("ExItem") is { } item ? Client.Item.Item(item) : null;
    public int ExAmount { get; } = row.GetNullable<int>("ExItem") is null ? 0 : (int)row.GetValue("ExAmount");

    /// <summary>How often it can be bought; 0 is no limit.</summary>
    public int BuyLimit { get; } = (int)row.GetValue("BuyLimit");
    public bool IsDouble { get; } = (bool)row.GetValue("IsDouble");
    public bool IsRecommend { get; } = (bool)row.GetValue("IsRecommend");

    /// <summary>Its name in the platform's store.</summary>
    public string AppStoreID { get; } = row.OptValue("AppStoreID", "");

    public PayOrderInfo? MyInfo => Client.IAP.Item(ID);
}
