namespace Engine;

/// <summary>Files of the player: everything written goes to a temporary name first and is renamed into place.</summary>
[ClosedToScripts]
public static class Storage
{
    private static string? dataFolder;

    /// <summary>
    /// Where preferences, caches and downloads lie. Only the program knows the player's own folder; whoever else runs the engine
    /// and names none gets a place among the temporary files, so no test or benchmark can touch a real game.
    /// </summary>
    public static string DataFolder
    {
        get => dataFolder ??= Path.Combine(Path.GetTempPath(), "engine-" + Guid.NewGuid().ToString("N"));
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

    /// <summary>Whether every system takes the name for a file directly in a folder.</summary>
    public static bool IsPlainName(string name) =>
        name.Length > 0 && name[0] != '.' && name[^1] is not ('.' or ' ') && name.IndexOfAny(['/', '\\', ':', '*', '?', '"', '<', '>', '|']) < 0
        && !name.Any(char.IsControl) && System.Text.Encoding.UTF8.GetByteCount(name) <= LongestName && !IsDevice(name.Split('.')[0]) && !IsTemporary(name);

    // File systems take 255; a file that is being written bears a longer name for a moment.
    private const int LongestName = 200;
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Some systems keep these names for themselves, whatever follows them.</summary>
    private static bool IsDevice(string name) =>
        name.ToUpperInvariant() is "CON" or "PRN" or "AUX" or "NUL" or ['C', 'O', 'M', >= '0' and <= '9'] or ['L', 'P', 'T', >= '0' and <= '9'];

    private static string TemporaryEnd => $".{Environment.ProcessId}.tmp";

    /// <summary>A file that is still being written, or was when a program ended.</summary>
    public static bool IsTemporary(string name) => name.EndsWith(".tmp", StringComparison.Ordinal);

    /// <summary>Removes what programs that were ended in the middle of writing have left in a folder.</summary>
    public static void Sweep(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.tmp"))
            if (!IsBeingWritten(file)) File.Delete(file);
    }

    /// <summary>Whether the program that began the file still runs: there may be two at once.</summary>
    private static bool IsBeingWritten(string file)
    {
        if (!int.TryParse(Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.'), out int id)) return false;
        try
        {
            using var writer = System.Diagnostics.Process.GetProcessById(id);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    /// <param name="isForGood">
    /// Nobody can make the file again, so it reaches the disk before it replaces the old one: a machine that loses its power keeps either.
    /// </param>
    /// <param name="isPrivate">Other accounts of the machine can't read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool isForGood = false, bool isPrivate = false)
    {
        path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = path + TemporaryEnd;
        try
        {
            using (var file = Create(temporary, isPrivate)) file.Write(bytes);
            if (isForGood) Flush(temporary);
            File.Move(temporary, path, overwrite: true);
            // Once more, since the new name has to reach the disk, too.
            if (isForGood) Flush(path);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }

    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Keeps what can't be read under another name, for whoever can.</summary>
    public static void SetAside(string path)
    {
        int number = 1;
        while (File.Exists($"{path}.damaged-{number}")) number++;
        File.Move(path, $"{path}.damaged-{number}");
    }

    /// <summary>Windows keeps what belongs to a player from the others by itself.</summary>
    public static bool IsPrivate(string path) => OperatingSystem.IsWindows() || (File.GetUnixFileMode(path) | OwnerOnly) == OwnerOnly;

    private static FileStream Create(string path, bool isPrivate)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(path, options);
    }

    private static void Flush(string path)
    {
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(file);
    }

    internal static void Reset() => dataFolder = null;
}
