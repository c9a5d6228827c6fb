/*
 * Answers on a desktop the calls that SDKManager makes by name. DesktopDevice opens the class,
 * getFunc turns a number into a method name, GetInstance gives the object, and later calls find
 * their method by reflection. Names and parameter types are therefore a contract: a rename still
 * compiles but fails at run time. Questions about state are answered at once, while login, logout
 * and payment answer later, as a text for the receiver that was set.
 */
namespace NorPlugin.Native;

using Engine;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Security;

/// <summary>
/// The desktop's side of <see cref="SDKManager"/>; every public operation is one that the game may call. Those without a body
/// concern what only a phone's platform has: adverts, sharing, its shop and its floating button.
/// </summary>
public sealed class DesktopBridge
{
    private const string UserKey = "DesktopUser";

    private (string Object, string Operation) user = ("", ""), order = ("", "");
    private bool isLogined;

    private static JObject Settings => DesktopDevice.Settings;

    /// <summary>
    /// Makes a new object at each call. The login state and the receivers live in it, so the caller
    /// has to keep the one it got, as SDKManager does.
    /// </summary>
    public static DesktopBridge GetInstance() => new();

    /// <summary>The operations here bear the agreed names, written the way of this program.</summary>
    public static string getFunc(int id) => NativeFunctions.NameOf(id) is { Length: > 0 } name ? char.ToUpperInvariant(name[0]) + name[1..] : "";

    // A desktop tells no number of its own; the game makes one and keeps it.
    public string GetDeviceID() => "";
    public string GetChannelID() => Settings["Channel"].OptString("desktop");
    public string GetChannelName() => GetChannelID();
    public string GetUserSource() => "";
    public string GetPackMD5() => "";
    public string GetValue(string key, string def) => Settings["Values"].OptObject()[key].OptString(def);

    /// <summary>
    /// The &amp;&amp; binds before the ||: "Order" is offered when a store address is set or, like
    /// other features, when the configured list names it. Case counts in both comparisons.
    /// </summary>
    public bool IsSupport(string feature) =>
        feature == "Order" && DesktopDevice.StoreURL.Length > 0 || Settings["Support"].OptArray().Any(known => known.GetString() == feature);

    /// <summary>
    /// Has to stay a float, since SDKManager unboxes the result as one; declared as an int it would
    /// raise InvalidCastException there.
    /// </summary>
    public float GetBatteryPower() => 1;
    public string GetNetworkName() => "Wifi";
    public int GetWifiLevel() => 4;

    public bool CopeToClipboard(string content)
    {
        Clipboard.Text = content;
        return true;
    }

    /// <summary>
    /// Replaces the earlier receiver, so one component at a time hears of the user.
    /// </summary>
    public void SetUserCallback(string receiver, string operation) => user = (receiver, operation);
    public void SetOrderCallback(string receiver, string operation) => order = (receiver, operation);
    public void SetAdCallback(string receiver, string operation) { }
    public void SetSocialCallback(string receiver, string operation) { }

    public bool IsLogined() => isLogined;

    /// <summary>The user of this computer, who is the same at every visit.</summary>
    public void Login(string info)
    {
        // Set before the answer leaves, so that its receiver already finds IsLogined true.
        isLogined = true;
        AnswerUser(UserResultCode.LoginSuccess, Identity());
    }

    /// <summary>
    /// Leaves the stored secret alone, so the next Login brings the same uid again.
    /// </summary>
    public void Logout()
    {
        isLogined = false;
        AnswerUser(UserResultCode.LogoutSuccess);
    }

    /// <summary>Somebody else sits down at the computer.</summary>
    public void ChangeUser()
    {
        // Overwrites the stored secret, so a later Login gives the new user; Identity below reads
        // it back and saves it.
        PlayerPrefsAES.SetString(UserKey, Guid.NewGuid().ToString("N"));
        AnswerUser(UserResultCode.ChangeUserSuccess, Identity());
    }

    /// <summary>
    /// The uid is the MD5 of the secret kept under UserKey, so an unchanged secret gives the same
    /// uid at each start. Where none is kept, one of 32 hex digits is made.
    /// </summary>
    private static string Identity()
    {
        var secret = PlayerPrefsAES.GetString(UserKey);
        if (secret.Length == 0)
        {
            secret = Guid.NewGuid().ToString("N");
            PlayerPrefsAES.SetString(UserKey, secret);
        }
        // Needed also when a secret was found, because ChangeUser sets one without saving it.
        PlayerPrefsAES.Save();
        return new JObject { ["user_sdk"] = "desktop", ["uid"] = MD5Util.GetMD5(secret), ["token"] = secret }.ToString();
    }

    /// <summary>
    /// Hands over a function, not the pair itself, so the field is read only on delivery: a
    /// callback set between the request and its answer still counts.
    /// </summary>
    private void AnswerUser(UserResultCode code, string message = "") => Answer(() => user, (int)code, message);

    private static void Answer(Func<(string, string)> receiver, int code, string message = "") =>
        DesktopDevice.Answer(receiver, new JObject { ["code"] = code, ["msg"] = message }.ToString());

    public void OnLoginServer(string role) { }
    public void OnBind(bool isSuccess, bool isNew) { }
    public void OpenUserCenter() => AnswerUser(UserResultCode.EnterUserCenter);
    public void ShowFloatView(bool isShow) { }
    public void Quit() => World.Quit();
    public void Home() { }

    /// <summary>Pays at the store that stands in for a platform's, and says how that went.</summary>
    public void Order(string payment)
    {
        const int Success = 4, Failed = 5;
        var form = new WebForm();
        form.AddField("order", JObject.OptParse(payment)["CpOrder_Id"].OptString());
        // Success takes both an empty error and a code of 0 in the reply. A reply without a code
        // counts as -1 and reports 5; after a failed request the text isn't parsed at all.
        HttpManager.SimplePost(DesktopDevice.StoreURL, form, (error, www) =>
            Answer(() => order, string.IsNullOrEmpty(error) && JObject.OptParse(www.Text)["code"].OptInt(-1) == 0 ? Success : Failed));
    }

    public string GetPaidOrder() => "";
    public void ConsumeOrder(string orders) { }

    public bool IsAdVideoReady() => false;
    public void ShowAdVideo() { }
    public void ShowInterAds() { }
    public void ShowBannerAds() { }
    public void HideBannerAds() { }
    public void Share(string info, byte[] image) { }
    public void Invite(string info, byte[] image) { }
    public void LikePage(string url) => Links.Open(url);
    public void ShowStore() { }

    public void InitNotification() => DesktopReminders.InitNotification();
    public void NotificationMessageSecond(string message, int type, int second, bool isRepeatDay) =>
        DesktopReminders.NotificationMessage_Second(message, type, second, isRepeatDay);
    public void NotificationMessageHour(string message, int type, int hour, bool isRepeatDay) =>
        DesktopReminders.NotificationMessage_Hour(message, type, hour, isRepeatDay);
    public void CleanAllNotification() => DesktopReminders.CleanAllNotifications();
    public void CleanNotification(int type) => DesktopReminders.CleanNotification(type);
    public bool CheckNotification(int type) => DesktopReminders.CheckNotification(type);
}
