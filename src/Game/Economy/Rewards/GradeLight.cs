namespace GameUI;

using Engine;
using GameClient;

/// <summary>The rays behind something precious that was drawn, in the colour of its frame.</summary>
[UiElement]
public class GradeLight : Component
{
    [Own] public Image image;

    public void Show(ItemData? item)
    {
        Host.Active = item?.Grade >= 2;
        image.Color = Color.Parse(item?.Grade switch { 2 => "#00FFFF", 3 => "#FF80FF", _ => "#FFA800" });
    }
}
