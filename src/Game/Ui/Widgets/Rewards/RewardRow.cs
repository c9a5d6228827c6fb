namespace GameUI;

using Engine;

/// <summary>Rewards side by side, all of them in sight: the tiles shrink where the row is too short.</summary>
[UiElement]
public class RewardRow : Component
{
    public RewardListItem template;
    public float largest = 138;
    public bool isNamed;
    [Own] public Row row;

    /// <param name="rewards">Amounts of items, or pieces of equipment.</param>
    public void Show(IEnumerable<object> rewards)
    {
        var all = rewards.Index().ToList();
        float room = Host.Rect!.ExtentX == Extent.Content ? 0 : Host.Rect.Width;
        float side = room > 0 ? MathF.Min(largest, MathF.Floor((room + row.gap) / Math.Max(1, all.Count) - row.gap)) : largest;
        Host.ShowCopies(template, all, (tile, reward) =>
        {
            tile.Host.Rect!.SizeOffset = new(side);
            tile.OnSetItemData(reward.Index, reward.Item);
            tile.item.labName.SetShown(isNamed);
            tile.equip?.labName.SetShown(isNamed);
        });
    }
}
