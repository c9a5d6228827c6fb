namespace GameUI;

using Engine;

/// <summary>Makes a place as high as what scrolls in it, within limits: a short text gets a small dialog, a long one scrolls.</summary>
[UiElement]
public class FitHeight : Component
{
    public float least = 160, most = 900;
    [State] private ScrollView? view;

    protected override void OnLateFrame()
    {
        view ??= this.GetBelow<ScrollView>();
        if (view?.Content?.Rect is not { } content) return;
        var place = Host.Rect!;
        float margin = place.Height - view.Host.Rect!.Height;
        place.SizeOffset = place.SizeOffset with { Y = MathF.Round(Math.Clamp(content.Height + margin, least, most)) };
    }
}
