/*
 * Holds one drop entry of a map, filled from JSON or from another entry and not settable
 * afterwards. The item is resolved from its ID while the JSON is read, so the catalogue must be
 * filled by then.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Something that a map may drop.</summary>
public class DropItemData
{
    public ItemData? Item { get; }
    public int Probability { get; }
    public int Min { get; }
    public int Max { get; }
    public bool IsShow { get; }
    public bool IsBossDrop { get; }

    /// <summary>How many come with the first victory.</summary>
    public int FirstDrop { get; }

    public DropItemData(JObject json)
    {
        // Null stands for an ID that the catalogue doesn't resolve, so readers must check.
        Item = Client.Item.Item(json["ID"].AsInt());
        Probability = json["Probability"].AsInt();
        Min = json["Min"].AsInt();
        Max = json["Max"].AsInt();
        IsShow = json["IsShow"].OptBool();
        IsBossDrop = json["IsBossDrop"].OptBool();
        FirstDrop = json["FirstDrop"].OptInt();
    }

    /// <summary>
    /// Takes over the item already found, without a second lookup.
    /// </summary>
    public DropItemData(DropItemData other)
    {
        Item = other.Item;
        Probability = other.Probability;
        Min = other.Min;
        Max = other.Max;
        IsShow = other.IsShow;
        IsBossDrop = other.IsBossDrop;
        FirstDrop = other.FirstDrop;
    }
}
