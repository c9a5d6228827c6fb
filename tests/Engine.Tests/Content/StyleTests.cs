namespace Tests;

using System.Text.RegularExpressions;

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

    private static IEnumerable<string> Sources(string folder) =>
        Directory.EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))
            .Where(file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    [GeneratedRegex(@"Helpers\.cs$|/Small(Components|Elements)|/Misc\w*\.cs$|/Screens/")]
    private static partial Regex GrabBag();
}
