namespace Desktop;

/// <summary>Where the built content lies: beside the program when shipped, in the build folder of the source tree otherwise.</summary>
internal static class ShippedContent
{
    public static string Folder => found ??= Find();
    private static string? found;

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            foreach (var name in new[] { "content", "build/content" })
            {
                var path = Path.Combine(folder.FullName, name);
                if (Directory.Exists(Path.Combine(path, "Resources"))) return path;
            }
        throw new DirectoryNotFoundException("The game's content is missing: build the program anew");
    }
}
