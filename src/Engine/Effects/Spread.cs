/*
 * Holds a range from which At picks by a share, and which Parse reads from text.
 */
namespace Engine;

/// <summary>A number, or two between which chance decides: "3" or "2 5".</summary>
public readonly record struct Spread(float Min, float Max) : IParsable<Spread>
{
    /// <summary>
    /// Min equals Max, so At gives the same value for each share.
    /// </summary>
    public static implicit operator Spread(float value) => new(value, value);

    public static Spread operator *(Spread s, float factor) => new(s.Min * factor, s.Max * factor);

    /// <param name="share">0 to 1</param>
    public float At(float share) => Min + (Max - Min) * share;

    /// <summary>
    /// One number fills both ends; none or more than two throw.
    /// </summary>
    public static Spread Parse(string text, IFormatProvider? provider = null) => TemplateValues.Numbers(text) switch
    {
        [var only] => new(only, only),
        [var min, var max] => new(min, max),
        _ => throw new FormatException("write one number, or the least and the most"),
    };

    public static bool TryParse(string? text, IFormatProvider? provider, out Spread result)
    {
        // Only a FormatException becomes false; others reach the caller.
        try { result = Parse(text ?? "", provider); return true; }
        catch (FormatException) { result = default; return false; }
    }
}
