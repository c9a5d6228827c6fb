/*
 * Passes requests for advertisements to the device and brings the outcome of videos back.
 * OnStarted registers _AdCallback by name; ShowAdVideo keeps the caller's action, and a later JSON
 * message with success or failure runs it through ShowAdCallback. Messages that a video is ready
 * or has started only tell Client.Ad whether one can be shown. The other two kinds of
 * advertisement report nothing to their caller.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>What the device's advertisement service reports.</summary>
public enum AdResultCode { None, NotSupport, AdInitSuccess, AdInitFailed, AdVideoReady, ShowAdVideoStart, ShowAdVideoSuccess, ShowAdVideoFailed }

/// <summary>Advertisements of the device.</summary>
public class SDKAd : Component, IAdPlugin
{
    private const string VideoFeature = "ShowAdVideo", BannerFeature = "ShowBannerAd", InterFeature = "ShowInterAd";

    /// <summary>Waits for the video that is being shown.</summary>
    [State] private Action<bool>? callback;

    protected override void OnStarted() => SDKManager.SetAdCallback(this, nameof(_AdCallback));

    public bool IsAdVideoReady => SDKManager.IsSupport(VideoFeature) && SDKManager.IsAdVideoReady();

    public void ShowAdVideo(Action<bool>? onDone)
    {
        if (!SDKManager.IsSupport(VideoFeature))
        {
            // The device is not asked in this case, so the caller gets his answer here and does
            // not wait for a message.
            onDone?.Invoke(false);
            return;
        }
        // Kept before the device is called, so that even an answer arriving during the call finds
        // it.
        callback = onDone;
        SDKManager.ShowAdVideo();
    }

    public void ShowBannerAd()
    {
        if (SDKManager.IsSupport(BannerFeature)) SDKManager.ShowBannerAds();
    }

    public void HideBannerAd()
    {
        if (SDKManager.IsSupport(BannerFeature)) SDKManager.HideBannerAds();
    }

    public void ShowInterAd()
    {
        if (SDKManager.IsSupport(InterFeature)) SDKManager.ShowInterAds();
    }

    /// <summary>The device's advertisement service answers here.</summary>
    public void _AdCallback(string msg)
    {
        if (JObject.OptParse(msg, null) is not { } reply)
        {
            Log.Error("[Client] The advertisement service answered something unreadable.");
            return;
        }
        var code = reply["code"].OptEnum(AdResultCode.None);
        Log.Info($"_AdCallback code={code}, msg={reply["msg"].OptString()}");
        switch (code)
        {
            case AdResultCode.AdVideoReady:
                // The message alone is not enough: the property asks the device again, and checks
                // the support as well.
                Client.Ad.ChangeNotify(IsAdVideoReady);
                break;
            case AdResultCode.ShowAdVideoStart:
                Client.Ad.ChangeNotify(false);
                break;
            case AdResultCode.ShowAdVideoSuccess or AdResultCode.ShowAdVideoFailed:
                ShowAdCallback(code == AdResultCode.ShowAdVideoSuccess);
                break;
        }
    }

    public void ShowAdCallback(bool success)
    {
        var onDone = callback;
        // Emptied before the action runs. An action that starts the next video stores a new
        // callback here, which clearing afterwards would wipe; a repeated answer finds null and
        // does nothing.
        callback = null;
        onDone?.Invoke(success);
    }
}
