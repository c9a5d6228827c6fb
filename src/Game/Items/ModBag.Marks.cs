namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>Units whose time is over, and what the player has looked at already.</summary>
public partial class ModBag
{
    // Where the read marks of this player lie.
    private const string EquipsFile = "Readable/Equips", MaterialFile = "Readable/Material", ConsumableFile = "Readable/Consumable";

    /// <summary>Whether the player has seen a piece of equipment, by its <c>ReadID</c>.</summary>
    public Dictionary<string, bool> EquipReadList { get; } = [];
    public Dictionary<string, bool> MatReadList { get; } = [];
    public Dictionary<string, bool> ConsumableReadList { get; } = [];

    /// <summary>Lets the server take back everything whose time is over.</summary>
    public void CheckItem()
    {
        // An item stands in the list once for each of its units.
        List<int> over = [.. itemList.Values.Where(stack => stack.IsTimed)
            .SelectMany(stack => stack.EndTime.Where(BagItemInfo.IsOver).Select(_ => stack.Data!.ID))];
        if (over.Count > 0) CheckItem(over, null);
    }

    internal void CheckItem(List<int> items, Action<bool>? onDone) =>
        Client.DataPack.Request("Bag", "CheckItem", [JArray.From(items, id => id)], reply => ApplyItemAmount(reply[0].GetArray()), onDone);

    /// <summary>Splits off the units whose time is over. Their stacks keep the others, even when there are none.</summary>
    public List<BagItemInfo> CheckOutTimeItem()
    {
        List<BagItemInfo> split = [];
        foreach (var stack in itemList.Values.Where(stack => stack.IsTimed))
        {
            var over = stack.EndTime.FindAll(BagItemInfo.IsOver);
            if (over.Count == 0) continue;
            split.Add(new BagItemInfo(stack.Data, over.Count, stack.Index, over));
            stack.EndTime = stack.EndTime.FindAll(end => !BagItemInfo.IsOver(end));
            stack.Amount = stack.EndTime.Count;
        }
        return split;
    }

    public void GetLocalReadInfo()
    {
        Read(EquipsFile, EquipReadList);
        Read(ConsumableFile, ConsumableReadList);
        Read(MaterialFile, MatReadList);
    }

    public void SaveEquipReadInfo() => Save(EquipsFile, EquipReadList);
    public void SaveMatReadInfo() => Save(MaterialFile, MatReadList);
    public void SaveConsumableReadInfo() => Save(ConsumableFile, ConsumableReadList);

    private static void Read(string file, Dictionary<string, bool> marks)
    {
        string? text = null;
        if (!CacheFile.Read(file, ref text)) return;
        try
        {
            foreach (var mark in JToken.Parse(text!)!.AsArray()) marks.Add(mark.AsObject()["ReadID"].OptString(), mark["Readed"].OptBool());
        }
        catch (Exception e)
        {
            // What was read until then holds.
            Log.Exception(e);
        }
    }

    private static void Save(string file, Dictionary<string, bool> marks) =>
        CacheFile.Save(file, JArray.From(marks, mark => new JObject { ["ReadID"] = mark.Key, ["Readed"] = mark.Value }).ToString());
}
