/*
 * Shows the device's time, battery and network, in two separate rhythms. OnFrame rewrites the
 * clock whenever a countdown of updateInterval runs out, while SetSystemInfo is repeated every
 * Interval for battery and network.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>The clock, the battery and the network of the device.</summary>
public class ShowSystemInfo : Component
{
    private const float Interval = 3;

    public Text? txtTime, txtNetwork;
    public Slider? sldPower;
    public Image[] sprWifi = [];
    public SceneObject? goWifi;

    /// <summary>The colour of the bars that the signal doesn't reach.</summary>
    public Color lowColor = new(1, 1, 1, 0.4f);
    public float updateInterval = 15;
    [State] private Countdown update;

    protected override void OnStarted()
    {
        // Starts at zero so that the clock is filled without waiting a whole updateInterval.
        update = new(0);
        this.CancelDelay(nameof(SetSystemInfo));
        SetSystemInfo();
        // The direct call above fills the display at once, since the repetition only begins after
        // the first Interval.
        this.Repeat(SetSystemInfo, Interval, Interval);
    }

    protected override void OnFrame()
    {
        if (!update.IsDue()) return;
        update = new(updateInterval);
        txtTime.SetText(Client.System.NowTime.ToString("HH:mm", CultureInfo.InvariantCulture));
    }

    public void SetSystemInfo()
    {
        if (sldPower.Exists()) sldPower.Value = SDKManager.GetBatteryPower();
        bool isWifi = SDKManager.IsWifi();
        goWifi.SetShown(isWifi);
        txtNetwork.SetText(isWifi ? "" : SDKManager.GetNetworkName());
        if (!isWifi) return;
        int level = SDKManager.GetWifiLevel();
        // With a level of 2 and four images, images 0 and 1 turn white and 2 and 3 get lowColor.
        for (int i = 0; i < sprWifi.Length; i++) sprWifi[i].Color = i < level ? Color.White : lowColor;
    }
}
