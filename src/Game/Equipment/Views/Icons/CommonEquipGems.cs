namespace GameUI;

using Engine;
using GameClient;

/// <summary>The three holes of a piece: dim while locked, white while empty, else in the colour of the gem.</summary>
[UiElement]
public class CommonEquipGems : Component
{
    private static readonly Color Locked = new(0.5f, 0.5f, 0.5f);

    public Image[] imgGems = [];
    [State] private EquipInfo? info;

    public void SetInfo(EquipInfo? _info)
    {
        info = _info;
        Host.Active = info is not null;
        SetGems();
    }

    public void SetGems()
    {
        var holes = info?.GetStoneInfos ?? [];
        for (int i = 0; i < Math.Min(holes.Count, imgGems.Length); i++)
            imgGems[i].Color = holes[i].State switch { StoneState.Lock => Locked, StoneState.Open => Color.White, _ => GetGemColor(holes[i]) };
    }

    public Color GetGemColor(StoneInfo stone) => stone.StoneData is { } gem && Client.Equip.GetGemData(gem.ID) is { } row ? row.Color : Color.White;
}
