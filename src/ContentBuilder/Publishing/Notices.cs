namespace ContentBuilder.Publishing;

using System.Xml.Linq;
using ContentBuilder.Tables;

/// <summary>
/// The licences of all that others made in a published folder. A package brings its own or names a usual one; what it leaves out, above all
/// that of the native libraries in it, stands in content/licences.
/// </summary>
public sealed class Notices(SourceTree content)
{
    private const string Works = "licences/works.csv";

    private readonly ILookup<string?, string?[]> works =
        Csv.Read(File.ReadAllText(content.Full(Works)), Works).Skip(1).ToLookup(row => row.Cells[0], row => row.Cells);

    private sealed record Notice(string Work, string Licence);

    /// <param name="files">What is published, as it lay before. Whatever came in no package is the game's own.</param>
    /// <param name="others">Works of others that came in no package.</param>
    public string Of(IEnumerable<string> files, params string[] others)
    {
        var packages = files.GroupBy(PackageOf).Where(package => package.Key is not null).OrderBy(package => package.Key, StringComparer.Ordinal);
        var notices = others.SelectMany(name => Listed(name, "")).Concat(packages.SelectMany(package => OfPackage(package.Key!, package)));
        var texts = notices.GroupBy(notice => notice.Licence, notice => notice.Work)
            .Select(same => $"{string.Join('\n', same.Distinct())}\n\n{same.Key}\n");
        return $"This game holds works of others, listed here with their licences.\n\n{string.Join($"\n{new string('=', 100)}\n\n", texts)}";
    }

    private static string? PackageOf(string file)
    {
        for (var folder = Path.GetDirectoryName(file); folder is not null; folder = Path.GetDirectoryName(folder))
            if (Directory.EnumerateFiles(folder, "*.nuspec").FirstOrDefault() is { } package) return package;
        return null;
    }

    private List<Notice> OfPackage(string package, IEnumerable<string> files)
    {
        var facts = XDocument.Load(package).Descendants().ToLookup(element => element.Name.LocalName);
        string? Fact(string name) => facts[name].FirstOrDefault()?.Value;
        var name = $"{Fact("id")} {Fact("version")}";
        var own = Directory.GetFiles(Path.GetDirectoryName(package)!).Where(IsLicence).Order(StringComparer.Ordinal).ToList();
        var notices = own.ConvertAll(file => new Notice(name, File.ReadAllText(file).ReplaceLineEndings("\n").Trim()));
        if (notices.Count == 0 && facts["license"].FirstOrDefault() is { } licence)
            notices.Add(new(name, Text(licence.Value, Fact("copyright") ?? $"By {Fact("authors")}", name)));
        if (notices.Count == 0) notices.AddRange(Listed(Fact("id")!, name));
        // Where a package tells of third parties, its libraries are among them.
        if (!own.Exists(file => IsNotice(Path.GetFileName(file))))
            notices.AddRange(files.Where(IsLibrary).SelectMany(file => Listed(LibraryName(file), name)));
        return notices;
    }

    private static bool IsLicence(string file) =>
        Path.GetFileName(file) is var name && (IsNotice(name) || name.StartsWith("LICEN", StringComparison.OrdinalIgnoreCase));

    private static bool IsNotice(string name) => name.Contains("NOTICE", StringComparison.OrdinalIgnoreCase);

    private static bool IsLibrary(string file) => Path.GetFileName(Path.GetDirectoryName(file)) == "native";

    /// <summary>The same on every system.</summary>
    private static string LibraryName(string file) =>
        Path.GetFileNameWithoutExtension(file) is var name && name.StartsWith("lib", StringComparison.Ordinal) ? name[3..] : name;

    private IEnumerable<Notice> Listed(string name, string package)
    {
        if (!works.Contains(name)) throw new ContentException("content/" + Works, 1, $"expected {name}, whose licence the package {package} leaves out");
        return works[name].Select(cells => new Notice(cells[1]!, Text(cells[2]!, cells[3]!, name)));
    }

    private string Text(string licence, string copyright, string work)
    {
        var file = content.Full($"licences/{licence}.txt");
        if (!File.Exists(file)) throw new ContentException($"content/licences/{licence}.txt", 1, $"expected the licence of {work}");
        return File.ReadAllText(file).Replace("<copyright>", copyright).Trim();
    }
}
