namespace NorPlugin.UI;

using Engine;

/// <summary>Makes an element as high as its parent without changing its shape.</summary>
[UiElement]
public class ScaleTools : Component
{
    /// <summary>Enlarge the element with all it holds instead of its box.</summary>
    public bool ScaleObject;

    protected override void OnStarted()
    {
        if (Host.Rect is not { Height: > 0 } rect || Host.Parent?.Rect is not { } parent) return;
        float scale = parent.Height / rect.Height;
        if (ScaleObject) Host.LocalScale *= scale;
        else rect.Size *= scale;
    }
}
