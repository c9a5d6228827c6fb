namespace GameClient;

/// <summary>Writes numbers of 0 or more with digits of 1 to 6 bits: hexadecimal with 4, base 64 with 6.</summary>
public static class NumberConverter
{
    private const string digits = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ+/";

    public static string CompressNumber(long number, int shift)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(number);
        ArgumentOutOfRangeException.ThrowIfLessThan(shift, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(shift, 6);
        Span<char> text = stackalloc char[64];
        var start = text.Length;
        do
        {
            text[--start] = digits[(int)(number & ((1 << shift) - 1))];
            number >>= shift;
        }
        while (number != 0);
        return text[start..].ToString();
    }

    public static long UnCompressNumber(string decompStr, int shift)
    {
        long number = 0;
        foreach (var c in decompStr) number = unchecked((number << shift) + getCharIndexNum(c));
        return number;
    }

    /// <summary>The value of a digit; 0 for any other character.</summary>
    public static int getCharIndexNum(char ch) => Math.Max(0, digits.IndexOf(ch));
}
