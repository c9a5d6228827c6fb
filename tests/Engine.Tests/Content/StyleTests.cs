namespace Tests;

using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

/// <summary>The rules of the house that the compiler doesn't know.</summary>
public partial class StyleTests
{
    private const int LongestLine = 160;

    private static readonly string Root = Path.GetFullPath("../../../../..", AppContext.BaseDirectory);

    [Fact]
    public void Lines_of_code_fit_a_wide_editor() => Assert.Empty(
        from file in Sources("src")
        from line in File.ReadLines(Path.Combine(Root, file)).Index()
        where line.Item.Length > LongestLine
        select $"{file}:{line.Index + 1}");

    [Fact]
    public void Files_are_named_after_their_subject() => Assert.Empty(Sources("src").Concat(Sources("tests")).Where(file => GrabBag().IsMatch(file)).ToList());

    [Fact]
    public void Templates_of_screens_have_one_element_a_line() => Assert.Empty(
        from file in Sources("content/templates/UI", "*.xml").Concat(Sources("content/templates/kit", "*.xml"))
        from line in XDocument.Load(Path.Combine(Root, file), LoadOptions.SetLineInfo).Descendants().CountBy(element => ((IXmlLineInfo)element).LineNumber)
        where line.Value > 1
        select $"{file}:{line.Key}");

    private static IEnumerable<string> Sources(string folder, string pattern = "*.cs") =>
        Directory.EnumerateFiles(Path.Combine(Root, folder), pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))
            .Where(file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    [GeneratedRegex(@"Helpers\.cs$|/Small(Components|Elements)|/Misc\w*\.cs$|/Screens/")]
    private static partial Regex GrabBag();
}
