namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>What the player owns: one stack for each item, currencies included.</summary>
public class ModBag : ClientModule
{
    private readonly Dictionary<int, BagItemInfo> itemList = [];
    private int nextItemIndex;

    public List<BagData> BagDatas { get; } = [];

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("Bag");
        while (reader.Read()) BagDatas.Add(new BagData(reader));
    }

    public override void ResetData() => BagDatas.Clear();

    public override void InitInfo(JObject json)
    {
        foreach (var bag in BagDatas) bag.NowInfo = new BagInfo(bag, json["BagRoom"].Get($"{bag.ID}.ExtendRoom").OptInt());
        foreach (var record in json["Bag"].OptObject())
        {
            if (record["Amount"].OptInt() < 1) continue;
            var stack = new BagItemInfo(record.AsObject());
            if (stack.Data is null) continue;
            // Whoever keeps hold of a currency may have asked for its stack already.
            if (Item(stack.Data.ID) is { } known) known.SetAmount(stack.Amount, null);
            else itemList.Add(stack.Data.ID, stack);
        }
    }

    public override void ResetInfo()
    {
        itemList.Clear();
        nextItemIndex = 0;
        foreach (var bag in BagDatas) bag.NowInfo = null;
    }

    /// <summary>The stack of an item, or null.</summary>
    public BagItemInfo? Item(int itemID) => itemList.GetValueOrDefault(itemID);

    /// <summary>The stack of an item, an empty one when there was none; null for an item that the catalogue lacks.</summary>
    public BagItemInfo? AcquireItemInfo(int itemID)
    {
        if (Item(itemID) is { } known) return known;
        if (Client.Item.Item(itemID) is null) return null;
        return itemList[itemID] = new BagItemInfo(itemID, 0, nextItemIndex++);
    }

    /// <summary>The first stack of a type.</summary>
    public BagItemInfo? FindItemByType(ItemType itemType)
    {
        foreach (var stack in itemList.Values)
            if (stack.Data!.ItemType == itemType) return stack;
        return null;
    }

    public bool CheckCashTicket(int amount) => FindItemByType(ItemType.CashTicket) is { } tickets && tickets.Amount >= amount;

    public void RemoveItem(int itemID) => itemList.Remove(itemID);

    public void CheckItem() { }

    /// <summary>Applies the new amounts that a reply brings. Each item reads its own entry.</summary>
    /// <param name="itemList">The reply's reward lines; a hero that the player had already changes his.</param>
    public void ApplyItemAmount(JArray? itemArr, List<RewardItemInfo>? itemList = null)
    {
        foreach (var entry in itemArr ?? [])
            Client.Item.Item(entry[0].AsInt())?.Sync(entry.AsArray(), itemList ?? []);
    }
}
