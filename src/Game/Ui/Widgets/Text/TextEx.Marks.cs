using Engine;

/// <summary>The marks that a text may hold, and colours as they write them.</summary>
public partial class TextEx
{
    /// <summary>Applies the mark that begins at a place and moves behind it. What is no mark changes nothing.</summary>
    public static bool ParseSymbol(string text, ref int index, ref bool underline, Stack<Color> colors)
    {
        var mark = text.AsSpan(index);
        int end = mark.IndexOf(']');
        if (end < 0 || mark[0] != '[') return false;
        switch (mark[1..end])
        {
            case "-":
                if (colors.Count > 1) colors.Pop();
                break;
            case "u": underline = true; break;
            case "/u": underline = false; break;
            case { Length: 6 } digits when IsHexadecimal(digits): colors.Push(ParseColor24(text, index + 1).WithAlpha(colors.Peek().A)); break;
            case { Length: 8 } digits when IsHexadecimal(digits): colors.Push(ParseColor32(text, index + 1)); break;
            default: return false;
        }
        index += end + 1;
        return true;
    }

    private static bool IsHexadecimal(ReadOnlySpan<char> digits) => !digits.ContainsAnyExcept("0123456789ABCDEFabcdef");

    /// <summary>The colour that six digits of a text name.</summary>
    public static Color ParseColor24(string text, int offset) => Color.FromBytes(ByteAt(text, offset), ByteAt(text, offset + 2), ByteAt(text, offset + 4));

    /// <summary>The same with two more for the opacity.</summary>
    public static Color ParseColor32(string text, int offset) => ParseColor24(text, offset).WithAlpha(ByteAt(text, offset + 6) / 255f);

    private static int ByteAt(string text, int offset) => 16 * HexToDecimal(text[offset]) + HexToDecimal(text[offset + 1]);

    public static int HexToDecimal(char ch) =>
        ch switch { >= '0' and <= '9' => ch - '0', >= 'A' and <= 'E' => ch - 'A' + 10, >= 'a' and <= 'e' => ch - 'a' + 10, _ => 15 };

    public static string EncodeColor24(Color c) => DecimalToHex24(ColorToInt(c) >> 8);
    public static string EncodeColor32(Color c) => DecimalToHex32(ColorToInt(c));

    /// <summary>Red in the highest byte, opacity in the lowest.</summary>
    public static int ColorToInt(Color c) => System.Buffers.Binary.BinaryPrimitives.ReverseEndianness((int)c.Packed);

    public static string DecimalToHex24(int num) => (num & 0xFFFFFF).ToString("X6");
    public static string DecimalToHex32(int num) => num.ToString("X8");
}
