namespace Engine;

using System.Numerics;

/// <summary>How long an element is along one axis.</summary>
public enum Extent
{
    /// <summary>As its anchors and its size offset say.</summary>
    Fixed,
    /// <summary>As long as what it shows.</summary>
    Content,
    /// <summary>As long as its parent has room.</summary>
    Fill,
}

/// <summary>
/// The rectangle of an interface element, y upwards. Anchors are points of the parent from (0, 0) to (1, 1);
/// the size is the stretch between the anchors plus the size offset. Everything is worked out when asked for,
/// so a value read right after a change is right.
/// </summary>
public sealed class UiRect
{
    private readonly SceneObject host;
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), position, sizeOffset;
    private Vector2 size, localPivot;
    private (Vector2 min, Vector2 size)? driven;

    internal UiRect(SceneObject host) => this.host = host;

    internal UiRect(SceneObject host, UiRect from) : this(host)
    {
        anchorMin = from.anchorMin;
        anchorMax = from.anchorMax;
        pivot = from.pivot;
        position = from.position;
        sizeOffset = from.sizeOffset;
        extentX = from.extentX;
        extentY = from.extentY;
        Grow = from.Grow;
        IgnoresLayout = from.IgnoresLayout;
    }

    internal bool IsStale { get; private set; } = true;

    public Vector2 AnchorMin { get => anchorMin; set { anchorMin = value; Changed(); } }
    public Vector2 AnchorMax { get => anchorMax; set { anchorMax = value; Changed(); } }
    public Vector2 Pivot { get => pivot; set { pivot = value; Changed(); } }

    /// <summary>The pivot relative to its anchor point.</summary>
    public Vector2 AnchoredPosition
    {
        get => position;
        set
        {
            if (position == value) return;
            if (!IsStale && driven is null) localPivot += value - position;
            position = value;
            host.Moved();
        }
    }

    /// <summary>Added to the stretch between the anchors; with the anchors together it is the size.</summary>
    public Vector2 SizeOffset
    {
        get => sizeOffset;
        set
        {
            if (sizeOffset == value) return;
            // Who sets a length means it, also where the content or the parent decided until now.
            if (value.X != sizeOffset.X && extentX != Extent.Fixed && anchorMin.X == anchorMax.X) extentX = Extent.Fixed;
            if (value.Y != sizeOffset.Y && extentY != Extent.Fixed && anchorMin.Y == anchorMax.Y) extentY = Extent.Fixed;
            sizeOffset = value;
            Changed();
            SiblingsChanged();
        }
    }

    public Extent ExtentX { get => extentX; set { extentX = value; Changed(); SiblingsChanged(); } }
    public Extent ExtentY { get => extentY; set { extentY = value; Changed(); SiblingsChanged(); } }
    private Extent extentX, extentY;

    /// <summary>Share of the free room that the element takes in a row or column.</summary>
    public float Grow { get => grow; set { grow = value; SiblingsChanged(); } }
    private float grow;

    /// <summary>Stands free although its parent arranges its children.</summary>
    public bool IgnoresLayout { get => ignoresLayout; set { ignoresLayout = value; driven = null; Changed(); SiblingsChanged(); } }
    private bool ignoresLayout;

    /// <summary>The real size in design pixels. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get { UiLayout.Resolve(host); Update(); return size; }
        set => SizeOffset = value - (anchorMax - anchorMin) * ParentSize;
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Min => -pivot * Size;
    public Vector2 Max => (Vector2.One - pivot) * Size;

    /// <summary>The pivot relative to the parent's pivot.</summary>
    internal Vector2 LocalPivot
    {
        get { UiLayout.Resolve(host); Update(); return localPivot; }
        set
        {
            if (driven is not null) IgnoresLayout = true;
            AnchoredPosition += value - LocalPivot;
        }
    }

    private Vector2 ParentSize => host.Parent?.Rect is { } p ? p.UpdatedSize : Vector2.Zero;
    private Vector2 ParentPivot => host.Parent?.Rect?.pivot ?? Vector2.Zero;
    private Vector2 UpdatedSize { get { Update(); return size; } }

    private void Update()
    {
        if (!IsStale) return;
        var parent = ParentSize;
        var parentMin = -ParentPivot * parent;
        if (driven is { } d)
        {
            size = d.size;
            localPivot = parentMin + d.min + pivot * size;
        }
        else
        {
            size = (anchorMax - anchorMin) * parent + sizeOffset;
            if (extentX == Extent.Content || extentY == Extent.Content)
            {
                var natural = Natural(extentX == Extent.Content ? float.PositiveInfinity : size.X);
                if (extentX == Extent.Content) size.X = natural.X;
                if (extentY == Extent.Content) size.Y = natural.Y;
            }
            var anchor = parentMin + parent * (anchorMin + (anchorMax - anchorMin) * pivot);
            localPivot = anchor + position;
        }
        IsStale = false;
    }

    /// <summary>The size that the element would like, given a width at most.</summary>
    public Vector2 Natural(float width)
    {
        IMeasured? best = null;
        foreach (var c in host.components)
            if (c is IMeasured m && (best is null || m.MeasurePriority > best.MeasurePriority)) best = m;
        var natural = best?.Measure(extentX == Extent.Fixed && sizeOffset.X > 0 ? sizeOffset.X : width) ?? Vector2.Zero;
        return new(extentX == Extent.Fixed ? sizeOffset.X : natural.X, extentY == Extent.Fixed ? sizeOffset.Y : natural.Y);
    }

    /// <summary>Its place follows from the layout group above.</summary>
    public bool IsArranged => driven is not null;

    internal LayoutGroup? Group { get; set; }

    /// <summary>Told by a layout group where the element stands: its lower left corner from the parent's, and its size.</summary>
    internal void Drive(Vector2 min, Vector2 size)
    {
        if (driven is { } d && d.min == min && d.size == size) return;
        driven = (min, size);
        Changed();
    }

    internal void Free()
    {
        if (driven is null) return;
        driven = null;
        Changed();
    }

    private void Changed() => host.MoveDirty();

    internal void MakeStale()
    {
        IsStale = true;
        if (Group is not null) UiLayout.Ask(Group);
    }

    /// <summary>What the element shows has another size now.</summary>
    public void ContentChanged()
    {
        if (!FollowsContent) return;
        if (extentX == Extent.Content || extentY == Extent.Content) Changed();
        SiblingsChanged();
    }

    /// <summary>Also one that fills its place says to a row or column how large it would like to be.</summary>
    private bool FollowsContent => extentX != Extent.Fixed || extentY != Extent.Fixed;

    /// <summary>The parent has to arrange its children anew, and so have those above whose size follows from it.</summary>
    internal void SiblingsChanged(bool asParent = false)
    {
        for (var o = asParent ? host : host.Parent; o?.Rect is { } rect; o = o.Parent)
        {
            if (rect.Group is not null) UiLayout.Ask(rect.Group);
            if (!rect.FollowsContent || rect.Group is null && o.Get<Layers>() is null) return;
            if (rect.extentX == Extent.Content || rect.extentY == Extent.Content) rect.Changed();
        }
    }

    /// <summary>Corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void GetCorners(Span<Vector3> corners) => GetCorners(Min, Max, corners);

    /// <summary>Those of a part of the element.</summary>
    internal void GetCorners(Vector2 min, Vector2 max, Span<Vector3> corners)
    {
        corners[0] = host.PointToWorld(new(min, 0));
        corners[1] = host.PointToWorld(new(min.X, max.Y, 0));
        corners[2] = host.PointToWorld(new(max, 0));
        corners[3] = host.PointToWorld(new(max.X, min.Y, 0));
    }

    public bool Contains(Vector3 world) => Contains(Min, Max, world);

    internal bool Contains(Vector2 min, Vector2 max, Vector3 world) =>
        host.TryPointToLocal(world, out var p) && p.X >= min.X && p.Y >= min.Y && p.X <= max.X && p.Y <= max.Y;

    /// <summary>Fills the whole parent.</summary>
    public void Stretch()
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        pivot = new(0.5f);
        position = Vector2.Zero;
        sizeOffset = Vector2.Zero;
        extentX = Extent.Fill;
        extentY = Extent.Fill;
        Changed();
    }
}

/// <summary>An element whose content has a size of its own.</summary>
public interface IMeasured
{
    /// <summary>Who decides when several on one object could: arranged children before text before pictures.</summary>
    int MeasurePriority { get; }

    /// <param name="width">The width at most; infinite when there is no limit.</param>
    Vector2 Measure(float width);
}
