namespace LocalServer;

/// <summary>Files of the state folder. A file is either the old one or the new one, never half of it.</summary>
internal static class StateFiles
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = path + ".tmp";
        using (var file = OpenPrivate(temporary, FileMode.Create))
            file.Write(bytes);
        File.Move(temporary, path, overwrite: true);
    }

    /// <summary>Keeps what can't be read under another name, for whoever can.</summary>
    public static void SetAside(string path)
    {
        var number = 1;
        while (File.Exists($"{path}.damaged-{number}"))
            number++;
        File.Move(path, $"{path}.damaged-{number}");
    }

    /// <summary>Keeps a second server out of the folder: each would write over what the other knows.</summary>
    public static FileStream Lock(string folder)
    {
        StateFault.Check(folder);
        try
        {
            return OpenPrivate(Path.Combine(folder, ".lock"), FileMode.OpenOrCreate);
        }
        catch (IOException e)
        {
            throw new StateFault("游戏已经在另一个窗口中运行。", e);
        }
    }

    /// <summary>Other accounts of the machine can neither read the file nor hold it, which would keep the player out.</summary>
    private static FileStream OpenPrivate(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }
}
