namespace Engine;

/// <summary>Pages that open outside the game.</summary>
public static class Links
{
    /// <summary>The browser has a page, or there is none to show it.</summary>
    public static event Action<Uri>? Opened, Failed;

    /// <summary>Starts the browser; false where there is none. Whoever owns the window sets it.</summary>
    public static Func<Uri, bool>? Browser { get; set; }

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
        (Browser?.Invoke(uri) == false ? Failed : Opened)?.Invoke(uri);
        return true;
    }

    internal static void Reset()
    {
        Opened = Failed = null;
        Browser = null;
    }
}
