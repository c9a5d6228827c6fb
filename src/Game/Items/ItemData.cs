namespace GameClient;

/// <summary>A row of the item table.</summary>
public class ItemData
{
    public int ID { get; init; }
    public string Name { get; init; } = "";
    public ItemType ItemType { get; init; }
}
