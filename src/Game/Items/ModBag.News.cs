namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>What the player never had before. It is new until he has looked at it, and this device keeps that in mind.</summary>
public partial class ModBag
{
    // Where the read marks of this player lie.
    private const string EquipsFile = "Readable/Equips", MaterialFile = "Readable/Material", ConsumableFile = "Readable/Consumable";

    /// <summary>Whether the player has seen a piece of equipment, by its <c>ReadID</c>.</summary>
    public Dictionary<string, bool> EquipReadList { get; } = [];
    public Dictionary<string, bool> MatReadList { get; } = [];
    public Dictionary<string, bool> ConsumableReadList { get; } = [];

    /// <summary>Until then everything belongs to what the player had before.</summary>
    private bool isReadInfoKnown;

    /// <summary>Whether a thing lies in a bag and was never looked at. One that the bag keeps no mark for isn't new.</summary>
    public bool IsNew(ItemData item) => item.NowAmount > 0 && ReadListOf(item)?.GetValueOrDefault(KeyOf(item), true) == false;

    public void SetRead(params IEnumerable<ItemData> items)
    {
        List<ItemData> seen = [.. items.Where(IsNew)];
        if (seen.Count == 0) return;
        Mark(seen, true);
        ShowNews();
    }

    /// <summary>The first of its kind came, or the last one went.</summary>
    internal void OnKindChange(ItemData item)
    {
        if (!isReadInfoKnown || ReadListOf(item) is not { } marks) return;
        if (item.NowAmount > 0 && !marks.ContainsKey(KeyOf(item))) Mark([item], false);
        ShowNews();
    }

    private void ShowNews()
    {
        NewMaterialItemNotify.ChangeNotify(HasNews(ItemClass.Material));
        NewConsumableItemNotify.ChangeNotify(HasNews(ItemClass.Consumable));
    }

    private bool HasNews(ItemClass kind) => itemList.Values.Any(stack => stack.Data!.ItemClass == kind && IsNew(stack.Data));

    private void Mark(List<ItemData> items, bool isRead)
    {
        foreach (var item in items) ReadListOf(item)![KeyOf(item)] = isRead;
        if (items.Exists(static item => item.ItemClass == ItemClass.Material)) SaveMatReadInfo();
        if (items.Exists(static item => item.ItemClass == ItemClass.Consumable)) SaveConsumableReadInfo();
    }

    private Dictionary<string, bool>? ReadListOf(ItemData item) => !item.InBag ? null : item.ItemClass switch
    {
        ItemClass.Material => MatReadList,
        ItemClass.Consumable => ConsumableReadList,
        _ => null,
    };

    private static string KeyOf(ItemData item) => item.ID.ToString(CultureInfo.InvariantCulture);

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
            // The marks that were read before the fault are kept.
            Log.Exception(e);
        }
    }

    private static void Save(string file, Dictionary<string, bool> marks) =>
        CacheFile.Save(file, JArray.From(marks, mark => new JObject { ["ReadID"] = mark.Key, ["Readed"] = mark.Value }).ToString());
}
