/*
 * Looks up each resource twice: first under the folder of the player's language, then under the
 * plain path. In en_US "Dict/a" is sought as "en-US/Dict/a" and then as "Dict/a". Without a
 * language folder both tries use the same path.
 */
namespace NorPlugin.Localization;

using NorPlugin.Http;

/// <summary>Resources in the player's language, or in none when there is no such version.</summary>
public static class LResources
{
    public static object? Load(string path) => Load(path, typeof(object));
    public static object? Load(string path, Type type) => UResources.Load(Localization.ConvertAssetPath(path), type) ?? UResources.Load(path, type);
    /// <summary>
    /// Null also when what was found is of another type.
    /// </summary>
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public static void LoadAsync(string path, Action<object?> onDone) => LoadAsync(path, typeof(object), onDone);

    public static void LoadAsync(string path, Type type, Action<object?> onDone) =>
        UResources.LoadAsync(Localization.ConvertAssetPath(path), type, found =>
        {
            // The caller's onDone goes along to the second try, so a miss in the language folder
            // isn't reported by itself.
            if (found is null) UResources.LoadAsync(path, type, onDone);
            else onDone(found);
        });

    /// <summary>A downloaded file; null when there is none.</summary>
    public static FileInfo? ReqFile(string path) => UResources.ReqFile(Localization.ConvertAssetPath(path)) ?? UResources.ReqFile(path);

    /// <summary>
    /// A streaming asset tells of failure by its Error and not by null. The result of the plain
    /// path is returned even when it failed too, so callers must check Error.
    /// </summary>
    public static WebFetch LoadStreamingAsset(string path) =>
        UResources.LoadStreamingAsset(Localization.ConvertAssetPath(path)) is { Error: null } found ? found : UResources.LoadStreamingAsset(path);

    public static void LoadStreamingAssetAsync(string path, Action<WebFetch>? onDone) =>
        UResources.LoadStreamingAssetAsync(Localization.ConvertAssetPath(path), found =>
        {
            if (found.Error is null) onDone?.Invoke(found);
            else UResources.LoadStreamingAssetAsync(path, onDone);
        });
}
