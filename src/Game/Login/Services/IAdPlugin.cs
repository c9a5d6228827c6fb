namespace GameClient;

/// <summary>Whatever plays advertisements.</summary>
public interface IAdPlugin
{
    /// <summary>A rewarded video can be shown now.</summary>
    bool IsAdVideoReady { get; }

    /// <summary>Plays a rewarded video and tells whether it was watched to its end.</summary>
    void ShowAdVideo(Action<bool>? onDone);
    void ShowBannerAd();
    void HideBannerAd();
    void ShowInterAd();
}
