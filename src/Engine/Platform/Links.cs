namespace Engine;

/// <summary>Pages that open outside the game. Whoever owns the window hears of them and starts the browser.</summary>
public static class Links
{
    private static Action<Uri>? sink;

    public static event Action<Uri> Opened
    {
        add => sink += value;
        remove => sink -= value;
    }

    /// <summary>
    /// Addresses come from servers, too: only pages of the web are opened, never files or programs. False for anything else.
    /// </summary>
    public static bool Open(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)
        {
            Log.Warning("An address that isn't a web page was not opened");
            return false;
        }
        sink?.Invoke(uri);
        return true;
    }

    internal static void Reset() => sink = null;
}
