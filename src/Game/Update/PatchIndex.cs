using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Security;

/// <summary>
/// The files of one download folder: as the server offers them, or as they lie on the device. The one on the device is
/// kept encrypted in the folder that it describes.
/// </summary>
[Engine.ClosedToScripts]
public sealed class PatchIndex
{
    /// <summary>The version of the program that the files belong to; -1 until a download has been finished.</summary>
    public int Version = -1;

    public int PatchVersion;

    /// <summary>{0} stands for the name of a file, {1} for its version.</summary>
    public string? PatchBaseURL = PatchServer + "/PatchDownload/{0}-{1}";

    /// <summary>What the player is told of the update.</summary>
    public string? PatchInfo = "Default patch package update announcement";

    public Dictionary<string, Patch> Patches = [];

    public PatchIndex() { }

    public PatchIndex(int versionCode, JObject json)
    {
        Version = json["Version"].OptInt(versionCode);
        PatchVersion = json["PatchVersion"].OptInt();
        PatchInfo = json["Info"].OptString(null);
        PatchBaseURL = json["URL"].OptString(null);
        Patches = Patch.CreateDicFromJObj(json["Patches"].OptObject());
        CalcTotalSize();
    }

    internal static string PatchServer => Client.Ins is null ? "" : Client.Config.PatchURL;

    /// <summary>In kilobytes, without what is to be deleted.</summary>
    public float TotalPatchSize { get; private set; }

    public void CalcTotalSize() => TotalPatchSize = Patches.Values.Where(patch => !patch.NeedDelete).Sum(patch => patch.Size);

    public void SetNewPatches(Dictionary<string, Patch> newPatch)
    {
        Patches = newPatch;
        CalcTotalSize();
    }

    public void UpdatePatch(string name, Patch patch) => Patches[name] = patch;

    public void WriteToFile(int updateType)
    {
        var json = new JObject
        {
            ["Version"] = Version,
            ["PatchVersion"] = PatchVersion,
            ["PatchBaseURL"] = PatchBaseURL,
            ["Patches"] = Patch.DicToJObj(Patches),
        };
        var file = updateType == UpdateManager.Resources ? UpdateManager.Res_Full_Index_File_Path : UpdateManager.Full_Index_File_Path;
        DESFileUtil.DefaultWrite(file, json.ToString());
    }

    /// <summary>What the server has and the device lacks, or has in an older version.</summary>
    public static Dictionary<string, Patch> FilterUpdatePatch(PatchIndex local, PatchIndex server, int filterType)
    {
        var filtered = new Dictionary<string, Patch>();
        foreach (var (name, patch) in server.Patches)
            if (patch.Type == filterType
                && (!local.Patches.TryGetValue(name, out var held) || patch.NeedDelete || held.Version < patch.Version))
                filtered[name] = patch;
        return filtered;
    }

    /// <summary>The entries whose file is missing, differs, or should be gone.</summary>
    public Dictionary<string, Patch> VerifyPatches() => Verify(ResManager.Ins.DownloadedFiles);
    public Dictionary<string, Patch> VerifyRes() => Verify(ResManager.Ins.ResDownloadedFiles);

    internal Dictionary<string, Patch> Verify(Dictionary<string, FileInfo> files) =>
        Patches.Where(entry => !IsRight(entry.Value, files.GetValueOrDefault(entry.Key))).ToDictionary();

    private static bool IsRight(Patch patch, FileInfo? file)
    {
        if (file is null || patch.NeedDelete) return file is null == patch.NeedDelete;
        try
        {
            return MD5Util.EqualIgnoreCase(MD5Util.GetMD5ForFile(file.FullName), patch.MD5);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
