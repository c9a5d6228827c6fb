using Engine;

/// <summary>Keeps the left edge of a centred element in place while its width changes.</summary>
[UiElement]
public class UISetLeftPosition : Component
{
    /// <summary>Nothing happens without it.</summary>
    public SceneObject? posParent;
    public SceneObject? target;
    public float posX;

    protected override void OnFrame()
    {
        if (!posParent.Exists() || !target.Exists() || target.Rect is not { } rect) return;
        float x = rect.Width * 0.5f + posX;
        if (target.LocalPosition.X != x) target.SetLocalPositionX(x);
    }
}
