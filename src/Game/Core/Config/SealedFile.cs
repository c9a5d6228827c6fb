namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Security;

/// <summary>A description of the server as an encrypted <see cref="CacheFile"/>.</summary>
[ClosedToScripts]
public static class SealedFile
{
    public static void Save(string file, JObject json) => CacheFile.Save(file, DESUtil.DefaultEncrypt(json.ToString()));

    /// <summary>Hands the content over, if the file is there. False when it was of no use; it is deleted then.</summary>
    public static bool Load(string file, Action<JObject> take)
    {
        if (!CacheFile.IsFileExist(file)) return true;
        try
        {
            string? text = null;
            CacheFile.Read(file, ref text);
            take(JObject.Parse(DESUtil.DefaultDecrypt(text ?? "")) ?? throw new FormatException($"{file} holds no object."));
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            CacheFile.DeleteFile(file);
            return false;
        }
    }
}
