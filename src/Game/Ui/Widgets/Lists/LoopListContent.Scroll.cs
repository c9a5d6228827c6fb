using System.Numerics;
using Engine;

/// <summary>Recycling of entries while the list scrolls, and its position.</summary>
public partial class LoopListContent
{
    /// <summary>Window that a recycled entry jumps over, and how far behind the viewport's middle it may fall.</summary>
    private float Span => Pitch * (contentItemN + 2 * dumpItemN);
    private float Threshold => Pitch * (contentItemN * 0.5f + dumpItemN);

    protected override void OnLateFrame()
    {
        if (!isBone || dataList is null || itemList.Count < rowCount) return;
        int number = fills;
        for (int i = 0; i < itemList.Count && number == fills; i++) Recycle(itemList[i], dataList);
        IsReady = true;
    }

    /// <summary>How far the entry's middle lies behind that of the viewport: above it or left of it.</summary>
    private float Behind(Vector3 entry)
    {
        var at = Host.LocalPosition;
        return IsVertical
            ? at.Y + PanelLength * 0.5f - cellHeight * 0.5f + entry.Y
            : -(at.X - PanelLength * 0.5f + cellWidth * 0.5f) - entry.X;
    }

    /// <summary>A place counted along the list, growing from its first row to its last.</summary>
    private float Along(Vector3 p) => IsVertical ? -p.Y : p.X;

    private Vector3 MovedBy(Vector3 p, float way) => IsVertical ? p with { Y = p.Y - way } : p with { X = p.X + way };

    private float LinesBetween(float from, float to)
    {
        float sum = 0;
        foreach (var line in splitLines)
            if (line.isShow && Along(line.pos) is var at && at >= from && at <= to) sum += IsVertical ? line.height : line.width;
        return sum;
    }

    private void Recycle(BaseLoopListItem entry, List<object> data)
    {
        var place = entry.Host.LocalPosition;
        var moved = Shift(place, forward: true);
        if (moved == place) moved = Shift(place, forward: false);
        if (moved == place) return;
        entry.Host.LocalPosition = moved;
        int index = GetIndex(moved, LinesBetween(float.NegativeInfinity, Along(moved)));
        if (index >= 0 && index < data.Count) entry.OnSetItemData(index, data[index]);
    }

    /// <summary>Whole windows at a time, so that one pass absorbs any jump.</summary>
    private Vector3 Shift(Vector3 place, bool forward)
    {
        while (true)
        {
            float at = Along(place);
            float lines = forward ? LinesBetween(at, at + Span) : LinesBetween(at - Span, at);
            bool goesOn = forward
                ? Behind(place) > lines + Threshold && at < Along(lPos) - Span - lines
                : Behind(place) < -lines - Threshold && at > Along(fPos) + Span + lines;
            if (!goesOn) return place;
            place = MovedBy(place, forward ? lines + Span : -lines - Span);
        }
    }

    /// <summary>The row at the start of the viewport. Writing jumps there, or to the end when fewer rows are left than fit.</summary>
    public int Index
    {
        get => (int)MathF.Floor(BarAlong / Pitch) * rowCount;
        set
        {
            if (dataList is null || !isBone) return;
            int first = Math.Min(Math.Max(0, value), dataList.Count - contentItemN);
            float length = IsVertical ? content.SizeOffset.Y : content.SizeOffset.X;
            BarAlong = first < value ? length - PanelLength : MathF.Floor(Pitch * first / rowCount);
        }
    }

    private float BarAlong
    {
        get => IsVertical ? Host.LocalPosition.Y : -Host.LocalPosition.X;
        set => BarValue = IsVertical ? value : -value;
    }

    /// <summary>The scroll position, to be kept over a refill.</summary>
    public float BarValue
    {
        get => dataList is not { Count: > 0 } ? 0 : IsVertical ? Host.LocalPosition.Y : Host.LocalPosition.X;
        set
        {
            scrollView?.Stop();
            var p = Host.LocalPosition;
            Host.LocalPosition = IsVertical ? p with { Y = value } : p with { X = value };
        }
    }

    /// <summary>The entry nearest to the start of the viewport, for the remote control's focus.</summary>
    public BaseLoopListItem? BarValueItem
    {
        get
        {
            BaseLoopListItem? best = null;
            foreach (var entry in GetItemList())
                if (Along(entry.Host.LocalPosition) >= BarAlong
                    && (best is null || Along(entry.Host.LocalPosition) < Along(best.Host.LocalPosition))) best = entry;
            return best;
        }
    }
}
