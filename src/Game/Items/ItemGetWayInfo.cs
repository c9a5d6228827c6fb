namespace GameClient;

/// <summary>Where an item comes from.</summary>
public class ItemGetWayInfo(ItemData data)
{
    public ItemData Data { get; } = data;
    public List<ItemData> DroppedRewardBoxs { get; } = [];
}
