namespace GameClient;

using Engine;

/// <summary>What the device's native layer answers. A desktop has none: no feature of its own, an id that is kept.</summary>
public static class SDKManager
{
    private const string DeviceKey = "DeviceID";

    public static string GetChannelID() => "desktop";
    public static string GetUserSource() => "";
    public static string GetPackMD5() => "";
    public static bool IsSupport(string method) => false;
    public static string GetValue(string key, string def) => def;

    /// <summary>From 0 to 1.</summary>
    public static float GetBatteryPower() => 1;
    public static string GetNetworkName() => "Wifi";
    public static bool IsWifi() => GetNetworkName() == "Wifi";
    public static int GetWifiLevel() => 4;

    public static string GetDeviceID()
    {
        if (Preferences.GetText(DeviceKey) is { Length: > 0 } known) return known;
        var made = Guid.NewGuid().ToString("N");
        Preferences.SetText(DeviceKey, made);
        Preferences.Save();
        return made;
    }
}
