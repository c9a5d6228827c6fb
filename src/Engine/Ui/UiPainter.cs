namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>
/// Turns the canvases that a camera shows into a <see cref="UiDrawList"/>. First everything visible is gathered, then what looks
/// alike and doesn't overlap anything between is put into one batch: a list of a hundred cells takes a handful of them.
/// </summary>
public static class UiPainter
{
    /// <summary>An element to draw: its mesh in the plane that the two axes span.</summary>
    private struct Item
    {
        internal Graphic Graphic;
        internal Vector3 Origin, AxisX, AxisY;
        /// <summary>In pixels of the target.</summary>
        internal Vector2 Min, Max;
        internal UiClip? Clip;
        internal float Alpha;
        /// <summary>The next one of the same canvas, then of the same batch; 0 ends.</summary>
        internal int Next;
    }

    /// <summary>A canvas with a place of its own in the order.</summary>
    private struct Sheet
    {
        internal int Layer, Order, Number, First, Last;
        internal float PixelsPerUnit;
    }

    private struct Batch
    {
        internal Texture Texture;
        internal Material? Material;
        internal UiClip? Clip;
        internal Vector2 Min, Max;
        internal int First, Last;
    }

    /// <summary>What elements inherit from those above them.</summary>
    private struct Context
    {
        internal float Alpha;
        internal UiClip? Clip;
        /// <summary>Presses move what is drawn, not the elements: a point p is seen at p × Scale + Shift.</summary>
        internal float Scale;
        internal Vector3 Shift;
    }

    /// <summary>How many batches back an element may join one that looks like it.</summary>
    private const int LookBack = 12;

    private static Item[] items = new Item[512];
    private static Sheet[] sheets = new Sheet[32];
    private static Batch[] batches = new Batch[32];
    private static int itemCount, sheetCount, batchCount;
    private static readonly List<Canvas> tops = [];

    private static Camera camera = null!;
    private static Matrix4x4 toPixels;
    /// <summary>Pixels per world unit when the camera looks straight at the canvases, else 0.</summary>
    private static float pixelsPerWorld;

    /// <summary>Call once a frame for each camera, after the frame was played.</summary>
    public static void Paint(Camera from, UiDrawList into)
    {
        into.Clear();
        GlyphPages.MakeRoom();
        Aim(from);
        // Item 0 means none.
        itemCount = 1;
        sheetCount = 0;
        tops.Clear();
        foreach (var canvas in Canvas.Enabled)
            if (canvas.OwnsOrder && ReferenceEquals(canvas.Camera, from) && (canvas.Outer is not { } outer || !ReferenceEquals(outer.Camera, from)))
                tops.Add(canvas);
        if (tops.Count > 1) tops.Sort(CanvasOrder.ByPlace);
        foreach (var canvas in tops) AddSheet(canvas, new Context { Alpha = 1, Scale = 1 });

        MemoryExtensions.Sort(sheets.AsSpan(0, sheetCount), static (a, b) =>
            a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) : a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Number.CompareTo(b.Number));
        for (int i = 0; i < sheetCount; i++) Group(sheets[i], into);
        GlyphPages.Finish();
        items.AsSpan(0, itemCount).Clear();
        batches.AsSpan().Clear();
    }

    private static void Aim(Camera from)
    {
        camera = from;
        var a = from.PixelArea;
        toPixels = from.View * from.Projection * Matrix4x4.CreateScale(a.Z / 2, a.W / 2, 1) * Matrix4x4.CreateTranslation(a.X + a.Z / 2, a.Y + a.W / 2, 0);
        bool isStraight = from.orthographic && from.ownProjection is null
            && MathF.Abs(toPixels.M12) + MathF.Abs(toPixels.M21) < 1e-3f * MathF.Abs(toPixels.M11);
        pixelsPerWorld = isStraight ? toPixels.M11 : 0;
    }

    private static void AddSheet(Canvas canvas, in Context context)
    {
        if (sheetCount == sheets.Length) Array.Resize(ref sheets, sheetCount * 2);
        int number = sheetCount++;
        sheets[number] = new Sheet
        {
            Layer = canvas.SortingLayer,
            Order = canvas.Order,
            Number = number,
            PixelsPerUnit = pixelsPerWorld > 0 ? pixelsPerWorld * canvas.Host.Scale.X : 1,
        };
        Walk(canvas.Host, canvas, number, context);
    }

    private static void Walk(SceneObject o, Canvas? top, int sheet, Context context)
    {
        if (!o.Active || o.Rect is null) return;
        Button? button = null;
        Mask? mask = null;
        foreach (var c in o.components)
        {
            switch (c)
            {
                case Graphic: break;
                case Canvas canvas when !ReferenceEquals(canvas, top) && canvas.Exists():
                    if (!canvas.IsEnabled) return;
                    if (!canvas.overridesSorting) break;
                    if (ReferenceEquals(canvas.Camera, camera)) AddSheet(canvas, context);
                    return;
                case CanvasGroup { IsEnabled: true } group:
                    context.Alpha = group.ignoresParents ? group.alpha : context.Alpha * group.alpha;
                    break;
                case Mask { IsEnabled: true } m: mask = m; break;
                case Button b: button = b; break;
            }
        }
        if (context.Alpha <= 0.002f) return;
        if (button is not null && button.IsMoved) Press(o, button.PressScale, ref context);
        foreach (var c in o.components)
        {
            if (c is not Graphic { IsEnabled: true } graphic) continue;
            // The game has a hand in how elements look. Drawing is no part of the frame, so a fault would end the program.
            try { Add(graphic, sheet, context); }
            catch (Exception e) { Log.Exception(e, graphic); }
        }
        // The element with the mask is drawn whole, with its shadow; only what lies in it is cut off.
        if (mask is not null)
        {
            context.Clip = ClipOf(mask, camera, context);
            if (context.Clip is { Width: <= 0 } or { Height: <= 0 }) return;
        }
        if (button is not null && button.IsMoved) context.Shift += Vector3.TransformNormal(new(0, -button.PressDrop, 0), o.ToWorld);
        foreach (var child in o.children) Walk(child, null, sheet, context);
    }

    /// <summary>Smaller around its own middle.</summary>
    private static void Press(SceneObject o, float scale, ref Context context)
    {
        var middle = o.Middle() * context.Scale + context.Shift;
        context.Scale *= scale;
        context.Shift = middle + (context.Shift - middle) * scale;
    }

    private static void Add(Graphic graphic, int sheet, in Context context)
    {
        ref var owner = ref sheets[sheet];
        var place = graphic.Host.ToWorld;
        if (graphic is Text text && pixelsPerWorld > 0)
            text.SeenAt(new Vector3(place.M21, place.M22, place.M23).Length() * pixelsPerWorld / owner.PixelsPerUnit);
        graphic.Prepare(owner.PixelsPerUnit);
        var mesh = graphic.Mesh;
        if (mesh.Vertices.Count == 0) return;
        if (itemCount == items.Length) Array.Resize(ref items, itemCount * 2);
        ref var item = ref items[itemCount];
        item.AxisX = new Vector3(place.M11, place.M12, place.M13) * context.Scale;
        item.AxisY = new Vector3(place.M21, place.M22, place.M23) * context.Scale;
        item.Origin = place.Translation * context.Scale + context.Shift;
        if (graphic is Text) SnapToPixels(ref item);
        FindBounds(ref item, mesh);
        item.Clip = context.Clip;
        if (context.Clip is { } clip)
        {
            Vector2 min = new(clip.Left, clip.Bottom), max = min + new Vector2(clip.Width, clip.Height);
            if (!Overlap(item.Min, item.Max, min, max)) return;
            // What lies inside needs no cutting, so it can share a batch with others.
            if (item.Min.X >= min.X && item.Min.Y >= min.Y && item.Max.X <= max.X && item.Max.Y <= max.Y) item.Clip = null;
        }
        var view = camera.PixelArea;
        if (pixelsPerWorld > 0 && !Overlap(item.Min, item.Max, new(view.X, view.Y), new(view.X + view.Z, view.Y + view.W))) return;
        item.Graphic = graphic;
        item.Alpha = context.Alpha;
        item.Next = 0;
        if (owner.First == 0) owner.First = itemCount;
        else items[owner.Last].Next = itemCount;
        owner.Last = itemCount++;
    }

    private static void SnapToPixels(ref Item item)
    {
        if (pixelsPerWorld <= 0 || item.AxisX.Y != 0 || item.AxisY.X != 0) return;
        var p = Vector3.Transform(item.Origin, toPixels);
        item.Origin.X += (MathF.Round(p.X) - p.X) / pixelsPerWorld;
        item.Origin.Y += (MathF.Round(p.Y) - p.Y) / pixelsPerWorld;
    }

    private static void FindBounds(ref Item item, UiMesh mesh)
    {
        if (pixelsPerWorld <= 0)
        {
            item.Min = new(float.MinValue);
            item.Max = new(float.MaxValue);
            return;
        }
        var a = ToPixels(item, mesh.Min);
        var b = ToPixels(item, mesh.Max);
        item.Min = Vector2.Min(a, b);
        item.Max = Vector2.Max(a, b);
        if (item.AxisX.Y == 0 && item.AxisY.X == 0) return;
        var c = ToPixels(item, new(mesh.Min.X, mesh.Max.Y));
        var d = ToPixels(item, new(mesh.Max.X, mesh.Min.Y));
        item.Min = Vector2.Min(item.Min, Vector2.Min(c, d));
        item.Max = Vector2.Max(item.Max, Vector2.Max(c, d));
    }

    private static Vector2 ToPixels(in Item item, Vector2 p)
    {
        var seen = Vector3.Transform(item.Origin + item.AxisX * p.X + item.AxisY * p.Y, toPixels);
        return new(seen.X, seen.Y);
    }

    private static bool Overlap(Vector2 minA, Vector2 maxA, Vector2 minB, Vector2 maxB) =>
        minA.X < maxB.X && minB.X < maxA.X && minA.Y < maxB.Y && minB.Y < maxA.Y;

    /// <summary>What the masks above something in the interface leave of the screen for it; null without any.</summary>
    public static UiClip? ClipAbove(SceneObject o, Camera seenBy)
    {
        var context = new Context { Scale = 1 };
        for (var at = o.Parent; at is not null; at = at.Parent)
            if (at.Get<Mask>() is { IsEnabled: true } mask) context.Clip = ClipOf(mask, seenBy, context);
        return context.Clip;
    }

    private static UiClip ClipOf(Mask mask, Camera seenBy, in Context context)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        mask.GetCorners(corners);
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in corners)
        {
            var p = seenBy.WorldToScreen(corner * context.Scale + context.Shift);
            min = Vector2.Min(min, new(p.X, p.Y));
            max = Vector2.Max(max, new(p.X, p.Y));
        }
        int left = FirstPixel(min.X), bottom = FirstPixel(min.Y), right = FirstPixel(max.X), top = FirstPixel(max.Y);
        if (context.Clip is { } c)
        {
            left = Math.Max(left, c.Left);
            bottom = Math.Max(bottom, c.Bottom);
            right = Math.Min(right, c.Left + c.Width);
            top = Math.Min(top, c.Bottom + c.Height);
        }
        return new(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    /// <summary>The first pixel beyond an edge, as the card draws it: the edge of a picture in its place. It knows points by the 256th of a pixel.</summary>
    private static int FirstPixel(float edge) => (int)MathF.Ceiling(edge - 0.5f - 1 / 512f);

    /// <summary>Puts the elements of one canvas into batches, then their corners into the list.</summary>
    private static void Group(in Sheet sheet, UiDrawList into)
    {
        batchCount = 0;
        for (int i = sheet.First; i != 0;)
        {
            int next = items[i].Next;
            items[i].Next = 0;
            Join(i);
            i = next;
        }
        for (int b = 0; b < batchCount; b++)
        {
            ref var batch = ref batches[b];
            for (int i = batch.First; i != 0; i = items[i].Next)
            {
                ref var item = ref items[i];
                if (item.Graphic.Under is { Vertices.Count: > 0 } under) Emit(item, under, batch, sheet, into);
                Emit(item, item.Graphic.Mesh, batch, sheet, into);
            }
        }
    }

    private static void Join(int index)
    {
        ref var item = ref items[index];
        var texture = item.Graphic.Texture ?? Texture.White;
        var material = item.Graphic.Material;
        for (int b = batchCount - 1; b >= 0 && b >= batchCount - LookBack; b--)
        {
            ref var batch = ref batches[b];
            if (ReferenceEquals(batch.Texture, texture) && ReferenceEquals(batch.Material, material) && batch.Clip == item.Clip)
            {
                items[batch.Last].Next = index;
                batch.Last = index;
                batch.Min = Vector2.Min(batch.Min, item.Min);
                batch.Max = Vector2.Max(batch.Max, item.Max);
                return;
            }
            if (Covers(batch, item)) break;
        }
        if (batchCount == batches.Length) Array.Resize(ref batches, batchCount * 2);
        batches[batchCount++] = new Batch
        {
            Texture = texture, Material = material, Clip = item.Clip, Min = item.Min, Max = item.Max, First = index, Last = index,
        };
    }

    private static bool Covers(in Batch batch, in Item item)
    {
        if (!Overlap(batch.Min, batch.Max, item.Min, item.Max)) return false;
        for (int i = batch.First; i != 0; i = items[i].Next)
            if (Overlap(items[i].Min, items[i].Max, item.Min, item.Max)) return true;
        return false;
    }

    private static void Emit(in Item item, UiMesh mesh, in Batch batch, in Sheet sheet, UiDrawList into)
    {
        var from = CollectionsMarshal.AsSpan(mesh.Vertices);
        var to = into.Add(from.Length, batch.Texture, batch.Material, batch.Clip, sheet.Layer, sheet.Order);
        uint share = (uint)(Math.Clamp(item.Alpha, 0, 1) * 256 + 0.5f);
        for (int i = 0; i < from.Length; i++)
        {
            ref var v = ref from[i];
            ref var t = ref to[i];
            t.Position = item.Origin + item.AxisX * v.Position.X + item.AxisY * v.Position.Y;
            t.Uv = v.Uv;
            t.Color = share == 256 ? v.Color : v.Color & 0xFFFFFF | ((v.Color >> 24) * share >> 8) << 24;
        }
    }
}
