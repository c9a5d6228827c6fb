namespace Engine;

using System.IO.MemoryMappedFiles;
using System.Runtime.InteropServices;
using static StbTrueTypeSharp.StbTrueType;

/// <summary>One cut of a typeface: which shape a character has, how wide it is, and its pixels at any size.</summary>
internal sealed unsafe class FontFace
{
    /// <summary>A shape, and how far the pen moves on, in shares of the font size.</summary>
    internal readonly record struct Letter(int Shape, float Advance);

    /// <summary>Shapes from this number on are those of <see cref="Spare"/>. No font has so many of its own.</summary>
    private const int OfSpare = 1 << 16;

    private static int count;

    private readonly stbtt_fontinfo? info;
    private readonly Dictionary<int, Letter> letters = [];
    private readonly float toEm;

    /// <summary>Stands in when there is no font: texts keep their room and stay empty.</summary>
    internal static readonly FontFace None = new(null);

    internal int Number { get; } = count++;

    internal bool HasDigits => info is null || stbtt_FindGlyphIndex(info, '0') != 0;

    /// <summary>Has the characters that this one lacks.</summary>
    internal FontFace? Spare { get; set; }

    /// <summary>From the baseline up and down, in shares of the font size.</summary>
    internal float Ascent { get; } = 0.9f;
    internal float Descent { get; } = 0.25f;

    private FontFace(stbtt_fontinfo? info)
    {
        this.info = info;
        if (info is null) return;
        toEm = stbtt_ScaleForMappingEmToPixels(info, 1);
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(info, &ascent, &descent, &gap);
        Ascent = ascent * toEm;
        Descent = -descent * toEm;
    }

    /// <summary>A font file of the system. It is mapped, not read: only the pages in use take memory.</summary>
    internal static FontFace? Open(string file)
    {
        try
        {
            var view = MemoryMappedFile.CreateFromFile(file, FileMode.Open, null, 0, MemoryMappedFileAccess.Read)
                .CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
            byte* data = null;
            view.SafeMemoryMappedViewHandle.AcquirePointer(ref data);
            return Open(data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The font {Path.GetFileName(file)} cannot be opened: {e.Message}");
            return null;
        }
    }

    internal static FontFace? Open(byte[] data) => Open((byte*)GCHandle.Alloc(data, GCHandleType.Pinned).AddrOfPinnedObject());

    private static FontFace? Open(byte* data)
    {
        var info = new stbtt_fontinfo();
        int offset = stbtt_GetFontOffsetForIndex(data, 0);
        return offset >= 0 && stbtt_InitFont(info, data, offset) != 0 ? new FontFace(info) : null;
    }

    internal Letter Find(int character)
    {
        if (letters.TryGetValue(character, out var known)) return known;
        if (info is null) return letters[character] = new(0, character < 0x2000 ? 0.5f : 1);
        int shape = stbtt_FindGlyphIndex(info, character), advance, bearing;
        if (shape == 0 && Spare?.Find(character) is { Shape: > 0 } letter) return letters[character] = letter with { Shape = letter.Shape + OfSpare };
        stbtt_GetGlyphHMetrics(info, shape, &advance, &bearing);
        return letters[character] = new(shape, advance * toEm);
    }

    /// <summary>The pixels that a shape covers, from the pen on the baseline, y downwards.</summary>
    internal (int left, int top, int right, int bottom) BoxOf(int shape, float size)
    {
        if (info is null) return default;
        if (shape >= OfSpare) return Spare!.BoxOf(shape - OfSpare, size);
        int left, top, right, bottom;
        stbtt_GetGlyphBitmapBox(info, shape, size * toEm, size * toEm, &left, &top, &right, &bottom);
        return (left, top, right, bottom);
    }

    /// <summary>Coverage from 0 to 255. Several threads may draw at once.</summary>
    internal void Draw(int shape, float size, Span<byte> into, int width, int height)
    {
        if (info is null) return;
        if (shape >= OfSpare) Spare!.Draw(shape - OfSpare, size, into, width, height);
        else
            fixed (byte* first = into) stbtt_MakeGlyphBitmap(info, first, width, height, width, size * toEm, size * toEm, shape);
    }
}
