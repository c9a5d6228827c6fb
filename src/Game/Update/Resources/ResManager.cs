using Engine;

/// <summary>
/// Finds resources: in the patch folder, then in the resource folder, then among what was shipped. The game asks
/// <see cref="UResources"/>, the update step comes here.
/// </summary>
[ClosedToScripts]
public sealed partial class ResManager : Component
{
    public const string DOWNLOAD_DIR_NAME = "/Update/", Res_DOWNLOAD_DIR_NAME = "/GameRes/";

    /// <summary>Stands for "/" in the name of a pack, since the folders are flat.</summary>
    public const string DIR_SPLIT = "_!_";

    /// <summary>Packs by the path of the resource that they hold.</summary>
    [State] private Dictionary<string, FileInfo> patches = [], resources = [];

    public static ResManager Ins => Newest.OrNew<ResManager>();

    public static string FullDownloadDir => Storage.DataFolder + DOWNLOAD_DIR_NAME;
    public static string Res_FullDownloadDir => Storage.DataFolder + Res_DOWNLOAD_DIR_NAME;

    /// <summary>What lies in the two folders, by file name. Replaced as a whole when a folder is read again.</summary>
    [State] public Dictionary<string, FileInfo> DownloadedFiles { get; private set; } = [];
    [State] public Dictionary<string, FileInfo> ResDownloadedFiles { get; private set; } = [];

    /// <summary>What was taken from packs since the last scene, by the path that was asked for.</summary>
    [State] public Dictionary<string, object> CachedObjects { get; } = [];

    protected override void OnCreated()
    {
        ReadDownloadDir();
        ReadResDownloadDir();
        Scenes.AddSource(SceneFromPack);
        World.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroyed() => World.SceneLoaded -= OnSceneLoaded;

    public void ReadDownloadDir() => (DownloadedFiles, patches) = ReadDir(FullDownloadDir);
    public void ReadResDownloadDir() => (ResDownloadedFiles, resources) = ReadDir(Res_FullDownloadDir);

    /// <summary>Loads that are under way keep their callers, and the pack of the next scene stays open: the player may be playing.</summary>
    private (Dictionary<string, FileInfo> ByName, Dictionary<string, FileInfo> ByPath) ReadDir(string dir)
    {
        CachedObjects.Clear();
        Dictionary<string, FileInfo> byName = [], byPath = [];
        try
        {
            var folder = Directory.CreateDirectory(dir);
            Storage.Sweep(dir);
            foreach (var file in folder.EnumerateFiles())
            {
                if (Storage.IsTemporary(file.Name)) continue;
                byName[file.Name] = file;
                byPath[file.Name.Replace(DIR_SPLIT, "/")] = file;
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The folder {dir} cannot be read: {e.Message}");
        }
        return (byName, byPath);
    }

    public object? Load(string path, Type type)
    {
        if (CachedObjects.TryGetValue(path, out var known)) return known;
        if (patches.TryGetValue(path, out var file) && Open(file) is { } patch) return Take(patch, path, type);
        if (!resources.TryGetValue(path, out file) || Open(file) is not { } pack) return Resources.Load(path, type);
        var found = Take(pack, path, type);
        if (found is not null) CachedObjects[path] = found;
        return found;
    }

    private static object? Take(AssetPack pack, string path, Type type) =>
        Resources.LoadFrom(pack, path[(path.LastIndexOf('/') + 1)..], type);

    /// <summary>A pack that is gone or damaged counts as missing, so the older version of its resource is found.</summary>
    private static AssetPack? Open(FileInfo file)
    {
        try
        {
            return AssetPack.Open(File.ReadAllBytes(file.FullName));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The address of a file that is read as it is: of the downloaded one, else of the shipped one.</summary>
    public string GetUpdatedStreamingAssetPath(string path)
    {
        var file = UResources.ReplacementOf(path)?.FullName ?? UResources.ShippedPath(path);
        return file.Contains("://") ? file : "file://" + file;
    }

    public FileInfo? ReqFile(string name) => DownloadedFiles.GetValueOrDefault(name);
    public FileInfo? ReqResFile(string name) => ResDownloadedFiles.GetValueOrDefault(name);
}
