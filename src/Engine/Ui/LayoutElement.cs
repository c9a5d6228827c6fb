namespace Engine;

/// <summary>By this, code takes an element out of its row or gives it another size there. It holds nothing itself: the rectangle does.</summary>
[UiElement]
public sealed class LayoutElement : Component
{
    /// <summary>The others close up as if it weren't there.</summary>
    public bool IgnoresLayout { get => Host.Rect!.IgnoresLayout; set => Host.Rect!.IgnoresLayout = value; }
    public float PreferredWidth { get => Host.Rect!.Natural(float.PositiveInfinity).X; set => Host.Rect!.SizeOffset = new(value, Host.Rect.SizeOffset.Y); }
    public float PreferredHeight { get => Host.Rect!.Natural(float.PositiveInfinity).Y; set => Host.Rect!.SizeOffset = new(Host.Rect.SizeOffset.X, value); }
}
