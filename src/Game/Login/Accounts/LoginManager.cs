namespace NorPlugin.Login;

using Engine;
using GameClient;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>
/// Logs accounts in at the backend, fills the session and tells the current <see cref="ILoginListener"/>. No log line
/// holds a password, a digest, a token or what a platform says about its user.
/// </summary>
public sealed partial class LoginManager
{
    private static LoginManager? ins;

    private ILoginListener loginListener = null!;
    private LoginInfo loginInfo = null!;
    private bool isLogEnable;

    public static LoginManager Ins => ins ??= new LoginManager();

    public void InitLogin(LoginInfo loginInfo, ILoginListener loginListener, bool isLogEnable)
    {
        this.loginInfo = loginInfo;
        this.loginListener = loginListener;
        this.isLogEnable = isLogEnable;
        Note("InitLogin!");
        loginListener.OnLoginInit(true);
    }

    public void Register(string account, string password) => PostAccount("Register", loginInfo.LoginURL_Register, account, password);

    /// <param name="password">As typed, or the remembered digest.</param>
    public void Login(string account, string password) => PostAccount("Login", loginInfo.LoginURL_Login, account, password);

    /// <summary>The visitor that belongs to this device.</summary>
    public void QuickLogin() => Post("QuickLogin", loginInfo.LoginURL_QuickLogin, Form(Device, Build, ["source"]), RequestCallback);

    /// <param name="args">What a platform or the account service says about its user.</param>
    public void ThirdLogin(string args) => Post("ThirdLogin", loginInfo.LoginURL_ThirdLogin, ThirdForm(args), RequestCallback);

    /// <summary>Ties a platform's user to the account that is logged in.</summary>
    public void ThirdBind(string args) => Post("ThirdBind", loginInfo.LoginURL_ThirdLogin, ThirdForm(args), OnBind);

    /// <summary>Binds a real name, which tells the holder's age.</summary>
    public void BindCard(string cardName, string cardID, Action<ErrorCode>? callback)
    {
        var form = Form(Device, Account, Build);
        form.AddField("cardID", cardID);
        form.AddField("cardName", cardName);
        Post("BindCard", loginInfo.LoginURL_BindCard, form, (error, response) => OnBindCard(error, response, callback));
    }

    public void Login(LoginType type)
    {
        Note("Type =" + type);
        loginListener.OnLogin(type);
    }

    public void ChangeUser()
    {
        Note("ChangeUser!");
        loginListener.OnChangeUser();
    }

    public void Logout()
    {
        Note("Logout!");
        loginListener.OnLogout();
    }

    public void Quit(Action<bool>? next)
    {
        Note("Quit!");
        loginListener.OnQuit(next);
    }

    public void Home()
    {
        Note("Home!");
        loginListener.OnHome();
    }

    public void ForgetPassword()
    {
        Note("ForgetPassword!");
        Links.Open(loginInfo.LoginURL_ForgetPassword);
    }

    public void OpenUserCenter()
    {
        Note("OpenUserCenter!");
        loginListener.OnOpenUserCenter();
    }

    public void ShowFloatView(bool isShow)
    {
        Note("ShowFloatView!");
        loginListener.OnShowFloatView(isShow);
    }

    public void LoginServer(int type)
    {
        Note("LoginServer!");
        loginListener.OnLoginServer(type);
    }

    private static readonly string[] Device = ["dvID", "spID", "osID"], Account = ["account", "password"], Build = ["access", "ptype", "vID"];

    private void PostAccount(string action, string url, string account, string password)
    {
        var before = (loginInfo.Account, loginInfo.Password);
        loginInfo.Account = account;
        loginInfo.Password = password;
        Post(action, url, Form(Device, Account, Build, ["source"]), (error, response) =>
        {
            // Only a success may replace the remembered account: the visitor's button logs in with it, and would fail for good after a typing error.
            loginInfo.Account = before.Account;
            loginInfo.SetPassword(before.Password);
            RequestCallback(error, response);
        });
    }

    private WebForm ThirdForm(string args)
    {
        var form = Form(["access"], Device, ["ptype", "vID"]);
        form.AddField("args", args);
        form.AddField("source", loginInfo.UserSource);
        return form;
    }

    private WebForm Form(params string[][] fields)
    {
        var form = new WebForm();
        foreach (var name in fields.SelectMany(names => names)) form.AddField(name, ValueOf(name));
        return form;
    }

    private string ValueOf(string field) => field switch
    {
        "dvID" => loginInfo.DeviceID,
        "spID" => loginInfo.SubPackID.ToString(),
        "osID" => loginInfo.Platform.ToString(),
        "account" => loginInfo.Account,
        "password" => loginInfo.Password,
        "access" => loginInfo.Channel,
        "ptype" => loginInfo.PType.ToString(),
        "vID" => loginInfo.VersionCode.ToString(),
        _ => loginInfo.UserSource,
    };

    private void Post(string action, string url, WebForm form, OnHttpResponse onResponse)
    {
        Note($"{action} URL={url}");
        HttpManager.SimplePost(url, form, Client.Network.UnlessLoggedOut(onResponse));
    }

    private void Note(string text)
    {
        if (isLogEnable) Log.Info("[Login] " + text);
    }
}
