namespace NorPlugin.UI;

using Engine;
using NorPlugin.Http;

/// <summary>A picture from the web, fetched once and then kept on the device.</summary>
/// <param name="dir">The folder that keeps it, with "/" at its end.</param>
public class DownloadTexture(string dir, string url)
{
    public string Dir { get; } = dir;
    public string URL { get; } = url;

    /// <summary>Null until it has come.</summary>
    public Texture? Pic { get; private set; }

    /// <summary>Reports the end, also of a failed transfer.</summary>
    public void LoadAsync(Action? onDone = null)
    {
        if (Pic is not null || URL.Length == 0)
        {
            onDone?.Invoke();
            return;
        }
        UResources.LoadAssetAsync(Dir, URL, www =>
        {
            Pic = Decode(www);
            // A damaged copy on the device is fetched again.
            if (Pic is null && UResources.ForgetAsset(Dir, URL))
            {
                LoadAsync(onDone);
                return;
            }
            Keep(www);
            onDone?.Invoke();
        });
    }

    /// <summary>The same, and waits for it. Only for what is on the device already, or the game stands still.</summary>
    public void Load()
    {
        if (Pic is null && URL.Length > 0) SetPic(UResources.LoadAsset(Dir, URL));
    }

    public void SetPic(WebFetch www)
    {
        Pic = Decode(www);
        Keep(www);
    }

    /// <summary>A file that was cut short begins like a whole one, so its closing chunk is looked for.</summary>
    private static Texture? Decode(WebFetch www) =>
        www.Error is null && www.Bytes.AsSpan().LastIndexOf("IEND"u8) >= 0 ? Texture.FromPng(www.Bytes) : null;

    private void Keep(WebFetch www)
    {
        if (Pic is null) Log.Error("Download Texture Fail! Error:" + (www.Error ?? "no picture"));
        else UResources.SaveAsset(Dir, URL, www);
    }
}
