/*
 * Holds a colour as four floats and turns it into the forms that other code wants: a Vector4, a
 * packed vertex value, or a blend of two colours. Text goes through TryParse, which looks the word
 * up in the table of names first and only then reads it as hexadecimal digits. Parse wraps the
 * same path and throws where TryParse returns false. Arithmetic doesn't limit its results to 0 to
 * 1; Lerp limits only its share, and channels are clamped when packed into bytes.
 */
namespace Engine;

using System.Globalization;
using System.Numerics;

/// <summary>Red, green, blue and opacity, 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1) : IParsable<Color>
{
    /// <summary>
    /// Must stay above the table of names, which copies these values: static fields are initialised
    /// in the order of the text. The names in texts aren't all equal to them: "green" is half as
    /// bright as Green, which texts call "lime", and "yellow" is a pure 1, 1, 0.
    /// </summary>
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0),
        Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1), Yellow = new(1, 0.92156863f, 0.015686275f),
        Cyan = new(0, 1, 1), Magenta = new(1, 0, 1), Grey = new(0.5f, 0.5f, 0.5f);

    public Color WithAlpha(float a) => new(R, G, B, a);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    /// <summary>
    /// Scales the opacity too, so half of White is a half transparent grey; follow with WithAlpha
    /// to keep the opacity.
    /// </summary>
    public static Color operator *(Color a, float f) => new(a.R * f, a.G * f, a.B * f, a.A * f);
    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);

    public static Color Lerp(Color a, Color b, float t)
    {
        // Without this a share outside 0 to 1 would run past the two colours.
        t = Math.Clamp(t, 0, 1);
        return new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    /// <summary>Four bytes, red lowest, as vertices carry it.</summary>
    public uint Packed => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    /// <summary>
    /// Adding 0.5 before the cast cuts off the fraction rounds to the nearest byte: 0.5 gives
    /// 127.5, then 128.
    /// </summary>
    private static uint Byte(float v) => (uint)(Math.Clamp(v, 0, 1) * 255 + 0.5f);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>"#RRGGBB", "#RRGGBBAA" (the mark may be left out) or a name.</summary>
    public static Color Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var color) ? color : throw new FormatException($"{text} is no colour");

    /// <summary>
    /// A null text becomes an empty span, which is refused like blank text.
    /// </summary>
    public static bool TryParse(string? text, IFormatProvider? provider, out Color color) => TryParse(text.AsSpan(), out color);

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // What the caller gets along with false.
        color = White;
        var t = text.Trim();
        if (t.Length == 0) return false;
        // Names come before the mark is removed, so "gold" is found but "#gold" fails as
        // hexadecimal.
        if (Named(t) is { } named)
        {
            color = named;
            return true;
        }
        if (t[0] == '#') t = t[1..];
        if (t.Length is not (6 or 8) || !uint.TryParse(t, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint v)) return false;
        // Moves the six digits up and fills in full opacity, so both lengths share one layout with
        // red highest: F8E8B8 becomes F8E8B8FF.
        if (t.Length == 6) v = v << 8 | 0xFF;
        color = FromBytes((int)(v >> 24), (int)(v >> 16 & 255), (int)(v >> 8 & 255), (int)(v & 255));
        return true;
    }

    /// <summary>
    /// Ignores case; null means the text may still be hexadecimal.
    /// </summary>
    private static Color? Named(ReadOnlySpan<char> name)
    {
        foreach (var (known, color) in Names)
            if (name.Equals(known, StringComparison.OrdinalIgnoreCase)) return color;
        return null;
    }

    // The first lines are the names that texts use in their tags, the rest is the palette of the interface style.
    private static readonly (string, Color)[] Names =
    [
        ("white", White), ("black", Black), ("red", Red), ("green", new(0, 0.5f, 0)), ("lime", Green), ("blue", Blue), ("yellow", new(1, 1, 0)),
        ("cyan", Cyan), ("aqua", Cyan), ("magenta", Magenta), ("fuchsia", Magenta), ("grey", Grey), ("gray", Grey), ("orange", FromBytes(255, 165, 0)),
        ("purple", new(0.5f, 0, 0.5f)), ("silver", FromBytes(192, 192, 192)), ("brown", FromBytes(165, 42, 42)), ("maroon", new(0.5f, 0, 0)),
        ("navy", new(0, 0, 0.5f)), ("teal", new(0, 0.5f, 0.5f)), ("olive", new(0.5f, 0.5f, 0)), ("darkblue", FromBytes(0, 0, 160)),
        ("lightblue", FromBytes(173, 216, 230)), ("clear", Clear),
        ("ink", FromBytes(0x14, 0x28, 0x2D)), ("ink-deep", FromBytes(0x0B, 0x16, 0x1A)), ("paper", FromBytes(0xF4, 0xEA, 0xD3)),
        ("gold", FromBytes(0xE3, 0xBF, 0x79)), ("gold-light", FromBytes(0xF8, 0xE8, 0xB8)), ("cinnabar", FromBytes(0xB8, 0x32, 0x1F)),
        ("jade", FromBytes(0x2F, 0x7D, 0x6A)), ("on-paper", FromBytes(0x35, 0x22, 0x1A)), ("on-paper-second", FromBytes(0x73, 0x58, 0x40)),
        ("good", FromBytes(0x00, 0x68, 0x0F)), ("warning", FromBytes(0xB8, 0x32, 0x1F)), ("on-dark", FromBytes(0xF7, 0xED, 0xD8)),
        ("on-dark-second", FromBytes(0xB5, 0xB8, 0xA6)), ("value", FromBytes(0xF5, 0xD5, 0x8E)), ("heading", FromBytes(0xF8, 0xDF, 0xA0)),
        ("on-gold", FromBytes(0x4A, 0x25, 0x08)),
    ];
}
