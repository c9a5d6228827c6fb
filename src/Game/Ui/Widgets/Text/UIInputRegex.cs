using System.Text.RegularExpressions;

/// <summary>Cleans what players type.</summary>
public static partial class UIInputRegex
{
    /// <summary>The text without line breaks and white space.</summary>
    public static string IgnoreSpecialCharacters(string text) => Blank().Replace(text, "");

    [GeneratedRegex(@"[\r\n\s]")]
    private static partial Regex Blank();
}
