using Engine;
using NorPlugin.Http;

/// <summary>The one door to resources: what was downloaded comes before what was shipped. A missing one is null.</summary>
public static partial class UResources
{
    private static List<AssetSource>? streamingSources;

    /// <summary>Adds a folder of files that are read as they are; the one added last is asked first.</summary>
    [ClosedToScripts]
    public static void AddStreamingSource(AssetSource source) => (streamingSources ??= []).Insert(0, source);

    public static object? Load(string path) => Load(path, typeof(object));
    public static object? Load(string path, Type type) => ResManager.Ins.Load(path, type);
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public static void LoadAsync(string path, Action<object?>? onDone) => LoadAsync(path, typeof(object), onDone);
    public static void LoadAsync(string path, Type type, Action<object?>? onDone) => ResManager.Ins.LoadAsync(path, type, onDone);

    public static void LoadAsync<T>(string path, Action<T?>? onDone) where T : class =>
        LoadAsync(path, typeof(T), loaded => onDone?.Invoke(loaded as T));

    /// <summary>Whether a scene can be loaded now. Opens its downloaded pack when there is one.</summary>
    public static bool ReqScene(string path) => ResManager.Ins.ReqScene(path);
    public static void ReqSceneAsync(string path, Action<bool>? onDone) => ResManager.Ins.ReqSceneAsync(path, onDone);

    /// <summary>Files of the patch folder and of the resource folder.</summary>
    public static FileInfo? ReqFile(string name) => ResManager.Ins.ReqFile(name);
    public static FileInfo? ReqResFile(string name) => ResManager.Ins.ReqResFile(name);

    /// <summary>A file read as it is. A downloaded one takes its place by its bare name, without folders and extension.</summary>
    public static WebFetch LoadStreamingAsset(string path) =>
        ReplacementOf(path) is { } newer && ReadFile(newer.FullName) is { Error: null } found
            ? found
            : LoadShippedAsset(path);

    public static void LoadStreamingAssetAsync(string path, Action<WebFetch>? onDone) =>
        World.OnMainThread(() => onDone?.Invoke(LoadStreamingAsset(path)));

    internal static FileInfo? ReplacementOf(string path) => ReqFile(Path.GetFileNameWithoutExtension(path));

    /// <summary>Where a shipped file lies, or would lie.</summary>
    internal static string ShippedPath(string path)
    {
        var folders = (streamingSources ?? []).OfType<AssetFolder>().Select(source => Path.Combine(source.Root, path)).ToList();
        return folders.Find(File.Exists) ?? folders.LastOrDefault() ?? path;
    }

    /// <summary>The same without regard to downloads: for what only the maker of the program may decide.</summary>
    public static WebFetch LoadShippedAsset(string path)
    {
        foreach (var source in streamingSources ?? [])
            if (source.Read(path) is { } bytes) return WebFetch.FromBytes(path, bytes);
        return WebFetch.FromBytes(path, null);
    }

    private static WebFetch ReadFile(string path)
    {
        try
        {
            return WebFetch.FromBytes(path, File.ReadAllBytes(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return WebFetch.FromBytes(path, null);
        }
    }
}
