/*
 * Proves the code blocks in the Markdown guides by using them. For each guide the C# samples are
 * compiled first, then the classes they show are registered as components, and only then are the
 * XML samples loaded, since they may name those classes. XML elements are loaded as templates,
 * except figures, which are built into a temporary copy of the shipped art; Lua is only parsed.
 * Problems are gathered as text with guide and line and reported together at the end by None.
 */
namespace Tests.Ui;

using System.Reflection;
using System.Reflection.PortableExecutable;
using System.Xml;
using System.Xml.Linq;
using Engine;
using Microsoft.CodeAnalysis;

public sealed partial class ContentTests
{
    /// <summary>
    /// Five levels up from the test binaries: from tests/Game.Tests/bin/Debug/net inside a checkout
    /// this gives the checkout itself.
    /// </summary>
    private static readonly string root = Path.GetFullPath("../../../../..", AppContext.BaseDirectory);

    /// <summary>What the shorter samples of a guide take for granted.</summary>
    private static readonly Dictionary<string, string> given = new()
    {
        ["src/Game/Battle/Characters/README.md"] = "HeroInfo info; int slot; Vector3 place; Quaternion facing; CharacterCom enemy;",
        ["src/Game/Ui/README.md"] = """
            int cost, amount; List<RewardItemInfo> rewards, lines; Text labTime, labCost; Image image; ItemData item; SystemFunc func;
            LoopListContent lopRewards; CommonItemIcon itemIcon; CommonPlayerIcon playerIcon; void Refresh() { } void OnGold() { }
            """,
    };

    /// <summary>Code compiles as it stands, and templates fit the game's classes and those that their own guide shows.</summary>
    [Fact]
    public void Samples_of_the_guides_hold()
    {
        List<string> problems = [];
        var references = References();
        foreach (var guide in Guides())
        {
            var samples = new Samples(root, guide);
            var shown = samples.Compile(given.GetValueOrDefault(guide, ""), references, problems);
            // Registers the guide's classes only if none of their names is known yet, so a sample
            // that repeats a game class can't take its place. A null assembly registers nothing.
            if (shown?.GetTypes().All(type => ComponentTypes.Find(type.Name) is null) is true) ComponentTypes.Register(shown);
            foreach (var sample in samples.All)
                if (sample.Language == "xml") problems.AddRange(Load(guide, sample, shown));
                else if (sample.Language == "lua" && !IsLua(sample.Text)) problems.Add($"{guide}:{sample.Line}: this is no Lua");
        }
        None(problems);
    }

    /// <summary>
    /// The top folder is searched without its subfolders, the others in full depth. Slashes are
    /// made uniform because the keys of given are compared with these paths.
    /// </summary>
    private static IEnumerable<string> Guides() =>
        from folder in new[] { ".", "content", "docs", "src", "tests" }
        from file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.md", folder == "." ? SearchOption.TopDirectoryOnly : SearchOption.AllDirectories)
        select Path.GetRelativePath(root, file).Replace('\\', '/');

    /// <summary>Each element of the sample by itself, as a template or a figure.</summary>
    private static List<string> Load(string guide, Sample sample, Assembly? shown)
    {
        try
        {
            // The wrapper lets a sample have several top elements. It adds no line break, so line
            // numbers inside it still count from the sample's first line.
            var elements = XElement.Parse($"<samples>{sample.Text}</samples>", LoadOptions.SetLineInfo).Elements().ToList();
            var problems = Templates.Check(() => elements.FindAll(element => element.Name != "figure").ForEach(element =>
            {
                var text = new string('\n', sample.Line + ((IXmlLineInfo)element).LineNumber - 2) + element;
                Resources.LoadFrom(new ExtraFiles((guide + ".xml", text)), guide, typeof(SceneObject));
            }));
            elements.FindAll(element => element.Name == "figure").ForEach(Build);
            // Of the game's own screens a guide shows only a part.
            return problems.ConvertAll(problem => problem.Replace(guide + ".xml", guide)).FindAll(problem => !problem.EndsWith("is not filled", StringComparison.Ordinal)
                || shown?.GetTypes().Any(type => problem.Contains($" {type.Name}.")) is true);
        }
        catch (Exception e) when (e is XmlException or ArtException)
        {
            // Broken XML or a bad figure ends the check of this sample, and this one message
            // replaces what was found before.
            return [$"{guide}:{sample.Line}: {e.Message}"];
        }
    }

    /// <summary>Adds a figure to a copy of the shipped ones, under a name that nobody has who took the sample into the game.</summary>
    private static void Build(XElement figure)
    {
        const string name = "sample";
        figure.SetAttributeValue("name", name);
        var copy = Directory.CreateTempSubdirectory("figures-").FullName;
        try
        {
            var shipped = new AssetFolder(Path.Combine(GameHost.Content, "world"));
            foreach (var file in shipped.Files) Storage.Write(Path.Combine(copy, file), shipped.Read(file)!);
            // WriteAllText creates no folder, so the figures folder has to come with the copied
            // files, which are written first.
            File.WriteAllText(Path.Combine(copy, "figures/sample.xml"), $"<figures>{figure}</figures>");
            new WorldArt(copy).Figure(name);
        }
        finally
        {
            Directory.Delete(copy, recursive: true);
        }
    }

    /// <summary>
    /// LoadString compiles the chunk without running it, so a sample may call functions that don't
    /// exist here.
    /// </summary>
    private static bool IsLua(string text)
    {
        using KeraLua.Lua lua = new();
        return lua.LoadString(text) == KeraLua.LuaStatus.OK;
    }

    private static List<MetadataReference> References()
    {
        var framework = Directory.GetFiles(Path.GetDirectoryName(typeof(object).Assembly.Location)!, "*.dll");
        // Framework files come first and DistinctBy keeps the first of a name, so the framework's
        // copy wins over one beside the tests. Native libraries are left out because they have no
        // metadata to refer to.
        return [.. framework.Concat(Directory.GetFiles(AppContext.BaseDirectory, "*.dll")).Where(IsManaged).DistinctBy(Path.GetFileName)
            .Select(file => (MetadataReference)MetadataReference.CreateFromFile(file))];
    }

    private static bool IsManaged(string file)
    {
        using PEReader reader = new(File.OpenRead(file));
        return reader.HasMetadata;
    }
}
