namespace Desktop;

/// <summary>Where the built content lies: beside the program when shipped, in the build folder of the source tree otherwise.</summary>
internal static class ShippedContent
{
    private const string Built = "build/content";

    public static string Folder => found ??= Find();
    private static string? found;

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            foreach (var name in new[] { "content", Built })
            {
                var path = Path.Combine(folder.FullName, name);
                if (Directory.Exists(Path.Combine(path, "Resources"))) return path;
            }
        throw Incomplete("content");
    }

    /// <summary>A folder that is handed on brings a list of its files: whoever copied it may have been interrupted.</summary>
    public static void CheckCopy()
    {
        const string List = "content/files.txt";
        if (Folder.EndsWith(Built, StringComparison.Ordinal)) return;
        var folder = Path.GetDirectoryName(Folder)!;
        if (!File.Exists(Path.Combine(folder, List))) throw Incomplete(List);
        foreach (var line in File.ReadLines(Path.Combine(folder, List)))
            if (line.Split(' ', 2) is [var size, var name]
                && (new FileInfo(Path.Combine(folder, name)) is not { Exists: true } file || file.Length < long.Parse(size)))
                throw Incomplete(name);
    }

    private static FileNotFoundException Incomplete(string name) => new($"游戏文件不完整，缺少：\n{name}\n请重新复制整个游戏文件夹。");
}
