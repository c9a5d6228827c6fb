/*
 * Looks up, reads and saves text files in one folder below the data folder, with file names
 * resolved against that folder and contents written as UTF-8 bytes.
 */
namespace GameClient;

using Engine;

/// <summary>Play-time files, one for each user of this device. Nothing raises.</summary>
[ClosedToScripts]
public static class Cache
{
    private static string RootDir => Storage.DataFolder + "/AntiAddiction/";

    public static bool IsFileExist(string file) => Storage.Inside(RootDir, file) is { } path && File.Exists(path);

    public static bool Read(string file, out string? content) => CacheFile.Read(RootDir, file, out content);

    public static bool Save(string file, string content) => CacheFile.Save(RootDir, file, System.Text.Encoding.UTF8.GetBytes(content));
}
