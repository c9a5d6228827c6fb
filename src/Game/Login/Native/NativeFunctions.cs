/*
 * Translates function names to numbers and back by their place in one list: SDKManager sends what
 * IdOf gives, and the desktop's getFunc looks it up with NameOf.
 */
namespace NorPlugin.Native;

/// <summary>The agreement with the device about the numbers of its functions: the place in the list.</summary>
public static class NativeFunctions
{
    /// <summary>
    /// getInstance is 0, getDeviceID 1, getValue 2. A name put in the middle shifts those after it,
    /// and a device with its own table would misread them.
    /// </summary>
    private static readonly string[] Names =
    [
        "getInstance", "getDeviceID", "getValue", "getBatteryPower", "getNetworkName", "getWifiLevel", "copeToClipboard", "getPackMD5",
        "getChannelID", "getChannelName", "getUserSource", "setUserCallback", "setOrderCallback", "setAdCallback", "setSocialCallback",
        "isSupport", "isLogined", "init", "login", "onLoginServer", "onBind", "logout", "changeUser", "openUserCenter", "showFloatView",
        "quit", "order", "getPaidOrder", "consumeOrder", "isAdVideoReady", "showAdVideo", "share", "likePage", "invite", "showStore", "home",
        "initNotification", "notificationMessageSecond", "notificationMessageHour", "cleanAllNotification", "cleanNotification",
        "checkNotification", "showInterAds", "showBannerAds", "hideBannerAds",
    ];

    /// <summary>
    /// IndexOf gives -1 for an unknown name, which fails the pattern and raises.
    /// </summary>
    public static int IdOf(string name) =>
        Array.IndexOf(Names, name) is >= 0 and var id ? id : throw new MissingMethodException($"NativeFunc {name} not found in dict");

    public static string NameOf(int id) => id >= 0 && id < Names.Length ? Names[id] : "";
}
