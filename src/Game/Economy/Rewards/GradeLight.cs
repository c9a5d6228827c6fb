namespace GameUI;

using Engine;
using GameClient;

/// <summary>The rays behind something precious that was drawn.</summary>
[UiElement]
public class GradeLight : Component
{
    [Own] public Image image;

    public void Show(ItemData? item)
    {
        Host.Active = item?.Grade >= 3;
        image.Color = Color.Parse(item?.Grade switch { 3 => "#00FFFF", 4 => "#FF80FF", _ => "#FFA800" });
    }
}
