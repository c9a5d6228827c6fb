namespace Engine;

using System.Numerics;

/// <summary>Elements below are seen and hit only inside this rectangle.</summary>
[UiElement]
public sealed class Mask : Component
{
    /// <summary>Makes the opening smaller than the element.</summary>
    public Edges inset;

    private (Vector2 min, Vector2 max) Opening
    {
        get
        {
            var rect = Host.Rect!;
            return (rect.Min + new Vector2(inset.Left, inset.Bottom), rect.Max - new Vector2(inset.Right, inset.Top));
        }
    }

    internal void GetCorners(Span<Vector3> corners)
    {
        var (min, max) = Opening;
        Host.Rect!.GetCorners(min, max, corners);
    }

    internal bool Contains(Vector3 world)
    {
        var (min, max) = Opening;
        return Host.Rect!.Contains(min, max, world);
    }
}
