using Engine;
using NorPlugin.Http;

/// <summary>The one door to resources: what was downloaded comes before what was shipped.</summary>
public static partial class UResources
{
    private static List<AssetSource>? streamingSources;

    /// <summary>Adds a folder of files that are read as they are; the one added last is asked first.</summary>
    public static void AddStreamingSource(AssetSource source) => (streamingSources ??= []).Insert(0, source);

    public static object? Load(string path) => Load(path, typeof(object));
    public static object? Load(string path, Type type) => Resources.Load(path, type);
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public static void LoadAsync(string path, Type type, Action<object?>? onDone) =>
        Resources.LoadAsync(path, type, loaded => onDone?.Invoke(loaded));

    public static void LoadAsync<T>(string path, Action<T?>? onDone) where T : class =>
        LoadAsync(path, typeof(T), loaded => onDone?.Invoke(loaded as T));

    /// <summary>Prepares the resources of a scene; false when there is no such scene.</summary>
    public static bool ReqScene(string path) => Scenes.CanLoad(path);
    public static void ReqSceneAsync(string path, Action<bool> onDone) => onDone(ReqScene(path));

    public static WebFetch LoadStreamingAsset(string path)
    {
        foreach (var source in streamingSources ?? [])
            if (source.Read(path) is { } bytes) return WebFetch.FromBytes(path, bytes);
        return WebFetch.FromBytes(path, null);
    }
}
