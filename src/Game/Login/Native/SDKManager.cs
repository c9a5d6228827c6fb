/*
 * Carries the game's calls to the device's own layer. The first use of Ins starts that layer and
 * keeps its class and its object. From then on Call turns a function name into a number, has the
 * device's getFunc turn that into its own method name, and calls it on the object; Get also casts
 * the result. Structured arguments cross as JSON text. Later answers go to the callbacks set here,
 * so set those before asking for a login or an order.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Native;

/// <summary>What the device's sharing service reports.</summary>
public enum SocialResultCode
{
    /// <summary>
    /// Numbered by place from None = 0, so ShareSuccess is 4 and InviteFailed 7; a member put in
    /// between shifts the rest.
    /// </summary>
    None, NotSupport, SocialInitSuccess, SocialInitFailed, ShareSuccess, ShareFailed, InviteSuccess, InviteFailed, LikePageSuccess, LikePageFailed,
}

/// <summary>
/// What the device offers: its user and payment services, its ids, its state. Ask <see cref="IsSupport"/> before a feature
/// is used. Answers that take time come as a text, {"code", "msg"}, to the component that asked for them.
/// </summary>
public static class SDKManager
{
    private const string PackageFile = "PkgID";
    private const string NoDevice = "00000000-0000-0000-0000-000000000000";

    /// <summary>The preference that keeps who a visitor is.</summary>
    public const string DeviceKey = "DeviceID";

    private static string _deviceID = "";
    /// <summary>
    /// The object takes the calls, while the class is kept to translate function numbers. Both are
    /// filled by Ins.
    /// </summary>
    private static INativeObject? ins, nativeClass;

    private static INativeObject Ins
    {
        get
        {
            if (ins is not null) return ins;
            // Trimmed because a line end in the file would otherwise land in the middle of the
            // class name.
            var activity = NativeLayer.Open(UResources.LoadStreamingAsset(PackageFile).Text.Trim() + ".AppActivity");
            activity.Call("loadAll");
            // Has to be set before the next line, where GetFunc already asks this class for a
            // name. If a step here raises, ins stays null and the next call starts over.
            nativeClass = NativeLayer.Open((string)activity.Call("getV", 2)!);
            return ins = (INativeObject)nativeClass.Call(GetFunc("getInstance"))!;
        }
    }

    /// <summary>The device's own name for a function.</summary>
    private static string GetFunc(string name) =>
        nativeClass!.Call("getFunc", NativeFunctions.IdOf(name)) as string is { Length: > 0 } found
            ? found
            : throw new MissingMethodException($"NativeFunc {name} not found");

    /// <summary>
    /// Ins is read first because it fills nativeClass, without which GetFunc can't work. On a
    /// desktop the method is found by the arguments' runtime types, so no argument may be null.
    /// </summary>
    private static object? Call(string function, params object[] args)
    {
        var device = Ins;
        return device.Call(GetFunc(function), args);
    }

    /// <summary>
    /// Unboxing takes the exact type only: a device that returns a double where a float is asked
    /// for raises InvalidCastException. A null passes for a string but raises for a bool or a
    /// number.
    /// </summary>
    private static T Get<T>(string function, params object[] args) => (T)Call(function, args)!;

    /// <summary>Stays the same for the whole run.</summary>
    public static string GetDeviceID()
    {
        if (_deviceID.Length > 0) return _deviceID;
        // An id that is missing, blank or equal to NoDevice counts as not told. The desktop
        // returns an empty one, so it ends up with OwnDeviceID.
        var told = Get<string?>("getDeviceID")?.Replace(" ", "");
        return _deviceID = string.IsNullOrEmpty(told) || told == NoDevice ? OwnDeviceID() : told;
    }

    /// <summary>For devices that tell nothing: made once and kept.</summary>
    private static string OwnDeviceID()
    {
        // The kept id wins; a new one is made only when the preference is empty, and saved at once
        // so that the next start finds it.
        if (Preferences.GetText(DeviceKey) is { Length: > 0 } known) return known;
        var made = Guid.NewGuid().ToString("N");
        Preferences.SetText(DeviceKey, made);
        Preferences.Save();
        return made;
    }

    public static string GetChannelID() => Get<string>("getChannelID");

    public static string GetChannelName()
    {
        var name = Get<string>("getChannelName");
        // With the name "desktop", a PType of 1 gives "desktop" and a PType of 3 gives
        // "desktop_3".
        return Client.Config.PType == 1 ? name : $"{name}_{Client.Config.PType}";
    }

    public static string GetUserSource() => Get<string>("getUserSource");
    public static string GetPackMD5() => Get<string>("getPackMD5");
    public static bool IsSupport(string method) => Get<bool>("isSupport", method);

    /// <summary>A value of this build, or <paramref name="def"/> when the device has none.</summary>
    public static string GetValue(string key, string def) => Get<string>("getValue", key, def);

    /// <summary>From 0 to 1.</summary>
    public static float GetBatteryPower() => Get<float>("getBatteryPower");
    public static string GetNetworkName() => Get<string>("getNetworkName");
    public static bool IsWifi() => GetNetworkName() == "Wifi";
    public static int GetWifiLevel() => Get<int>("getWifiLevel");
    public static void CopeToClipboard(string content) => Call("copeToClipboard", content);

    public static bool IsLogined() => Get<bool>("isLogined");
    /// <summary>
    /// Sent as text, since the desktop looks for a Login that takes a string and would find none
    /// for a JObject.
    /// </summary>
    public static void Login(JObject loginInfo) => Call("login", loginInfo.ToString());
    public static void Logout() => Call("logout");
    public static void OnLoginServer(JObject payInfo) => Call("onLoginServer", payInfo.ToString());
    public static void OnBind(bool isSuccess, bool isNew) => Call("onBind", isSuccess, isNew);
    public static void ChangeUser() => Call("changeUser");
    public static void OpenUserCenter() => Call("openUserCenter");
    public static void ShowFloatView(bool isShow) => Call("showFloatView", isShow);
    public static void Quit() => Call("quit");
    public static void Home() => Call("home");

    public static void Order(JObject payInfo) => Call("order", payInfo.ToString());
    public static string GetPaidOrder() => Get<string>("getPaidOrder");
    public static void ConsumeOrder(JObject result) => Call("consumeOrder", result.ToString());

    /// <summary>How many one may buy at once; -1 is no limit.</summary>
    public static int OneMaxCount() => -1;

    // The component is called by the name of its object.
    public static void SetUserCallback(Component component, string method) => Call("setUserCallback", component.Host.Name, method);
    /// <summary>
    /// The name is read now, so an object renamed afterwards is no longer found under it.
    /// </summary>
    public static void SetOrderCallback(Component component, string method) => Call("setOrderCallback", component.Host.Name, method);
    public static void SetAdCallback(Component component, string method) => Call("setAdCallback", component.Host.Name, method);
    public static void SetSocialCallBack(Component component, string method) => Call("setSocialCallback", component.Host.Name, method);

    public static bool IsAdVideoReady() => Get<bool>("isAdVideoReady");
    public static void ShowAdVideo() => Call("showAdVideo");
    public static void ShowInterAds() => Call("showInterAds");
    public static void ShowBannerAds() => Call("showBannerAds");
    public static void HideBannerAds() => Call("hideBannerAds");

    public static void Invite(string inviteInfo, byte[] image) => Call("invite", inviteInfo, image);
    public static void LikePage(string url) => Call("likePage", url);
    public static void Share(string shareInfo, byte[] image) => Call("share", shareInfo, image);
    public static void ShowStore() => Call("showStore");

    public static void InitNotification() => Call("initNotification");
    /// <summary>
    /// On a desktop this reaches the same table as NotificationManager, so a type planned through
    /// either one replaces the other's.
    /// </summary>
    public static void NotificationMessageSecond(string message, int type, int second, bool isRepeatDay) =>
        Call("notificationMessageSecond", message, type, second, isRepeatDay);
    public static void NotificationMessageHour(string message, int type, int hour, bool isRepeatDay) =>
        Call("notificationMessageHour", message, type, hour, isRepeatDay);
    public static void CleanAllNotification() => Call("cleanAllNotification");
    public static void CleanNotification(int type) => Call("cleanNotification", type);
    public static bool CheckNotification(int type) => Get<bool>("checkNotification", type);
}
