namespace Tests.Ui;

using System.Text;
using System.Text.RegularExpressions;
using Engine;
using GameClient;
using GameUI;

/// <summary>Checks what the game ships against the code that will load it. Every line of a failure names a file.</summary>
[Collection("client")]
public sealed partial class ContentTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_template_fits_its_classes(bool isTv)
    {
        Templates.TvMode = isTv;
        var files = new AssetFolder(Path.GetFullPath("../../../../../build/content/Resources", AppContext.BaseDirectory));
        var templates = files.Files.Where(f => f.EndsWith(".xml", StringComparison.Ordinal)).Order().ToList();
        // What others start from may name elements that only they have, and is checked with them.
        var bases = templates.SelectMany(f => Like().Matches(Encoding.UTF8.GetString(files.Read(f)!))).Select(m => m.Groups[1].Value + ".xml").ToHashSet();
        var problems = Templates.Check(() =>
        {
            // Past the cache: what another test has loaded already must be read again.
            foreach (var file in templates.Except(bases)) Resources.LoadFrom(files, file[..^4], typeof(SceneObject));
        });
        None(problems);
    }

    [GeneratedRegex("like=\"([^\"]+)\"")]
    private static partial Regex Like();

    private static void None(IEnumerable<string> problems) => Assert.True(!problems.Any(), "\n" + string.Join('\n', problems.Distinct()));

    [Fact]
    public void Every_screen_has_its_parts()
    {
        var problems = new List<string>();
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(t => t.Assembly == typeof(UI).Assembly))
        {
            if (BaseUIInfo.Of(screen) is not { } info)
            {
                problems.Add($"{screen.Name} has no descriptor in a public static field ThisInfo");
                continue;
            }
            // A step back would open the other one.
            if (!ReferenceEquals(BaseUIInfo.Get(info.Type), info)) problems.Add($"{screen.Name} shares {info.Type} with another screen");
            var parts = info.ItemNames.Select(name => (Name: name, Part: Resources.Load<SceneObject>(name)?.Get<BaseItem>())).ToList();
            problems.AddRange(parts.Where(p => p.Part is null).Select(p => $"{screen.Name}: {p.Name}.xml is missing or no BaseItem"));
            if (!parts.Exists(p => screen.IsInstanceOfType(p.Part)) && parts.TrueForAll(p => p.Part is not null))
                problems.Add($"{screen.Name}: none of {string.Join(", ", info.ItemNames)} carries it");
        }
        None(problems);
    }

    /// <summary>What the table lacks would count as open for everybody.</summary>
    [Fact]
    public void Every_function_that_the_code_names_has_its_row()
    {
        game.Login();
        None(from file in Directory.EnumerateFiles(Path.Combine(root, "src/Game"), "*.cs", SearchOption.AllDirectories)
             from Match name in NamedFunction().Matches(File.ReadAllText(file))
             where Client.FuncMgr.GetFunc(name.Groups[1].Value) is null
             select $"{Path.GetFileName(file)}: SystemFunc.csv has no function {name.Groups[1]}");
    }

    [GeneratedRegex("""FuncMgr\.GetFunc\("([^"]+)"\)""")]
    private static partial Regex NamedFunction();
}
