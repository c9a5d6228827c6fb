namespace LocalServer;

/// <summary>Files of the state folder. A file is either the old one or the new one, never half of it.</summary>
static class Storage
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = path + ".tmp";
        using (var file = OpenPrivate(temporary))
            file.Write(bytes);
        File.Move(temporary, path, overwrite: true);
    }

    static FileStream OpenPrivate(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }
}
