namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// The account service, whose accounts open many games: its answer is an identity with which the game's own backend then
/// gives a session.
/// </summary>
public class OrvanePassLogin : Component
{
    public const string ORVANEPASS_NAME = "Orvane", ORVANEPASS_APPID = "OrvanePass_AppID", ORVANEPASS_VERSION = "1000000";
    public const string ORVANEPASS_USERNAME = "OrvanePass_Username", ORVANEPASS_PASSWORD = "OrvanePass_Password";
    private const string Service = "/ucenter/user/";

    /// <summary>The application's number at the service, unless the device names another one.</summary>
    public string DefaultAppID = "31724258313521";

    [State] public string OpenID { get; private set; } = "";
    [State] public string Token { get; private set; } = "";

    /// <summary>Remembered from the service's answers, never from what was typed.</summary>
    public string Username
    {
        get => CommonUtil.GetDataString(ORVANEPASS_USERNAME, "");
        private set => CommonUtil.SetDataString(ORVANEPASS_USERNAME, value);
    }

    public string Password
    {
        get => CommonUtil.GetDataString(ORVANEPASS_PASSWORD, "");
        private set => CommonUtil.SetDataString(ORVANEPASS_PASSWORD, value);
    }

    public string AppID => Client.Config.GetValue(ORVANEPASS_APPID, DefaultAppID);

    public void QuickLogin() => Post("QuickLogin", "login_with_visitor");
    public void Login(string username, string password) => Post("Login", "login_with_username", username, password);

    /// <summary>Also logs in.</summary>
    public void Register(string username, string password) => Post("Register", "register_with_username", username, password);

    /// <summary>The address of the page that resets a password.</summary>
    public string FindPassword() => Client.Config.PassURL + Service + "reset_password.html";

    private void Post(string action, string operation, string? username = null, string password = "")
    {
        var form = new WebForm();
        if (username is not null)
        {
            form.AddField("username", username);
            form.AddField("pwd", password);
        }
        form.AddField("appid", AppID);
        form.AddField("device", Client.Config.DeviceID);
        form.AddField("version", ORVANEPASS_VERSION);
        Note($"{action}: AppID={AppID} Device={Client.Config.DeviceID} Version={ORVANEPASS_VERSION}{(username is null ? "" : " Username=" + username)}");
        Client.Network.ShowWaiting();
        HttpManager.SimplePost(Client.Config.PassURL + Service + operation, form, Client.Network.UnlessLoggedOut(RequestCallback));
    }

    public void RequestCallback(string? error, WebFetch response)
    {
        Client.Network.CloseWaiting();
        if (string.IsNullOrEmpty(error))
        {
            OnLogin(response.Text);
            return;
        }
        Note("RequestCallback: " + error);
        TextTip.Show("登录失败，请检查网络");
    }

    public void OnLogin(string content)
    {
        var reply = JObject.OptParse(content);
        Note("OnLogin: " + WithoutSecrets(reply));
        if (reply["code"].OptInt(-1) != 0)
        {
            TextTip.Show(reply["msg"].OptString("登录失败"));
            return;
        }
        var data = reply["data"].OptObject();
        if (data["username"].GetString() is { } username) Username = username;
        if (data["password"].GetString() is { } password) Password = password;
        OpenID = data["open_id"].OptString();
        Token = data["token"].OptString();
        Client.Login.ThirdLogin(new JObject
        {
            ["channel"] = Client.Config.Channel,
            ["user_sdk"] = ORVANEPASS_NAME,
            ["uid"] = OpenID,
            ["token"] = Token,
            ["name"] = Username,
        }.ToString());
    }

    /// <summary>Text that is no JSON object isn't logged at all: nobody knows what it holds.</summary>
    private static string WithoutSecrets(JObject reply)
    {
        var shown = JObject.OptParse(reply.ToString());
        foreach (var part in new[] { shown, shown["data"].GetObject() })
        {
            part?.Remove("password");
            part?.Remove("token");
        }
        return shown.ToString();
    }

    public void OpenUserCenter()
    {
        var page = Client.Config.PassWebURL + "/user/my.html";
        Note("OpenUserCenter: Url=" + page);
        QRCodeDialog.OpenPage(page + "?data=" + new JObject
        {
            ["appid"] = AppID,
            ["device"] = Client.Config.DeviceID,
            ["openid"] = OpenID,
            ["token"] = Token,
            ["username"] = Username,
            ["redirect"] = false,
        });
    }

    private static void Note(string text)
    {
        if (Client.Config.IsLogEnable) Log.Info("[OrvanePass] " + text);
    }
}
