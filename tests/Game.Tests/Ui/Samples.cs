namespace Tests.Ui;

using System.Reflection;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

/// <summary>A piece of a guide between two fences, without its indentation.</summary>
/// <param name="Line">Of the guide, counted from 1.</param>
internal sealed record Sample(string Language, int Line, string Text);

/// <summary>
/// The code that a guide shows, compiled as if its reader had written it. A sample may be a whole file, types, members or statements. What it says of
/// <c>UIType</c> and <c>Client</c> beyond what they have is taken as added by the reader.
/// </summary>
internal sealed partial class Samples(string root, string guide)
{
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq;
        global using System.Threading; global using System.Threading.Tasks; global using NorPlugin.UI; global using Xunit;
        """;

    private const string OfClient = """
        namespace GameUI; using System.Collections; using System.Numerics; using Engine; using Game; using GameClient; using NorPlugin.Data.Json;
        """;

    private const string OfServer = "namespace LocalServer.Modules; using System.Text.Json.Nodes; using LocalServer.Game;";
    private const string OfTests = "namespace Tests; using Engine; using GameClient; using GameUI;";

    /// <summary>What is never used or never filled: a sample is short. And what there is already, since somebody did as the guide says.</summary>
    private static readonly string[] ignored = ["CS0169", "CS0219", "CS0436", "CS0649", "CS1701", "CS1702", "CS8618"];

    private static readonly CSharpParseOptions parsing = new(LanguageVersion.CSharp14);

    public List<Sample> All { get; } = [.. Read(File.ReadAllText(Path.Combine(root, guide)))];

    /// <param name="given">Members that the shorter samples take for granted.</param>
    /// <param name="problems">Each with its place in the guide.</param>
    /// <returns>None when there was a problem, or nothing to compile.</returns>
    public Assembly? Compile(string given, IReadOnlyList<MetadataReference> references, List<string> problems)
    {
        var code = All.FindAll(sample => sample.Language == "csharp");
        if (code.Count == 0) return null;
        var trees = code.ConvertAll(sample => Parse(sample, given));
        var compilation = CSharpCompilation.Create("Samples", [.. trees, CSharpSyntaxTree.ParseText(Usings, parsing), Added(trees)], references,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));
        var found = compilation.GetDiagnostics().Where(problem => problem.Severity >= DiagnosticSeverity.Warning && !ignored.Contains(problem.Id)).ToList();
        problems.AddRange(from problem in found
                          let place = problem.Location.GetMappedLineSpan()
                          select $"{place.Path}:{place.StartLinePosition.Line + 1}: {problem.GetMessage()}");
        if (found.Count > 0) return null;
        using MemoryStream assembly = new();
        return compilation.Emit(assembly).Success ? Assembly.Load(assembly.ToArray()) : null;
    }

    private SyntaxTree Parse(Sample sample, string given)
    {
        var text = $"\n#line {sample.Line} \"{guide}\"\n{sample.Text}\n#line hidden\n";
        if (WholeFile().IsMatch(sample.Text)) return CSharpSyntaxTree.ParseText(text, parsing);
        var isOfServer = sample.Text.Contains("Player me");
        var start = isOfServer ? OfServer : sample.Text.Contains("new GameHost") ? OfTests : OfClient;
        var types = CSharpSyntaxTree.ParseText(start + text, parsing);
        if (!types.GetDiagnostics().Any() && types.GetRoot().ChildNodes().Single() is FileScopedNamespaceDeclarationSyntax space
            && space.Members.All(member => member is BaseTypeDeclarationSyntax))
            return types;
        start += $"class Sample{sample.Line} : {(isOfServer ? "Module" : "DialogUI")} {{ {(isOfServer ? "" : given)}\n";
        var members = CSharpSyntaxTree.ParseText($"{start}{text}}}", parsing);
        return members.GetDiagnostics().Any() || sample.Text.StartsWith("var ") ? CSharpSyntaxTree.ParseText($"{start} void Run() {{ {text}}} }}", parsing) : members;
    }

    /// <summary>The members of <c>UIType</c> and <c>Client</c> that the guide has its reader add.</summary>
    private static SyntaxTree Added(List<SyntaxTree> trees)
    {
        var text = string.Concat(trees);
        var screens = ScreenType().Matches(text).Select(match => match.Groups[1].Value).Except(Enum.GetNames<GameUI.UIType>())
            .Select(name => $"extension(GameUI.UIType) {{ public static GameUI.UIType {name} => GameUI.UIType.Dialog_Option; }}");
        var modules = Module().Matches(text).Select(match => match.Groups[1].Value)
            .Select(name => $"extension(GameClient.Client) {{ public static GameClient.Mod{name} {name} => null!; }}");
        return CSharpSyntaxTree.ParseText($"public static class Added {{ {string.Join('\n', screens.Concat(modules))} }}", parsing);
    }

    private static IEnumerable<Sample> Read(string text) =>
        from match in Fenced().Matches(text)
        let indent = match.Groups[1].Value
        let body = match.Groups[3]
        select new Sample(match.Groups[2].Value, text[..body.Index].Count(c => c == '\n') + 1, body.Value.Replace("\n" + indent, "\n")[indent.Length..]);

    [GeneratedRegex(@"(?ms)^( *)```(\w+)\n(.*?)^ *```")]
    private static partial Regex Fenced();

    [GeneratedRegex(@"(?m)^namespace ")]
    private static partial Regex WholeFile();

    [GeneratedRegex(@"UIType\.(\w+)")]
    private static partial Regex ScreenType();

    [GeneratedRegex(@"class Mod(\w+) : ClientModule")]
    private static partial Regex Module();
}
