namespace GameClient;

using Engine;
using NorPlugin.Data.SQLite;

public class ChestData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");

    /// <summary>The chest in the bag.</summary>
    public ItemData Item { get; } = Client.Item.Item((int)row.GetValue("ItemID"))!;

    /// <summary>Seconds that it waits in a slot.</summary>
    public int UnlockTime { get; } = (int)row.GetValue("UnlockTime");
    public ItemData Currency { get; } = Client.Item.Item((int)row.GetValue("CurrencyID"))!;

    /// <summary>The price of skipping the whole wait.</summary>
    public int Cost { get; } = (int)row.GetValue("Cost");

    /// <summary>The large picture of a chest, from 1 for the plainest.</summary>
    public static Sprite? Picture(int number, bool isOpen) => Sprites.Find($"Chests/{(isOpen ? "open" : "closed")}-{number}");

    /// <summary>What may be in it: heroes, equipment and everything else.</summary>
    public List<ItemData>[] GetDisplayItemList()
    {
        var items = Client.Chest.GetChestItemEnumrator().Where(content => content.ChestID == ID).Select(content => content.Item).Distinct().ToList();
        var equipment = items.FindAll(item => item is { ItemType: ItemType.RewardEquip, ItemClass: not ItemClass.Material });
        var others = items.Except(equipment).Where(item => item is not RewardHero).OrderByDescending(item => (item.Grade, item.ItemClass));
        return [[.. RewardHero.BestFirst(items)], equipment, [.. others]];
    }
}

/// <summary>Something that a chest may hold.</summary>
public class ChestItemData(DbReader row)
{
    public int ChestID { get; } = (int)row.GetValue("ChestID");
    public ItemData Item { get; } = Client.Item.Item((int)row.GetValue("ItemID"))!;
}

/// <summary>A slot. Either of its two conditions opens it; a missing one is met at once.</summary>
public class ChestFieldData
{
    public int ID { get; }
    public ComboChecker Checker { get; } = TaskChecker.CreateChecker<ComboOrChecker>("", 1, new NormalTaskStat());

    /// <summary>What opens it, in words.</summary>
    public string Description { get; }
    public bool Unlocked => Checker.Completed;

    public ChestFieldData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Description = (string)row.GetValue("Description");
        Checker.AddRequirements(row);
    }
}
