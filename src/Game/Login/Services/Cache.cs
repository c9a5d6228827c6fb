namespace GameClient;

using Engine;

/// <summary>Play-time files, one for each user of this device. Nothing raises.</summary>
[ClosedToScripts]
public static class Cache
{
    private static string RootDir => Storage.DataFolder + "/AntiAddiction/";

    public static bool IsFileExist(string file) => Storage.Inside(RootDir, file) is { } path && File.Exists(path);

    public static bool Read(string file, out string? content)
    {
        content = null;
        if (!IsFileExist(file)) return false;
        try
        {
            content = File.ReadAllText(RootDir + file);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    public static bool Save(string file, string content)
    {
        try
        {
            Storage.Write(Storage.Inside(RootDir, file) ?? throw new IOException($"\"{file}\" is no name of a file."), content);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }
}
