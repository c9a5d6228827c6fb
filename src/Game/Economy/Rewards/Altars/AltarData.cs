namespace GameClient;

using NorPlugin.Data.SQLite;

public class AltarData(DbReader row)
{
    /// <summary>The only altar with a hundred-call, and the one that level or VIP must open.</summary>
    public const int OrdinaryID = 1, TopID = 3;

    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public int Index { get; } = (int)row.GetValue("AltarIndex");

    /// <summary>Seconds between two free calls, and how many a day has; 0 sets no such bound, and both 0 mean that there are none.</summary>
    public int FreeCD { get; } = (int)row.GetValue("FreeCD");
    public int FreeLimit { get; } = (int)row.GetValue("FreeLimit");
    public ItemData Currency { get; } = Client.Item.Item((int)row.GetValue("CurrencyID"))!;
    public AltarCall Call_1 { get; } = new((int)row.GetValue("Call_1_Cost"));
    public AltarCall Call_10 { get; } = new((int)row.GetValue("Call_10_Cost"), row.OptValue("Call_10_Discount", 0));
    public AltarCall Call_100 { get; } = new((int)row.GetValue("Call_100_Cost"));
    public int DailyFirstCall_10_Cost { get; } = (int)row.GetValue("DailyFirstCall_10_Cost");

    /// <summary>What so many calls bring for sure.</summary>
    public string Call_10_Tip { get; } = (string)row.GetValue("Call_10_Tip");
    public string Call_100_Tip { get; } = (string)row.GetValue("Call_100_Tip");
}

/// <param name="Discount">Tenths of the price that are paid; 0 for all of it.</param>
public record AltarCall(int CallCost, int Discount = 0)
{
    public int GetDiscountCost() => Discount == 0 ? CallCost : Discount * CallCost / 10;
}

/// <summary>Something that an altar can give.</summary>
public class AltarItemData
{
    public AltarInfo Altar { get; }
    public ItemData Item { get; }
    public int ItemAmount { get; }

    public AltarItemData(DbReader row)
    {
        Altar = Client.Altar.Item((int)row.GetValue("AltarID"))!;
        Item = Client.Item.Item((int)row.GetValue("ItemID"))!;
        ItemAmount = (int)row.GetValue("ItemAmount");
        Item.GetWayInfo.DroppedAltars.AddOnce(Altar.Data.ID);
    }
}
