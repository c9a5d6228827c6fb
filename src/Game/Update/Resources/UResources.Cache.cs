using Engine;
using NorPlugin.Http;

/// <summary>
/// Files fetched from addresses, kept flat in folders that the callers name, with "/" at their end. An entry stays as it
/// is until somebody removes it.
/// </summary>
public static partial class UResources
{
    /// <summary>The same for the same address in every run.</summary>
    private static int HashOf(string url)
    {
        var hash = unchecked((int)2166136261);
        foreach (var b in System.Text.Encoding.UTF8.GetBytes(url)) hash = unchecked((hash ^ b) * 16777619);
        return hash;
    }

    /// <summary>Whoever names a folder elsewhere has nothing kept.</summary>
    private static string? CachePath(string dir, string url) =>
        Storage.Inside(Storage.DataFolder, Path.GetRelativePath(Storage.DataFolder, dir + HashOf(url)));

    /// <summary>A link that begins with "/" leads to the game's own backend, wherever that is at present.</summary>
    internal static string AddressOf(string url) => url.StartsWith('/') ? new Uri(new Uri(GameClient.Client.Config.GateURL), url).AbsoluteUri : url;

    /// <summary>Drops the copy on the device; false when there was none.</summary>
    public static bool ForgetAsset(string dir, string url) =>
        CachePath(dir, url) is { } path && File.Exists(path) && CacheFile.Try(() => File.Delete(path));

    /// <summary>From the device when it was kept, else from its address. Waits for it, at most as long as for any answer.</summary>
    public static WebFetch LoadAsset(string dir, string url)
    {
        if (CachePath(dir, url) is { } path && File.Exists(path)) return ReadFile(path);
        var fetch = WebFetch.Start(AddressOf(url));
        if (!SpinWait.SpinUntil(() => fetch.IsDone, TimeSpan.FromSeconds(HttpManager.DEFAUT_TIMEOUT)))
        {
            fetch.Cancel();
            SpinWait.SpinUntil(() => fetch.IsDone);
        }
        return fetch;
    }

    public static void LoadAssetAsync(string dir, string url, Action<WebFetch>? onDone)
    {
        if (CachePath(dir, url) is { } path && File.Exists(path)) Background.Run(() => ReadFile(path), (kept, _) => onDone?.Invoke(kept!));
        else HttpManager.Get(AddressOf(url), (_, www) => onDone?.Invoke(www), null, HttpManager.DEFAUT_TIMEOUT);
    }

    /// <summary>Whether the file is there afterwards.</summary>
    public static bool SaveAsset(string dir, string url, WebFetch fetch)
    {
        if (CachePath(dir, url) is not { } path) return false;
        if (File.Exists(path)) return true;
        try
        {
            Storage.Write(path, fetch.Bytes);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    /// <summary>Whether no file is left.</summary>
    public static bool RemoveAsset(string dir, string url)
    {
        try
        {
            if (CachePath(dir, url) is { } path && File.Exists(path)) File.Delete(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
