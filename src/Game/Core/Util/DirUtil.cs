using Engine;

[ClosedToScripts]
public static class DirUtil
{
    /// <summary>Makes every folder of a path; one without "/" names none.</summary>
    public static void CreateDir(string path)
    {
        if (path.Contains('/')) Directory.CreateDirectory(path);
    }

    public static void CreateDirForFile(string file) => CreateDir(file[..file.LastIndexOf('/')]);
}
