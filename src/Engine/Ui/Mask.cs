namespace Engine;

using System.Numerics;

/// <summary>Elements below are seen and hit only inside this rectangle.</summary>
[UiElement]
public sealed class Mask : Component
{
    /// <summary>Makes the opening smaller than the element.</summary>
    public Edges inset;

    (Vector2 min, Vector2 max) Opening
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
        corners[0] = Host.PointToWorld(new(min, 0));
        corners[1] = Host.PointToWorld(new(min.X, max.Y, 0));
        corners[2] = Host.PointToWorld(new(max, 0));
        corners[3] = Host.PointToWorld(new(max.X, min.Y, 0));
    }

    internal bool Contains(Vector3 world)
    {
        if (!Host.TryPointToLocal(world, out var p)) return false;
        var (min, max) = Opening;
        return p.X >= min.X && p.Y >= min.Y && p.X <= max.X && p.Y <= max.Y;
    }
}
