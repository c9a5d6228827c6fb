namespace Engine;

/// <summary>Files of the player: everything written goes to a temporary name first and is renamed into place.</summary>
[ClosedToScripts]
public static class Storage
{
    static string? dataFolder;

    /// <summary>The user's own folder for preferences, caches and downloads.</summary>
    public static string DataFolder
    {
        get => dataFolder ??= Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "yunqi-shanhe");
        set => dataFolder = Path.GetFullPath(value);
    }

    /// <summary>The full path of a file below a folder, or null when the name leads out of it. Every name from outside passes here.</summary>
    public static string? Inside(string folder, string name)
    {
        if (name.Length == 0 || name.Contains('\0') || Path.IsPathRooted(name) || name.Contains(':')) return null;
        var root = Path.GetFullPath(folder);
        if (!root.EndsWith(Path.DirectorySeparatorChar)) root += Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return full.StartsWith(root, StringComparison.Ordinal) && full.Length > root.Length ? full : null;
    }

    static string TemporaryEnd => $".{Environment.ProcessId}.tmp";

    /// <summary>A file that is still being written, or was when a program ended.</summary>
    public static bool IsTemporary(string name) => name.EndsWith(".tmp", StringComparison.Ordinal);

    /// <summary>Removes what programs that were ended in the middle of writing have left in a folder.</summary>
    public static void Sweep(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.tmp"))
            if (!file.EndsWith(TemporaryEnd, StringComparison.Ordinal)) File.Delete(file);
    }

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = path + TemporaryEnd;
        try
        {
            File.WriteAllBytes(temporary, bytes);
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }

    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    internal static void Reset() => dataFolder = null;
}
