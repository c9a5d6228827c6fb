using Engine;

/// <summary>Puts a mark along a bar.</summary>
[UiElement]
public class ScrollBottomPos : Component
{
    /// <summary>The mark; this element when left out.</summary>
    public SceneObject? Go;
    public SceneObject BK;

    [State] private float screenWidth;

    /// <summary>A share of the bar.</summary>
    public float Amount
    {
        set
        {
            var rect = (Go ?? Host).Rect!;
            rect.AnchoredPosition = rect.AnchoredPosition with { X = screenWidth * value };
        }
    }

    protected override void OnStarted() => screenWidth = BK.Rect!.Width;
}
