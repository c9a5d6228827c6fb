namespace GameClient;

using System.Globalization;
using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Videos that the player watches for a reward, and other advertisements. The server counts and pays.</summary>
public class ModAd : ClientModule
{
    private const string NoVideo = "广告加载失败，请稍后重试";

    private List<int>? adItems;

    /// <summary>Changes with every logout. A video belongs to the session that it was started in.</summary>
    [State] private int session;

    /// <summary>A video is ready.</summary>
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>None before the first login.</summary>
    [State] public IAdPlugin? AdPlugin { get; private set; }

    /// <summary>For the screens.</summary>
    [State] public bool IsGetFreeCoin { get; set; }

    public int AdInterval => Client.System.GetMiscValue<int>("Ad.HookShowInterval");
    public int WatchAdRewardAmount => Client.System.GetMiscValue<int>("Ad.Rewards");
    public bool IsAdVideoReady => AdPlugin is { IsAdVideoReady: true };

    /// <summary>The coins that videos bring are cash tickets.</summary>
    public int AdCoinAmount => Client.Bag.FindItemByType(ItemType.CashTicket)?.Amount ?? 0;
    public string AdCoinStr => $"我的{Client.Item.FindItemByType(ItemType.CashTicket)?.Name}：（{AdCoinAmount}）";

    /// <summary>What a video can be watched for.</summary>
    public List<int> AdItems => adItems ??=
        [.. Client.System.GetMiscValue("Ad.Items").Split('|', StringSplitOptions.RemoveEmptyEntries).Select(id => int.Parse(id, CultureInfo.InvariantCulture))];

    public override void InitInfo(JObject json)
    {
        if (AdPlugin is null) SetAdPlugin<SDKAd>();
    }

    public override void ResetData()
    {
        session++;
        NotifyMark.Reset();
    }

    /// <summary>Puts a plug-in in the place of the one before. It lives as long as the client.</summary>
    public IAdPlugin SetAdPlugin<T>() where T : Component, IAdPlugin, new()
    {
        if (AdPlugin is T known) return known;
        (AdPlugin as Component)?.Host.DestroyNow();
        return AdPlugin = new SceneObject(typeof(T).Name, Host).Add<T>();
    }

    public void ChangeNotify(bool notify) => NotifyMark.ChangeNotify(notify);
    public void ShowBannerAd() => AdPlugin?.ShowBannerAd();
    public void HideBannerAd() => AdPlugin?.HideBannerAd();
    public void ShowInterAd() => AdPlugin?.ShowInterAd();
    public void ShowOriginalAd(Action<bool>? onDone) => onDone?.Invoke(true);

    /// <summary>Plays a video. It counts when the server has noted that it was watched.</summary>
    public void ShowAdVideo(Action<bool>? onDone)
    {
        var started = session;
        if (AdPlugin is not { IsAdVideoReady: true } plugin) Fail();
        else
            plugin.ShowAdVideo(watched =>
            {
                if (started != session) return;
                if (!watched) Fail();
                else
                    Client.DataPack.AddPack("Ad", "EndWatch", onDone: success =>
                    {
                        if (success) UpdateWatchAdTimes(onDone);
                        else onDone?.Invoke(false);
                    });
            });

        void Fail()
        {
            TextTip.Show(NoVideo);
            onDone?.Invoke(false);
        }
    }

    public void UpdateWatchAdTimes(Action<bool>? onDone) => Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", onDone: success =>
    {
        if (success) Client.EventMgr.SendEvent(EventEnum.WatchAd);
        onDone?.Invoke(success);
    });

    /// <summary>A video for an item. Nobody is called back when the video fails; the player has been told.</summary>
    public void GetRewards(int id, int amount, Action<bool>? onDone) => ShowAdVideo(watched =>
    {
        if (watched) Client.DataPack.Request("Ad", "GetRewards", [id, amount], reply => Client.Bag.ApplyItemAmount(reply[0].GetArray()), onDone);
    });

    /// <param name="onDone">Whether it went well, and how many coins that brought.</param>
    public void GetAdCoin(Action<bool, int>? onDone) => Client.DataPack.RequestValue("Ad", "GetAdCoin", null, reply =>
    {
        if (reply[1].GetInt() is not { } total) return 0;
        Client.Item.FindItemByType(ItemType.CashTicket)?.SetAmount(total, null);
        return reply[0].OptInt();
    }, onDone);

    /// <summary>A video for coins.</summary>
    public void GetCoin(Action<bool, int>? onDone) => ShowAdVideo(watched =>
    {
        if (watched) GetAdCoin(onDone);
    });
}
