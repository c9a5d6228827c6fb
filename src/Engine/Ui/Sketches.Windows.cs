namespace Engine;

using System.Drawing;
using System.Numerics;

/// <summary>Windows, and what stands in them from top to bottom.</summary>
public static partial class Sketches
{
    private readonly record struct Item(string Text, float Height, int Row, bool IsButton, bool IsSpace, Color Tint);

    private sealed class WindowState(int id)
    {
        internal int Id => id;
        internal readonly List<Item> Items = [];
        /// <summary>Where the items stood in the last frame, in units of the calls: what the player sees is what he presses.</summary>
        internal readonly List<RectangleF> Boxes = [];
        internal RectangleF Handle;
        /// <summary>Where the window stood, in pixels from the upper left.</summary>
        internal Vector2 Min, Max;
        internal bool IsModal, InRow;
        internal int LastFrame, Rows;
    }

    private const float LineHeight = 20, Gap = 4, Edge = 8, TitleHeight = 20;
    private static readonly Color Ground = Engine.Color.Parse("#14282DF2"), TitleGround = Engine.Color.Parse("#3A1611"),
        TitleInk = Engine.Color.Parse("heading"),
        Face = Engine.Color.Parse("#2F565B"), PressedFace = Engine.Color.Parse("#1C373C");

    private static Dictionary<int, WindowState>? windows;
    private static WindowState? current;
    private static int hot, dragged, pressedWindow, pressedItem;
    private static Vector2 dragPoint;

    private static void BeginWindows()
    {
        current = null;
        if (!Input.IsPointerHeld) dragged = 0;
        if (!Input.IsPointerHeld && !Input.IsPointerReleased) pressedWindow = 0;
        // The modal window hears of the pointer alone; of the others the one that was drawn last.
        hot = 0;
        bool isDecided = false;
        foreach (var (id, w) in windows ?? [])
        {
            if (w.LastFrame < Clock.Frame - 1 || isDecided) continue;
            var p = new Vector2(Input.Pointer.X, Screen.Height - Input.Pointer.Y);
            if (w.IsModal || p.X >= w.Min.X && p.Y >= w.Min.Y && p.X <= w.Max.X && p.Y <= w.Max.Y) hot = id;
            isDecided = w.IsModal;
        }
    }

    /// <summary>
    /// A window with what its handler puts into it. Returns the rectangle, moved when the player dragged it. While a modal window is
    /// open, only that one hears of the pointer. The number must not be 0.
    /// </summary>
    public static RectangleF Window(int id, RectangleF box, string title, Action<int> content, bool isModal = false)
    {
        windows ??= [];
        if (!windows.TryGetValue(id, out var w)) windows[id] = w = new WindowState(id);
        if (dragged == id)
        {
            box.Offset(Pointer.X - dragPoint.X, Pointer.Y - dragPoint.Y);
            dragPoint = Pointer;
        }
        w.Items.Clear();
        w.Rows = 0;
        w.InRow = false;
        w.Handle = default;
        w.IsModal = isModal;
        w.LastFrame = Clock.Frame;
        w.Min = Vector2.Transform(new(box.Left, box.Top), Matrix);
        w.Max = Vector2.Transform(new(box.Right, box.Bottom), Matrix);

        var tint = Tint;
        Fill(box, null, Ground);
        if (title.Length > 0)
        {
            Fill(box with { Height = TitleHeight }, null, TitleGround);
            Write(box with { Height = TitleHeight }, title, TextSize, TitleInk, isCentred: true);
        }
        current = w;
        try { content(id); }
        catch (Exception e) { Log.Exception(e, content.Target); }
        current = null;
        Place(w, RectangleF.FromLTRB(box.Left + Edge, box.Top + (title.Length > 0 ? TitleHeight : 0) + Gap, box.Right - Edge, box.Bottom - Gap));
        Tint = tint;

        var handle = w.Handle;
        handle.Offset(box.Location);
        if (hot == id && Input.IsPointerPressed && handle.Contains(Pointer.X, Pointer.Y))
        {
            dragged = id;
            dragPoint = Pointer;
        }
        return box;
    }

    /// <summary>The part of the window, from its corner, that it is dragged by.</summary>
    public static void DragHandle(RectangleF part)
    {
        if (current is not null) current.Handle = part;
    }

    public static void Label(string text) => Add(new(text, LineHeight * (1 + text.AsSpan().Count('\n')), 0, false, false, Tint));

    /// <summary>True in the frame in which it was pressed and let go.</summary>
    public static bool Button(string text, float height = LineHeight)
    {
        if (Add(new(text, height, 0, true, false, Tint)) is not { } item || current is not { } w) return false;
        bool isOver = hot == w.Id && item < w.Boxes.Count && w.Boxes[item].Contains(Pointer.X, Pointer.Y);
        if (isOver && Input.IsPointerPressed)
        {
            pressedWindow = w.Id;
            pressedItem = item;
        }
        return isOver && Input.IsPointerReleased && pressedWindow == w.Id && pressedItem == item;
    }

    /// <summary>What follows stands side by side until <see cref="EndRow"/>.</summary>
    public static void BeginRow()
    {
        if (current is null) return;
        current.Rows++;
        current.InRow = true;
    }

    public static void EndRow()
    {
        if (current is not null) current.InRow = false;
    }

    /// <summary>Takes all the room that is left, so that what follows stands at the end.</summary>
    public static void FlexibleSpace() => Add(new("", 0, 0, false, true, Tint));

    private static int? Add(Item item)
    {
        if (current is not { } w) return null;
        if (!w.InRow) w.Rows++;
        w.Items.Add(item with { Row = w.Rows });
        return w.Items.Count - 1;
    }

    private static void Place(WindowState w, RectangleF area)
    {
        w.Boxes.Clear();
        float used = 0;
        int spaces = 0;
        for (int i = 0; i < w.Items.Count; i = RowEnd(w, i))
        {
            if (IsSpace(w, i)) spaces++;
            else used += RowHeight(w, i) + Gap;
        }
        float y = area.Top, free = MathF.Max(0, area.Height - used + Gap) / Math.Max(1, spaces);
        for (int i = 0; i < w.Items.Count; i = RowEnd(w, i))
        {
            int end = RowEnd(w, i);
            float height = IsSpace(w, i) ? free : RowHeight(w, i), width = (area.Width - Gap * (end - i - 1)) / (end - i);
            for (int k = i; k < end; k++)
            {
                var box = new RectangleF(area.Left + (k - i) * (width + Gap), y, width, height);
                w.Boxes.Add(box);
                Show(w.Items[k], box, isPressed: Input.IsPointerHeld && pressedWindow == w.Id && pressedItem == k);
            }
            y += height + (IsSpace(w, i) ? 0 : Gap);
        }
    }

    private static int RowEnd(WindowState w, int from)
    {
        int end = from + 1;
        while (end < w.Items.Count && w.Items[end].Row == w.Items[from].Row) end++;
        return end;
    }

    private static bool IsSpace(WindowState w, int from) => w.Items[from].IsSpace && RowEnd(w, from) == from + 1;

    private static float RowHeight(WindowState w, int from)
    {
        float height = 0;
        for (int i = from; i < RowEnd(w, from); i++) height = MathF.Max(height, w.Items[i].Height);
        return height;
    }

    private static void Show(Item item, RectangleF box, bool isPressed)
    {
        if (item.IsSpace) return;
        Tint = item.Tint;
        if (item.IsButton) Fill(box, null, isPressed ? PressedFace : Face);
        Write(box, item.Text, TextSize, Ink, isCentred: item.IsButton);
    }
}
