namespace ContentBuilder.Publishing;

using Engine;

/// <summary>What a published program needs beside it: the font, which few systems have, the notices, and a list of all files.</summary>
public static class PublishedFolder
{
    /// <summary>The game's two cuts of its font, each by the names it has had.</summary>
    private static readonly string[][] Fonts = [["LXGWWenKai-Regular"], ["LXGWWenKai-Bold", "LXGWWenKai-Medium"]];

    public static void Complete(SourceTree content, string program, IEnumerable<string> origins)
    {
        var folder = Path.GetDirectoryName(program)!;
        var installed = FontFiles.Installed();
        foreach (var names in Fonts)
        {
            var name = Array.Find(names, installed.ContainsKey) ?? throw new ContentException(names[0], 0,
                "expected this font on the machine; install \"LXGW WenKai\", regular and bold (package fonts-lxgw-wenkai), and publish again");
            Storage.Write(Path.Combine(folder, "fonts", Path.GetFileName(installed[name])), File.ReadAllBytes(installed[name]));
        }
        Storage.Write(Path.Combine(folder, "notices.txt"), new Notices(content).Of(origins, "LXGWWenKai"));
        WriteList(folder, program);
    }

    /// <summary>By it the game sees whether it was copied whole. The program itself isn't in it, so that it may be renamed.</summary>
    private static void WriteList(string folder, string program)
    {
        var list = Path.Combine(folder, "content/files.txt");
        var files = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => file.FullName != list && !file.FullName.StartsWith(program, StringComparison.Ordinal))
            .Select(file => $"{file.Length} {Path.GetRelativePath(folder, file.FullName).Replace('\\', '/')}\n");
        Storage.Write(list, string.Concat(files.Order(StringComparer.Ordinal)));
    }
}
