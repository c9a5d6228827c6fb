/*
 * Searches the repository's own files for breaches of style and fails with the places where it
 * finds them. A test takes relative paths from Sources, reads the files under Root, and picks
 * offenders by regular expression, syntax tree, XML line number or file name. What it picks goes
 * to NoneOf, which passes on an empty sequence. The tunables are the one case that compares two
 * sets, the keys of a table and the names in the code, in both directions. The tests change no
 * shared state, so their order doesn't matter.
 */
namespace Tests;

using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

/// <summary>The rules of the house that the compiler doesn't know.</summary>
public partial class StyleTests
{
    private const int LongestLine = 160;

    /// <summary>
    /// Five levels up from the folder of the running tests: from tests/Engine.Tests/bin/Debug/net
    /// the steps lead over Debug, bin, Engine.Tests and tests to the top. An output folder of
    /// another depth would make the paths below miss.
    /// </summary>
    private static readonly string Root = Path.GetFullPath("../../../../..", AppContext.BaseDirectory);

    /// <summary>
    /// A line of 160 characters passes and one of 161 is named. Index counts from zero, hence the
    /// one added for the editor's line number.
    /// </summary>
    [Fact]
    public void Lines_of_code_fit_a_wide_editor() => NoneOf(
        from file in Sources("src")
        from line in File.ReadLines(Path.Combine(Root, file)).Index()
        where line.Item.Length > LongestLine
        select $"{file}:{line.Index + 1}");

    /// <summary>
    /// One assignment a line. A tuple on the left swaps, takes a result apart, or declares; an assignment is a statement, the body of a lambda or property,
    /// an initialiser, or part of a chain that gives one value to several. Only <c>??=</c> may stand anywhere.
    /// </summary>
    [Fact]
    public void Each_line_assigns_one_thing() => NoneOf(
        from file in Sources("src").Concat(Sources("tests")).AsParallel()
        let tree = CSharpSyntaxTree.ParseText(File.ReadAllText(Path.Combine(Root, file)), new CSharpParseOptions(LanguageVersion.CSharp14))
        from assignment in tree.GetRoot().DescendantNodes().OfType<AssignmentExpressionSyntax>()
        where SetsUnrelatedThings(assignment) || IsHidden(assignment)
        select $"{file}:{tree.GetLineSpan(assignment.Span).StartLinePosition.Line + 1}");

    /// <summary>
    /// The "if" part is measured with its indentation, the leaving statement without, and one space
    /// joins them: 100 + 1 + 59 makes 160, which fits, so a guard split over two lines like that is
    /// reported.
    /// </summary>
    [Fact]
    public void A_guard_and_its_return_share_a_line_where_they_fit() => NoneOf(
        from file in Sources("src").Concat(Sources("tests")).AsParallel()
        from guard in Guard().Matches(File.ReadAllText(Path.Combine(Root, file)))
        where guard.Groups["if"].Length + 1 + guard.Groups["leave"].Length <= LongestLine
        select $"{file}: {guard.Groups["if"].Value.Trim()}");

    [Fact]
    public void Loops_that_count_name_the_type_they_count_in() => NoneOf(
        from file in Sources("src").Concat(Sources("tests"))
        from line in File.ReadLines(Path.Combine(Root, file)).Index()
        where Counting().IsMatch(line.Item)
        select $"{file}:{line.Index + 1}");

    /// <summary>
    /// Compares the two sides as sorted text: (a, b) = (b, a) gives a, b on both and passes as a
    /// swap, while (a, b) = (1, 2) is reported. One declaration on the left is enough to let the
    /// line pass, and so is a right side that is no tuple, such as a call.
    /// </summary>
    private static bool SetsUnrelatedThings(AssignmentExpressionSyntax assignment) =>
        assignment is { Left: TupleExpressionSyntax left, Right: TupleExpressionSyntax right }
        && left.Arguments.All(target => target.Expression is not DeclarationExpressionSyntax)
        && !left.Arguments.Select(target => $"{target}").Order().SequenceEqual(right.Arguments.Select(value => $"{value}").Order());

    private static bool IsHidden(AssignmentExpressionSyntax assignment)
    {
        if (assignment.IsKind(SyntaxKind.CoalesceAssignmentExpression)) return false;
        // Climbs out of a?.b = c and out of chains to the outermost node, whose parent then
        // decides. In a = b = 0 the inner assignment climbs to the outer one and is judged as the
        // statement that one stands in.
        SyntaxNode whole = assignment;
        while (whole.Parent is ConditionalAccessExpressionSyntax || IsPlain(whole) && IsPlain(whole.Parent)) whole = whole.Parent!;
        // After return or as the value of a declaration a plain assignment may stand, a compound
        // one may not: "return last = x" passes, "return n += 1" is reported.
        return whole.Parent is not (ExpressionStatementSyntax or ForStatementSyntax or LambdaExpressionSyntax or ArrowExpressionClauseSyntax
            or InitializerExpressionSyntax) && !(IsPlain(whole) && whole.Parent is ReturnStatementSyntax or EqualsValueClauseSyntax);

        // Takes null, for which IsKind is false, so the climb ends at the root of the tree.
        static bool IsPlain(SyntaxNode? node) => node.IsKind(SyntaxKind.SimpleAssignmentExpression);
    }

    [Fact]
    public void Files_are_named_after_their_subject() => NoneOf(Sources("src").Concat(Sources("tests")).Where(file => GrabBag().IsMatch(file)));

    /// <summary>
    /// Counts elements by the line their start tag is on. Without SetLineInfo the reader's line
    /// numbers are not kept, and the elements of a file would all fall together on one line.
    /// </summary>
    [Fact]
    public void Templates_of_screens_have_one_element_a_line() => NoneOf(
        from file in Sources("content/templates/UI", "*.xml").Concat(Sources("content/templates/kit", "*.xml"))
        from line in XDocument.Load(Path.Combine(Root, file), LoadOptions.SetLineInfo).Descendants().CountBy(element => ((IXmlLineInfo)element).LineNumber)
        where line.Value > 1
        select $"{file}:{line.Key}");

    /// <summary>A search for a tunable finds who reads it. Of numbered ones the code names what stands before the number.</summary>
    [Fact]
    public void Tunables_are_read_by_their_whole_names()
    {
        var code = string.Concat(Sources("src").Select(file => File.ReadAllText(Path.Combine(Root, file))));
        // Numbered keys shrink to one: Rate1 and Rate2 both become Rate, and Except drops the
        // repeats along with the header.
        var keys = Key().Matches(File.ReadAllText(Path.Combine(Root, "content/tables/Misc.csv"))).Select(NameOf).Except(["Key"]).ToList();
        // The two directions differ in strictness. A key counts as read if it stands in quotes
        // anywhere in src, but a missing key is reported only for names handed to a call that
        // Reading knows.
        var unread = keys.Except(Name().Matches(code).Select(NameOf)).Select(key => $"Nobody reads {key}");
        NoneOf(unread.Concat(Reading().Matches(code).Select(NameOf).Except(keys).Select(key => $"Misc.csv has no {key}")));

        static string NameOf(Match match) => match.Groups[1].Value;
    }

    /// <summary>Names each place whole; the usual assertion cuts them short.</summary>
    private static void NoneOf(IEnumerable<string> places)
    {
        // Sorted because the parallel queries yield their places in no fixed order.
        if (string.Join('\n', places.Order()) is { Length: > 0 } found) Assert.Fail(found);
    }

    /// <summary>
    /// Slashes are made the same on every system, since the filters here and GrabBag look for
    /// forward ones. Build output under obj and bin is left out.
    /// </summary>
    private static IEnumerable<string> Sources(string folder, string pattern = "*.cs") =>
        Directory.EnumerateFiles(Path.Combine(Root, folder), pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))
            .Where(file => !file.Contains("/obj/") && !file.Contains("/bin/"));

    /// <summary>
    /// The name is matched lazily, so digits at its end stay out of the group: "Rate12,5" gives
    /// Rate.
    /// </summary>
    [GeneratedRegex(@"(?m)^([\w.]+?)\d*[,:]")]
    private static partial Regex Key();

    /// <summary>
    /// An opening brace ends a name as a quote does, so $"Rate{level}" and "Rate3" both give Rate.
    /// </summary>
    [GeneratedRegex(@"""([\w.]+?)\d*[""{]")]
    private static partial Regex Name();

    [GeneratedRegex(@"(?:GetMiscValue(?:<\w+>)?|Tunable|Misc\.\w+)\(\$?""([\w.]+?)\d*[""{]")]
    private static partial Regex Reading();

    /// <summary>
    /// Matches an if and a leaving statement on the very next line. The look ahead passes over a
    /// guard that an else follows, as that can't be joined.
    /// </summary>
    [GeneratedRegex(@"^(?<if> *if \(.*\))\r?\n +(?<leave>(return|continue|break)\b.*;)\r?$(?!\s*else\b)", RegexOptions.Multiline)]
    private static partial Regex Guard();

    /// <summary>
    /// Catches a var that starts from a digit, or one that the same line counts up or down by name:
    /// "for (var i = n; i &gt; 0; i--)" is caught, "for (var node = first; node != null; node =
    /// node.Next)" is not.
    /// </summary>
    [GeneratedRegex(@"\bfor \(var (?:\w+ = -?\d|(\w+) = .*(?:\b\1(?:\+\+|--| [-+]= )|(?:\+\+|--)\1\b))")]
    private static partial Regex Counting();

    /// <summary>
    /// Matches the path, not just the name: a file MiscTools.cs is caught, while Tools.cs in a
    /// folder called Misc is not.
    /// </summary>
    [GeneratedRegex(@"Helpers\.cs$|/Small(Components|Elements)|/Misc\w*\.cs$|/Screens/")]
    private static partial Regex GrabBag();
}
