namespace Tests;

/// <summary>The content as it is written, found from where the tests run.</summary>
internal static class ContentFolder
{
    internal static string Of(string part)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "content", part) is var path && Directory.Exists(path)) return path;
        throw new DirectoryNotFoundException("content/" + part);
    }
}
