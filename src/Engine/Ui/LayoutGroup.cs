namespace Engine;

using System.Numerics;

public enum Align { Start, Center, End }

/// <summary>Places its children. Hidden children and those that stand free take no room.</summary>
[UiElement]
public abstract class LayoutGroup : Component, IMeasured
{
    public float gap;
    public Edges padding;
    /// <summary>Where the children stand when room is left along the group's direction.</summary>
    public Align justify;
    /// <summary>Where a child stands when room is left across the group's direction.</summary>
    public Align align = Align.Center;

    [State] internal bool isWaiting;

    int IMeasured.MeasurePriority => 3;
    public abstract Vector2 Measure(float width);
    internal abstract void Arrange();

    protected internal override void OnCreated()
    {
        if (Host.Rect is null) return;
        Host.Rect.Group = this;
        UiLayout.Ask(this);
    }

    protected internal override void OnDestroyed()
    {
        if (Host.Rect?.Group != this) return;
        Host.Rect.Group = null;
        foreach (var child in Host.Children) child.Rect?.Free();
    }

    /// <summary>The rectangle of a child that takes part. Each number that rises in a fight is arranged, so no enumerator is made for it.</summary>
    private protected static UiRect? Arranged(SceneObject child) => child is { Active: true, Rect: { IgnoresLayout: false } rect } ? rect : null;

    private protected static float Offset(Align align, float room) => align switch { Align.Start => 0, Align.Center => room / 2, _ => room };
}

/// <summary>Children side by side or one below the other.</summary>
public abstract class Line : LayoutGroup
{
    private protected abstract bool IsRow { get; }

    private (float along, float across) Split(Vector2 v) => IsRow ? (v.X, v.Y) : (v.Y, v.X);

    public override Vector2 Measure(float width)
    {
        float inner = width - padding.Width, along = 0, across = 0;
        int count = 0;
        foreach (var o in Host.children)
        {
            if (Arranged(o) is not { } child) continue;
            var (a, c) = Split(child.Natural(inner));
            along += a;
            across = MathF.Max(across, c);
            count++;
        }
        along += gap * Math.Max(0, count - 1);
        return (IsRow ? new Vector2(along, across) : new Vector2(across, along)) + new Vector2(padding.Width, padding.Height);
    }

    internal override void Arrange()
    {
        var rect = Host.Rect!;
        var size = rect.Size;
        var inner = new Vector2(size.X - padding.Width, size.Y - padding.Height);
        var (room, depth) = Split(inner);
        float used = 0, grow = 0;
        int count = 0;
        foreach (var o in Host.children)
        {
            if (Arranged(o) is not { } child) continue;
            if (child.Grow > 0) grow += child.Grow;
            else used += Split(child.Natural(inner.X)).along;
            count++;
        }
        float free = room - used - gap * Math.Max(0, count - 1);
        float at = grow > 0 ? 0 : Offset(justify, free);
        foreach (var o in Host.children)
        {
            if (Arranged(o) is not { } child) continue;
            var (along, across) = Split(child.Natural(inner.X));
            if (child.Grow > 0) along = MathF.Max(0, free * child.Grow / grow);
            bool fills = (IsRow ? child.ExtentY : child.ExtentX) == Extent.Fill;
            if (fills) across = depth;
            float shift = Offset(align, depth - across);
            // From the upper left corner, then turned into "from the lower left" for the element.
            var corner = IsRow ? new Vector2(at, shift) : new Vector2(shift, at);
            var box = IsRow ? new Vector2(along, across) : new Vector2(across, along);
            child.Drive(new Vector2(padding.Left + corner.X, size.Y - padding.Top - corner.Y - box.Y), box);
            at += along + gap;
        }
    }
}

public sealed class Row : Line
{
    /// <summary>Makes it a column, for the layout in which its place is narrow.</summary>
    public bool stacks;

    private protected override bool IsRow => !stacks;
}

public sealed class Column : Line { private protected override bool IsRow => false; }

/// <summary>Children in rows of equal cells.</summary>
public sealed class Grid : LayoutGroup
{
    /// <summary>With a width of 0 the columns share the room.</summary>
    public Vector2 cell = new(160);
    /// <summary>Between columns, on top of the gap.</summary>
    public float gapX;
    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int columns;
    /// <summary>Below the first row only so many columns are filled on either side, so the cells frame what lies behind them. 0 fills all.</summary>
    public int arch;

    private float Between => gap + gapX;

    private int ColumnsIn(float width) => columns > 0 ? columns : Math.Max(1, (int)((width - padding.Width + Between + 0.5f) / (cell.X + Between)));

    private (int Row, int Column) PlaceOf(int index, int across)
    {
        if (arch == 0 || index < across) return (index / across, index % across);
        // From the outside in, left and right by turns.
        var (row, place) = Math.DivRem(index - across, 2 * arch);
        return (1 + row, place % 2 == 0 ? place / 2 : across - 1 - place / 2);
    }

    public override Vector2 Measure(float width)
    {
        int count = Host.children.Count(static child => Arranged(child) is not null);
        int across = float.IsInfinity(width) && columns == 0 ? Math.Max(1, count) : ColumnsIn(width);
        int rows = count == 0 ? 0 : PlaceOf(count - 1, across).Row + 1;
        across = Math.Min(across, Math.Max(1, count));
        return new(across * (cell.X + Between) - Between + padding.Width, Math.Max(0, rows * (cell.Y + gap) - gap) + padding.Height);
    }

    internal override void Arrange()
    {
        var size = Host.Rect!.Size;
        int perRow = ColumnsIn(size.X), i = 0;
        float width = cell.X > 0 ? cell.X : (size.X - padding.Width + Between) / perRow - Between;
        float left = padding.Left + Offset(justify, size.X - padding.Width - (perRow * (width + Between) - Between));
        foreach (var o in Host.children)
        {
            if (Arranged(o) is not { } child) continue;
            var (row, column) = PlaceOf(i++, perRow);
            child.Drive(new(left + column * (width + Between), size.Y - padding.Top - row * (cell.Y + gap) - cell.Y), new(width, cell.Y));
        }
    }
}

/// <summary>Children one over the other, each placed by itself. As large as the largest of them when its size follows its content.</summary>
[UiElement]
public sealed class Layers : Component, IMeasured
{
    int IMeasured.MeasurePriority => 3;

    public Vector2 Measure(float width)
    {
        var size = Vector2.Zero;
        foreach (var child in Host.Children)
            if (child is { Active: true, Rect: { } rect }) size = Vector2.Max(size, rect.Natural(width));
        return size;
    }
}
