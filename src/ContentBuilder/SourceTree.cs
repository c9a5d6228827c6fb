namespace ContentBuilder;

/// <summary>The source folder, read once; most runs only compare it with the last one.</summary>
public sealed class SourceTree
{
    private readonly string root;
    private readonly List<(FileInfo File, string Path)> files = [];

    public SourceTree(string root)
    {
        this.root = root;
        var folder = new DirectoryInfo(root);
        if (!folder.Exists)
            throw new ContentException(root, 0, "expected a folder with content sources");
        foreach (var file in folder.EnumerateFiles("*", SearchOption.AllDirectories))
            if (!file.Name.StartsWith('.'))
                files.Add((file, Path.GetRelativePath(root, file.FullName).Replace('\\', '/')));
        files.Sort((a, b) => string.CompareOrdinal(a.Path, b.Path));
    }

    /// <summary>The files of one folder, each with its path inside it, without extension.</summary>
    public IEnumerable<(FileInfo File, string Path)> Below(string folder, string extension = "")
    {
        foreach (var (file, path) in files)
            if (path.StartsWith(folder + "/", StringComparison.Ordinal) && path.EndsWith(extension, StringComparison.Ordinal))
                yield return (file, path[(folder.Length + 1)..^file.Extension.Length]);
    }

    public string Full(string path) => Path.Combine(root, path);

    /// <summary>A file's name for messages: as short as an editor still opens it.</summary>
    public string Show(FileInfo file) => Path.GetRelativePath(Path.GetDirectoryName(root)!, file.FullName).Replace('\\', '/');
}
