namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the player owns: one stack for each item, currencies included.</summary>
public class ModBag : ClientModule
{
    private readonly Dictionary<int, BagItemInfo> itemList = [];
    private int nextItemIndex;

    public override void InitInfo(JObject json)
    {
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
