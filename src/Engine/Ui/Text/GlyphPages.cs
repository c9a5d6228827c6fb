namespace Engine;

using System.Buffers;
using System.Numerics;

/// <summary>Where the pixels of a letter stand on its page, and from the pen on the baseline (y downwards).</summary>
internal readonly record struct Glyph(short X, short Y, short Width, short Height, short Left, short Top, short PageSide)
{
    internal Vector2 UvMin => new Vector2(X, Y) / Math.Max(1, (int)PageSide);
    internal Vector2 UvMax => new Vector2(X + Width, Y + Height) / Math.Max(1, (int)PageSide);
}

/// <summary>A texture that letters are put into as texts ask for them, in rows.</summary>
internal sealed class GlyphPage
{
    /// <summary>A small window has small letters.</summary>
    private readonly short side = (short)(Screen.IsSmall ? 1024 : 2048);
    private readonly byte[] pixels;
    private readonly Dictionary<ulong, Glyph> glyphs = [];
    private int x = 1, y = 1, rowHeight, firstChanged = int.MaxValue, belowChanged;

    internal GlyphPage()
    {
        pixels = new byte[side * side];
        Texture = Texture.FromOpacity(side, side, pixels, "letters");
        Texture.HasOneSize = true;
    }

    internal Texture Texture { get; }

    /// <summary>Its room was given to other letters: who shows letters of it has to ask anew.</summary>
    internal bool IsGone { get; set; }

    /// <summary>A letter at a size in pixels, thickened by a rim for outlines. False when the page is full.</summary>
    internal bool Find(FontFace face, int shape, int size, int rim, out Glyph glyph)
    {
        ulong key = (ulong)face.Number << 48 | (ulong)(uint)shape << 24 | (ulong)(uint)size << 8 | (uint)rim;
        if (glyphs.TryGetValue(key, out glyph)) return true;
        var (left, top, right, bottom) = face.BoxOf(shape, size);
        if (right <= left || bottom <= top)
        {
            glyphs[key] = default;
            return true;
        }
        // One empty pixel around it belongs to the letter, so that its edges stay smooth when it is drawn a little smaller.
        int edge = rim + 1, width = right - left + 2 * edge, height = bottom - top + 2 * edge;
        if (x + width + 1 > side)
        {
            x = 1;
            y += rowHeight + 1;
            rowHeight = 0;
        }
        if (y + height + 1 > side) return false;
        glyphs[key] = glyph = new Glyph((short)x, (short)y, (short)width, (short)height, (short)(left - edge), (short)(top - edge), side);
        x += width + 1;
        rowHeight = Math.Max(rowHeight, height);
        firstChanged = Math.Min(firstChanged, y);
        belowChanged = Math.Max(belowChanged, y + height);
        GlyphPages.Draw(new(this, face, shape, size, rim, glyph));
        return true;
    }

    internal void Draw(FontFace face, int shape, int size, int rim, Glyph at)
    {
        int edge = rim + 1, width = at.Width - 2 * edge, height = at.Height - 2 * edge, count = at.Width * at.Height;
        byte[] rented = ArrayPool<byte>.Shared.Rent(width * height + 2 * count);
        Span<byte> plain = rented.AsSpan(0, width * height), placed = rented.AsSpan(plain.Length, count), thick = rented.AsSpan(plain.Length + count, count);
        rented.AsSpan().Clear();
        face.Draw(shape, size, plain, width, height);
        for (int row = 0; row < height; row++) plain.Slice(row * width, width).CopyTo(placed[((row + edge) * at.Width + edge)..]);
        if (rim > 0) Thicken(placed, thick, at.Width, rim);
        var shown = rim > 0 ? thick : placed;
        for (int row = 0; row < at.Height; row++) shown.Slice(row * at.Width, at.Width).CopyTo(pixels.AsSpan((at.Y + row) * side + at.X));
        ArrayPool<byte>.Shared.Return(rented);
    }

    /// <summary>Gives each pixel the strongest coverage within a disc, softer at its edge. The empty border is as wide as the disc.</summary>
    private static void Thicken(ReadOnlySpan<byte> from, Span<byte> to, int width, int rim)
    {
        for (int dy = -rim; dy <= rim; dy++)
            for (int dx = -rim; dx <= rim; dx++)
            {
                int share = (int)(Math.Clamp(rim + 0.5f - MathF.Sqrt(dx * dx + dy * dy), 0, 1) * 256), shift = dy * width + dx;
                if (share == 0) continue;
                var source = shift >= 0 ? from[..^shift] : from[-shift..];
                var target = shift >= 0 ? to[shift..] : to[..^-shift];
                int i = 0;
                if (share == 256)
                    for (; i + Vector<byte>.Count <= source.Length; i += Vector<byte>.Count)
                        Vector.Max(new Vector<byte>(source[i..]), new Vector<byte>(target[i..])).CopyTo(target[i..]);
                for (; i < source.Length; i++)
                {
                    int c = source[i] * share >> 8;
                    if (c > target[i]) target[i] = (byte)c;
                }
            }
    }

    internal void Publish()
    {
        if (belowChanged <= firstChanged) return;
        Texture.RowsChanged(firstChanged, belowChanged - firstChanged);
        firstChanged = int.MaxValue;
        belowChanged = 0;
    }
}

/// <summary>
/// The letters of all texts. A text takes all its letters from one page, the newest when it was made; when that is full
/// the next begins, and the oldest of several goes.
/// </summary>
internal static class GlyphPages
{
    private const int Most = 3;
    /// <summary>Letters are drawn at whole sizes between these, in pixels. Beyond them they are stretched.</summary>
    internal const int Smallest = 4, Largest = 200;

    internal readonly record struct Order(GlyphPage Page, FontFace Face, int Shape, int Size, int Rim, Glyph At);

    private static readonly List<GlyphPage> pages = [];
    private static readonly List<Order> orders = [];

    internal static int SizeOf(float pixels) => Math.Clamp((int)MathF.Round(pixels), Smallest, Largest);

    internal static GlyphPage Newest => pages.Count == 0 ? Begin() : pages[^1];

    internal static GlyphPage Begin()
    {
        pages.Add(new GlyphPage());
        return pages[^1];
    }

    internal static void Draw(Order order) => orders.Add(order);

    /// <summary>Drops what is too much, before a frame is painted, so that nothing painted loses its letters.</summary>
    internal static void MakeRoom()
    {
        if (pages.Count <= Most) return;
        for (; pages.Count > Most; pages.RemoveAt(0)) pages[0].IsGone = true;
        Font.RaiseRebuilt();
    }

    /// <summary>Draws the letters that were asked for since the last time, once a frame, so that each page is sent at most once.</summary>
    internal static void Finish()
    {
        if (orders.Count == 0) return;
        if (orders.Count < 8)
            foreach (var o in orders) o.Page.Draw(o.Face, o.Shape, o.Size, o.Rim, o.At);
        else
            Parallel.ForEach(orders, static o => o.Page.Draw(o.Face, o.Shape, o.Size, o.Rim, o.At));
        orders.Clear();
        foreach (var page in pages) page.Publish();
    }
}
