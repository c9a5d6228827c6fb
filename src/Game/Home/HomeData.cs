namespace GameClient;

using NorPlugin.Data.SQLite;

internal static class HomeRows
{
    public const long Hour = 3600;

    public static ItemAmount Price(this DbReader row, string item = "Item", string amount = "Amount") =>
        new((int)row.GetValue(item), (int)row.GetValue(amount));

    public static bool IsHeld(this ItemAmount price) => price.Amount <= (price.Data?.NowAmount ?? 0);
}

public class HomeBuildingData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");

    /// <summary>The cleanliness below which the owner can't go in.</summary>
    public int NeedClean { get; } = (int)row.GetValue("CleanValue");
}

/// <summary>Another building of the player's own mansion that has to be high enough.</summary>
public class BuildingLvlLimit(DbReader row)
{
    public HomeBuildingData? BuildData { get; } = Client.Home.Buildings.GetValueOrDefault((int)row.GetValue("BuildingID"));
    public int NeedLevel { get; } = (int)row.GetValue("BuildingLevel");
    public bool IsRight => BuildData is null || Client.Home.Info?.SwitchInfo(BuildData).Level >= NeedLevel;
}

/// <summary>What a level gives, and what the way to the next one takes.</summary>
public class HomeBuildingLvlData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public long UpgradeTime { get; } = (long)row.GetValue("UpgradeTime") * HomeRows.Hour;
    public ItemAmount NeedItem { get; } = row.Price();
    public BuildingLvlLimit UpgradeLimit { get; } = new(row);
    public string Describe { get; } = (string)row.GetValue("Describe");
}

public class FamilyData(DbReader row) : HomeBuildingLvlData(row)
{
    public string Title { get; } = (string)row.GetValue("Title");
}

public class CleanCostData(DbReader row)
{
    public ItemAmount Item { get; } = row.Price();
}

public class AdmireStarData(DbReader row) : HomeBuildingLvlData(row)
{
    public int chestFieldNum { get; } = (int)row.GetValue("ChestNum");
}

public class PracticePondData(DbReader row) : HomeBuildingLvlData(row);

/// <summary>A way to train.</summary>
public class PracticeItem(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public long Time { get; } = (int)row.GetValue("Time") * HomeRows.Hour;
    public ItemAmount CostItem { get; } = row.Price();
    public int UnlockLv { get; } = (int)row.GetValue("UnlockLevel");
    public SpriteData? Icon { get; } = Client.Icon.Item((int)row.GetValue("IconID"));
    public bool IsUnlock => Client.Home.Info?.PracticePond.Level >= UnlockLv;
}

public class PracticeGridData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public ItemAmount OpenCost { get; } = row.Price();
}

/// <summary>A level of the tree. Need and seed are those of an item planted at this level, however high the tree is.</summary>
public class FateTreeData(DbReader row) : HomeBuildingLvlData(row)
{
    public int GrowValue { get; } = (int)row.GetValue("GrowValue");
    public int GridAmount { get; } = (int)row.GetValue("GridAmount");
    public ItemAmount SeedItem { get; } = row.Price("SeedItem", "SeedAmount");
}

/// <summary>Something that can be planted, with its yield at each level from 1.</summary>
public class FateTreeItemData(DbReader row)
{
    public const int Levels = 5;

    public int ItemID { get; } = (int)row.GetValue("ItemID");
    public List<int> ItemAmout { get; } = [.. Enumerable.Range(1, Levels).Select(level => (int)row.GetValue($"Amout_{level}"))];

    public ItemAmount GetItemAmountByLevel(int level) => new(ItemID, ItemAmout[level - 1]);
}

/// <summary>One of the day's waterings of the own tree.</summary>
public class WaterData(DbReader row)
{
    public ItemAmount CostItem { get; } = row.Price("Item_ID", "Item_Amout");

    /// <summary>Seconds until the one after it.</summary>
    public long NextCD { get; } = (int)row.GetValue("CD");
}
