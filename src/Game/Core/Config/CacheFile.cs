using Engine;

/// <summary>
/// Small text files below <see cref="RootDir"/>, which belongs to the current server and user once the player has
/// entered a server. Nothing raises; a name that leads out of the folder is refused.
/// </summary>
[ClosedToScripts]
public static class CacheFile
{
    private static string? rootDir;

    /// <summary>Always ends with "/".</summary>
    public static string RootDir
    {
        get => rootDir ?? Storage.DataFolder + "/";
        set => rootDir = value;
    }

    /// <summary>Names are made from what servers send (ids of activities, notices, players), so each one is checked.</summary>
    private static string PathOf(string name) => PathOf(RootDir, name);

    private static string PathOf(string root, string name) =>
        Storage.Inside(root, name) ?? throw new IOException($"\"{name}\" is no name of a cache file.");

    public static bool Read(string file, ref string? content) => Read(RootDir, file, out content);

    internal static bool Read(string root, string file, out string? content)
    {
        content = null;
        try
        {
            var path = PathOf(root, file);
            if (!File.Exists(path)) return false;
            content = File.ReadAllText(path);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    public static bool Save(string file, string content) => Save(file, System.Text.Encoding.UTF8.GetBytes(content));

    public static bool Save(string file, byte[] bytes) => Save(RootDir, file, bytes);

    internal static bool Save(string root, string file, byte[] bytes)
    {
        try
        {
            Storage.Write(PathOf(root, file), bytes);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    public static bool IsFileExist(string file) => Storage.Inside(RootDir, file) is { } path && File.Exists(path);
    public static bool IsDirExist(string dir) => Storage.Inside(RootDir, dir) is { } path && Directory.Exists(path);

    public static bool DeleteFile(string file) => Try(() => File.Delete(PathOf(file)));
    public static bool DeleteDir(string dir) => Try(() => Directory.Delete(PathOf(dir), recursive: true));

    /// <summary>Empties the whole folder.</summary>
    public static void Clear() => Try(() =>
    {
        Directory.Delete(RootDir, recursive: true);
        Directory.CreateDirectory(RootDir);
    });

    internal static bool Try(Action operation)
    {
        try
        {
            operation();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
