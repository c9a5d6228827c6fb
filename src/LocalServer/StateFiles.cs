namespace LocalServer;

/// <summary>Files of the state folder. A file is either the old one or the new one, never half of it.</summary>
internal static class StateFiles
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = path + ".tmp";
        using (var file = OpenPrivate(temporary))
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
            return new FileStream(Path.Combine(folder, ".lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e)
        {
            throw new StateFault("游戏已经在另一个窗口中运行。", e);
        }
    }

    private static FileStream OpenPrivate(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }
}
