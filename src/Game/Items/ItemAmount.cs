namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>An item and how many: a cost, a reward, a stack. An id that the catalogue lacks gives a pair without an item.</summary>
public class ItemAmount
{
    public ItemData? Data { get; set; }
    public int Amount { get; set; }

    public ItemAmount(int itemID, int amount) : this(Client.Item.Item(itemID), amount) { }

    public ItemAmount(ItemData? data, int amount)
    {
        Data = data;
        Amount = amount;
    }

    public ItemAmount(ItemAmount other) : this(other.Data, other.Amount) { }

    /// <param name="ja">[id, amount]</param>
    public ItemAmount(JArray ja) : this(ja[0].AsInt(), ja[1].AsInt()) { }

    /// <param name="jo">{"ID": …, "Amount": …}</param>
    public ItemAmount(JObject jo) : this(jo["ID"].AsInt(), jo["Amount"].AsInt()) { }

    /// <summary>The item's icon with this amount on it.</summary>
    public ItemIcon GetIcon() => new(Data?.Icon ?? new ItemIcon()) { Amount = Amount };

    public JArray ToArray() => [Data?.ID ?? 0, Amount];
    public JObject ToJosn() => new() { ["ID"] = Data?.ID ?? 0, ["Amount"] = Amount };
}
