namespace Engine;

using System.Globalization;

/// <summary>What tags have set at a point of a text.</summary>
internal struct TextLook
{
    internal float Size;
    internal bool Bold;
    /// <summary>Null is the text's own colour.</summary>
    internal Color? Color;
}

/// <summary>
/// Reads &lt;color=…&gt;, &lt;size=…&gt; and &lt;b&gt; with their ends, nested in any way, and &lt;quad size=…/&gt;, which keeps room for a picture.
/// What isn't one of these is text: an unknown name, a value that is none, an end without a beginning.
/// </summary>
internal sealed class TextTags
{
    private enum Kind : byte { None, Color, Size, Bold, Quad }

    private struct Level
    {
        internal Kind Kind;
        /// <summary>The tag's value makes no sense, so the tag is shown as text, and its end as well.</summary>
        internal bool IsBroken;
        internal TextLook Look;
    }

    private Level[] levels = new Level[8];
    private int depth;
    private TextLook plain;

    internal TextLook Look { get; private set; }

    /// <summary>The side of the room that the last tag keeps, or 0.</summary>
    internal float Room { get; private set; }

    internal void Begin(TextLook look)
    {
        depth = 0;
        Look = plain = look;
    }

    /// <summary>The length of the tag at the beginning of a text, or 0 when there is none.</summary>
    internal int Take(ReadOnlySpan<char> text)
    {
        Room = 0;
        int length = text.IndexOf('>') + 1;
        if (length < 3) return 0;
        var inside = text[1..(length - 1)];
        if (inside.Contains('<')) return 0;
        if (inside[0] == '/') return End(KindOf(inside[1..].Trim())) ? length : 0;

        int nameEnd = inside.IndexOfAny('=', ' ');
        var kind = KindOf(nameEnd < 0 ? inside : inside[..nameEnd]);
        if (kind == Kind.None) return 0;
        if (kind == Kind.Quad)
        {
            Room = RoomOf(inside);
            return Room > 0 ? length : 0;
        }
        var value = nameEnd >= 0 && inside[nameEnd] == '=' ? inside[(nameEnd + 1)..].Trim() : default;
        if (value.Length >= 2 && value[0] is '"' or '\'' && value[^1] == value[0]) value = value[1..^1];
        return Start(kind, value) ? length : 0;
    }

    private static Kind KindOf(ReadOnlySpan<char> name) =>
        name.Equals("color", StringComparison.OrdinalIgnoreCase) ? Kind.Color
        : name.Equals("size", StringComparison.OrdinalIgnoreCase) ? Kind.Size
        : name.Equals("b", StringComparison.OrdinalIgnoreCase) ? Kind.Bold
        : name.Equals("quad", StringComparison.OrdinalIgnoreCase) ? Kind.Quad
        : Kind.None;

    private bool Start(Kind kind, ReadOnlySpan<char> value)
    {
        var look = Look;
        bool isGood = true;
        if (kind == Kind.Color)
        {
            isGood = Color.TryParse(value, out var color);
            look.Color = color;
        }
        else if (kind == Kind.Size)
        {
            isGood = float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size is > 0 and <= 500;
            look.Size = size;
        }
        else look.Bold = true;

        if (depth == levels.Length) Array.Resize(ref levels, depth * 2);
        levels[depth++] = new Level { Kind = kind, IsBroken = !isGood, Look = look };
        if (isGood) Look = look;
        return isGood;
    }

    private bool End(Kind kind)
    {
        int at = depth - 1;
        while (at >= 0 && levels[at].Kind != kind) at--;
        if (at < 0 || kind == Kind.None) return false;
        bool wasBroken = levels[at].IsBroken;
        levels.AsSpan(at + 1, depth - at - 1).CopyTo(levels.AsSpan(at));
        depth--;
        // The look follows from the tags that are still open, without the one that has ended.
        var look = plain;
        for (int i = 0; i < depth; i++)
        {
            ref var level = ref levels[i];
            if (level.IsBroken) continue;
            if (level.Kind == Kind.Color) look.Color = level.Look.Color;
            else if (level.Kind == Kind.Size) look.Size = level.Look.Size;
            else look.Bold = true;
        }
        Look = look;
        return !wasBroken;
    }

    private static float RoomOf(ReadOnlySpan<char> inside)
    {
        int at = inside.IndexOf("size=", StringComparison.OrdinalIgnoreCase);
        if (at < 0) return 0;
        var value = inside[(at + 5)..];
        int end = value.IndexOfAny(' ', '/');
        return float.TryParse(end < 0 ? value : value[..end], NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size <= 500 ? size : 0;
    }
}
