/*
 * Fails when a concrete component class of the game's assembly is neither made anywhere nor
 * excused. It gathers the names that templates, C# sources, tables and scripts mention, counts the
 * base classes of those as met too, and compares the rest with unused-components.txt. The
 * comparison runs both ways, so an excuse for a class that has since found a place fails as well.
 * It reads the source tree from disk, so it needs the repository around the built tests.
 */
namespace Tests.Ui;

using System.Text.RegularExpressions;
using Engine;
using GameClient;
using GameUI;

/// <summary>What no template, table, script or code ever makes isn't met by any player.</summary>
public sealed partial class UnusedComponentTests
{
    /// <summary>
    /// Five levels above the folder of the built tests, so moving the output folder or this project
    /// breaks each path below.
    /// </summary>
    private static readonly string Root = Path.GetFullPath("../../../../../", AppContext.BaseDirectory);

    /// <summary>Classes that are left so on purpose, and folders whose classes all are.</summary>
    private static List<string> Explained() =>
    [
        .. File.ReadLines(Path.Combine(Root, "tests/Game.Tests/Ui/unused-components.txt"))
            .Where(line => line.StartsWith(' ')).SelectMany(line => line.Trim().Split(' ')),
    ];

    /// <summary>
    /// Takes the tag name with a leading "with." dropped; a closing tag doesn't match, since "/" is
    /// outside the character class.
    /// </summary>
    [GeneratedRegex(@"<(?:with\.)?([\w.]+)")]
    private static partial Regex Element();

    /// <summary>
    /// Finds generic calls that name a class, so Add&lt;GameUI.Foo&gt; gives "GameUI.Foo"; a class
    /// made through a variable type isn't seen.
    /// </summary>
    [GeneratedRegex(@"\b(?:Add|GetOrAdd|OrNew|Set\w+Plugin)<([\w.]+)>")]
    private static partial Regex Made();

    [GeneratedRegex(@"\bclass (\w+)")]
    private static partial Regex Declared();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    /// <summary>
    /// Generated sources and the gallery are left out, so a component shown only in the gallery
    /// still counts as unused.
    /// </summary>
    private static IEnumerable<string> Texts(string folder, string pattern) =>
        Directory.EnumerateFiles(Path.Combine(Root, folder), pattern, SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/") && !file.Contains("/UI/Gallery/"));

    [Fact]
    public void Every_component_has_a_place_or_a_reason()
    {
        var sources = Texts("src/Game", "*.cs").ToDictionary(file => Path.GetRelativePath(Path.Combine(Root, "src/Game"), file), File.ReadAllText);
        // A partial class is declared in several files; the first one found stands for it when
        // folder entries are compared.
        var fileOf = sources.SelectMany(source => Declared().Matches(source.Value).Select(match => (Name: match.Groups[1].Value, File: source.Key)))
            .GroupBy(declared => declared.Name).ToDictionary(group => group.Key, group => group.First().File);
        // Comments are cut out of templates first, so an element that is commented out makes
        // nothing. In tables and scripts any word equal to a class name counts.
        HashSet<string> made =
        [
            .. Texts("content/templates", "*.xml").SelectMany(file => Element().Matches(Regex.Replace(File.ReadAllText(file), "<!--.*?-->", "", RegexOptions.Singleline))).Select(Last),
            .. sources.Values.SelectMany(source => Made().Matches(source)).Select(Last),
            .. Texts("content/tables", "*.csv").Concat(Texts("content/scripts", "*.lua"))
                .SelectMany(file => Word().Matches(File.ReadAllText(file))).Select(word => word.Value),
        ];
        var components = typeof(UI).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsSubclassOf(typeof(ClientModule))
            && !type.IsAbstract && !type.IsGenericType).ToList();
        // Whatever others are derived from is met in them.
        var met = components.Where(type => made.Contains(type.Name)).SelectMany(Line).ToHashSet();
        var unused = components.Where(type => !met.Contains(type)).Select(type => type.Name).ToList();
        var explained = Explained();

        // An entry ending in "/" excuses the classes whose file path, relative to src/Game, starts
        // with it; another entry must equal the class name.
        var unexplained = unused.Where(name => !explained.Exists(each => each == name || each[^1] == '/' && fileOf[name].StartsWith(each)));
        Assert.True(!unexplained.Any(), "No player ever meets " + string.Join(", ", unexplained));
        // Folder entries are exempt from this check, as they name no single class.
        var settled = explained.Where(each => each[^1] != '/' && !unused.Contains(each));
        Assert.True(!settled.Any(), "These have a place by now, so they need no reason: " + string.Join(", ", settled));

        static string Last(Match match) => match.Groups[1].Value.Split('.')[^1];

        static IEnumerable<Type> Line(Type type)
        {
            for (var next = type; next is not null; next = next.BaseType) yield return next;
        }
    }
}
