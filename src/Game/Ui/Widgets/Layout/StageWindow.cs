namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Fits a scene that was laid out for the upright screen into a smaller place, undistorted, and is then as large as what is seen of it.</summary>
[UiElement]
public class StageWindow : Component
{
    public SceneObject scene;

    /// <summary>From and to which height of the scene, counted from its top, must stay in sight; two equal numbers for all of it.</summary>
    public Vector2 keep;

    /// <summary>So much of its width, round the middle, must stay in sight; 0 for all of it.</summary>
    public float keepWidth;

    protected override void OnCreated()
    {
        Vector2 place = Host.Parent!.Rect!.Size, whole = scene.Rect!.Size;
        var (top, bottom) = keep.X < keep.Y ? (keep.X, keep.Y) : (0, whole.Y);
        float scale = MathF.Min(place.X / (keepWidth > 0 ? keepWidth : whole.X), place.Y / (bottom - top));
        var seen = Vector2.Min(whole * scale, place);
        Host.Rect!.Size = seen;
        scene.LocalScale = new(scale, scale, 1);
        scene.Rect.AnchoredPosition = new(0, Math.Clamp(((top + bottom) * scale - seen.Y) / 2, 0, whole.Y * scale - seen.Y));
    }
}
