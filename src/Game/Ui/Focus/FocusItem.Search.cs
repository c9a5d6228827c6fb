namespace NorPlugin.Focus;

using System.Numerics;
using Engine;

/// <summary>Where an arrow leads from an element.</summary>
public partial class FocusItem
{
    /// <summary>What lies almost in the pressed direction and belongs to the same row or list wins over all that is merely near.</summary>
    private protected const float Straight = 0.99f, SameListBonus = 1500;

    /// <summary>How much nearness, direction and the same group count in the search.</summary>
    public float DisWeight = 1, AngleWeight = 1, RootWeight;

    /// <summary>The cosine of the angle that a neighbour may lie off the pressed direction.</summary>
    public float Dot = 0.2f;

    public bool DisableLeft, DisableRight, DisableUp, DisableDown;

    /// <summary>Neighbours that the search would not find.</summary>
    public FocusItem? Left, Right, Up, Down;

    private static Vector3 VectorOf(FocusDirType dir) => dir switch
    {
        FocusDirType.Left => -Vector3.UnitX,
        FocusDirType.Right => Vector3.UnitX,
        FocusDirType.Up => Vector3.UnitY,
        _ => -Vector3.UnitY,
    };

    private bool IsClosed(FocusDirType dir) => dir switch
    {
        FocusDirType.Left => DisableLeft,
        FocusDirType.Right => DisableRight,
        FocusDirType.Up => DisableUp,
        _ => DisableDown,
    };

    private FocusItem? Neighbour(FocusDirType dir) => dir switch
    {
        FocusDirType.Left => Left,
        FocusDirType.Right => Right,
        FocusDirType.Up => Up,
        _ => Down,
    };

    /// <summary>The element that the focus moves to; this one when there is none.</summary>
    public virtual FocusItem Get(FocusDirType dir, List<FocusItem>? items)
    {
        if (items is null || IsClosed(dir)) return this;
        var next = Neighbour(dir) is { } set && set.Exists() && set.IsActive ? set : Choose(dir, items) ?? this;
        ReleaseFirst();
        return next;
    }

    public virtual FocusItem? Search(Vector3 dir, List<FocusItem> items)
    {
        var from = GetFocusPos(ignorePos: true);
        FocusItem? best = null;
        float bestWeight = 0;
        foreach (var item in items)
        {
            if (item == this || !item.IsActive) continue;
            var way = item.GetFocusPos(ignorePos: true) - from;
            float distance = way.Length();
            if (distance == 0)
            {
                Log.Error("找到完全重合的点，跳过" + item.Host.Name);
                continue;
            }
            float along = distance > 0.00001f ? Vector3.Dot(dir, way / distance) : 0;
            if (along <= LeastDot) continue;
            float weight = DisWeight / distance + along * AngleWeight + (along > Straight ? ListBonus(item, DisWeight / distance) : 0);
            if (item.Root == Root) weight += RootWeight;
            if (weight <= bestWeight) continue;
            best = item;
            bestWeight = weight;
        }
        return best;
    }

    private protected virtual float LeastDot => Dot;

    private protected virtual float ListBonus(FocusItem item, float nearness) =>
        nearness > 1.1f && IsSameList(item) ? SameListBonus : 0;

    private protected bool IsSameList(FocusItem item) => item.Host.Parent == Host.Parent || item.Host.Parent == Host;

    /// <summary>For scripts: what lies straight ahead counts most.</summary>
    public float WeightByDot(float dot) => dot > 0.9f ? 1000 : dot * 1000;

    /// <summary>What the mark stands on.</summary>
    public SceneObject MarkedPart => ForceFocusPos is { Active: true } other && other.Exists() ? other : Host;

    /// <summary>The corners of what the mark is drawn round, in the world; false for what has none.</summary>
    internal virtual bool GetMarkedCorners(Span<Vector3> corners)
    {
        if (MarkedPart.Rect is not { } rect) return false;
        rect.GetCorners(corners);
        return true;
    }

    /// <summary>Its middle in the world.</summary>
    /// <param name="ignorePos">For the way of the arrows; the mark may stand elsewhere.</param>
    public virtual Vector3 GetFocusPos(bool ignorePos)
    {
        var at = ignorePos ? Host : MarkedPart;
        if (at.Rect is not { } rect) return at.Position;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetCorners(corners);
        return (corners[0] + corners[2]) / 2 + new Vector3(OffsetPos, 0);
    }
}
