using System.Collections;
using System.Numerics;
using Engine;
using NorPlugin.Focus;

/// <summary>Recycling of entries while the list scrolls, and its position.</summary>
public partial class LoopListContent
{
    /// <summary>What each line of recycled entries shows now.</summary>
    [State] private int[] rows = [];

    protected override void OnLateFrame()
    {
        if (!isBone || dataList is null || itemList.Count < rowCount) return;
        int number = fills, first = FirstRow();
        for (int line = 0; line < rows.Length; line++)
        {
            // The one row of the window that falls to this line, so that rows which stay in sight keep their entries.
            int row = first + ((line + 1 - first) % rows.Length + rows.Length) % rows.Length;
            if (rows[line] == row) continue;
            rows[line] = row;
            for (int column = 0; column < rowCount; column++)
            {
                var entry = itemList[line * rowCount + column];
                entry.Host.LocalPosition = PlaceOf(row, column);
                int index = row * rowCount + column;
                if (index < dataList.Count) entry.OnSetItemData(index, dataList[index]);
                // The entry has answered by filling or clearing the list.
                if (number != fills) return;
            }
        }
        IsReady = true;
    }

    /// <summary>The first of those rows around the middle of the viewport that have recycled entries now.</summary>
    private int FirstRow()
    {
        float from = BarAlong + (PanelLength - Pitch) * 0.5f - Pitch * (contentItemN * 0.5f + dumpItemN);
        int low = 1, high = lastRow - rows.Length;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (Along(PlaceOf(middle, 0)) < from) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    /// <summary>A place counted along the list, growing from its first row to its last.</summary>
    private float Along(Vector3 p) => IsVertical ? -p.Y : p.X;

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

    /// <summary>Gives the remote control's focus to the entry where it begins, or to its last button; for the completion of <c>setData</c>.</summary>
    public void FocusFirst()
    {
        if (FocusManager.Ins.Enable && Host.ActiveInTree) this.StartRoutine(Later());

        // A list that has just jumped to a row has its entries there only at the end of the next frame.
        IEnumerator Later()
        {
            yield return null;
            yield return null;
            if (FirstFocusItem is { } first) FocusManager.Ins.FocusDelayed(first);
        }
    }

    private FocusItem? FirstFocusItem =>
        !FocusManager.Ins.Enable ? null
        : (GetItem(FocusRow) ?? BarValueItem)?.AllBelow<FocusItem>().LastOrDefault(static one => one is { IsActive: true, IsForArrows: false });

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
