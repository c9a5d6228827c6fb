namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Login;

/// <summary>
/// The account that plays. Begins a session after the update, on the way that the device offers, and leads on to the
/// servers; a logout takes the client back to the update.
/// </summary>
public class ModLogin : ClientModule
{
    private const string LicencePage = "/ucenter/user/license.html";

    [State] private ILoginListener? loginListener;
    [State] private string? farewell;

    public LoginInfo Info { get; private set; } = new();

    /// <summary>The platform's login screen has been up since the last logout.</summary>
    [State] public bool IsTryLogin { get; set; }

    /// <summary>The player has logged out himself, so nothing logs him in again by itself.</summary>
    [State] public bool IsLogout { get; set; }

    /// <summary>The platform has another user now, of whom it says <see cref="ThirdLoginArgs"/>.</summary>
    [State] public bool IsChangerUser { get; set; }
    [State] public string ThirdLoginArgs { get; private set; } = "";

    public OrvanePassLogin OrvanePass => Host.GetOrAdd<OrvanePassLogin>();

    /// <summary>Begins a session and opens the first screen of its way.</summary>
    public void InitLogin()
    {
        var config = Client.Config;
        Info = new LoginInfo
        {
            LoginURL = config.LoginURL,
            Platform = config.Platform,
            Channel = config.Channel,
            DeviceID = config.DeviceID,
            SubPackID = config.SubPackID,
            PType = config.PType,
            VersionCode = config.VersionCode,
            UserSource = config.UserSource,
        };
        loginListener = config.IsThirdLogin ? Host.GetOrAdd<SDKLogin>() : Host.GetOrAdd<InternalLogin>();
        AtlasManager.Init(true);
        LoginManager.Ins.InitLogin(Info, loginListener, config.IsLogEnable);

        // Whoever reviews the game for a store sees no login.
        if (config.IsInReview && !config.IsThirdLogin) LoginAsBefore();
    }

    /// <summary>Opens the first screen of the current way once more.</summary>
    public void ShowLogin() => loginListener?.OnLoginInit(true);

    public void Register(string account, string password)
    {
        Client.Network.ShowWaiting();
        LoginManager.Ins.Register(account, password);
    }

    public void Login(string account, string password)
    {
        Client.Network.ShowWaiting();
        LoginManager.Ins.Login(account, password);
    }

    public void Login(LoginType type)
    {
        Client.Network.ShowWaiting();
        LoginManager.Ins.Login(type);
    }

    /// <summary>This device's visitor, also after another account. Unless he was the last to play, the player hears that he can lose him.</summary>
    public void QuickLogin()
    {
        if (Info.RemembersVisitor) LoginAsBefore();
        else AskVisitor(LoginAsVisitor);
    }

    /// <summary>Warns that a visitor's progress goes with the game.</summary>
    public static void AskVisitor(Action next) =>
        NoticeTip.Show(new NoticeTipData { Content = "使用游客登录在删除游戏后会造成数据丢失，是否继续？", OkText = "继续", OkAction = next });

    private void LoginAsBefore()
    {
        if (Info.Account.Length == 0) LoginAsVisitor();
        else Login(Info.Account, Info.Password);
    }

    private static void LoginAsVisitor()
    {
        Client.Network.ShowWaiting();
        LoginManager.Ins.QuickLogin();
    }

    public void ThirdLogin(string args)
    {
        Client.Network.ShowWaiting();
        LoginManager.Ins.ThirdLogin(args);
    }

    public void ThirdBind(string args) => LoginManager.Ins.ThirdBind(args);
    public void BindCard(string cardName, string cardID, Action<ErrorCode>? callback) => LoginManager.Ins.BindCard(cardName, cardID, callback);
    public void Logout() => LoginManager.Ins.Logout();

    /// <summary>Ends the session and tells the player why.</summary>
    public void LogoutBecause(string reason)
    {
        farewell = reason;
        Logout();
        // A platform takes its time to log out, or refuses.
        if (farewell is not null) NoticeTip.Show(new NoticeTipData { Content = reason, ButtonCount = 1 });
    }

    public void ChangeUser() => NoticeTip.Show(new("是否确定切换用户？", LoginManager.Ins.ChangeUser));

    public void OpenUserCenter()
    {
        if (Client.Config.IsOrvanePassEnable) OrvanePass.OpenUserCenter();
        else LoginManager.Ins.OpenUserCenter();
    }

    public void ForgetPassword() => LoginManager.Ins.ForgetPassword();

    /// <summary>Reports the role to the platform: 0 entered, 1 created or renamed, 2 level-up, 3 quit.</summary>
    public void LoginServer(int type) => LoginManager.Ins.LoginServer(type);

    public void ShowFloatView(bool isShow) => LoginManager.Ins.ShowFloatView(isShow);

    /// <param name="next">Gets whether the platform takes care of it; if not, the game asks the player itself.</param>
    public void Quit(Action<bool>? next) => LoginManager.Ins.Quit(next);
    public void Home() => LoginManager.Ins.Home();

    /// <summary>The address of the licence page.</summary>
    public string UserAgreement() => Client.Config.PassWebURL + LicencePage;

    public void DoLoginSuccess(LoginInfo loginInfo)
    {
        Client.Network.CloseWaiting();
        Client.EventMgr.SendEvent(EventEnum.System_Login);
        Info = loginInfo;
        Client.Config.IsLogEnable = Info.IsTest;
        // A visitor whose hour is over gets no further: the count tells him so by itself.
        if (Client.AntiAddiction.IsVisitorCounted) Client.AntiAddiction.VisitorLogin(() => Client.Network.QueryServer(null));
        else Client.Network.QueryServer(null);
    }

    public void DoLogout()
    {
        IsTryLogin = false;
        IsLogout = !IsChangerUser;
        ShowFloatView(false);
        UI.EventMgr.Reset();
        Client.EventMgr.SendEvent(EventEnum.System_Logout);
        Client.Reset();
        UI.Ins.ResetUI();
        AtlasManager.Reset();
        AudioController.Instance?.Reset();
        UI.Interface.LoadSceneAsync(UISceneName.SCENE_EMPTY);
        Client.Config.Channel = SDKManager.GetChannelID();
        LoadingBar.Show("注销账户中...", () => Client.Update.DoUpdate(null));
        if (farewell is not null) NoticeTip.Show(new NoticeTipData { Content = farewell, ButtonCount = 1 });
        farewell = null;
    }

    /// <summary>The platform has another user now.</summary>
    public void DoChangeUser(string args)
    {
        ThirdLoginArgs = args;
        IsChangerUser = true;
        // On the way into a server and in the game, only a logout makes room for somebody else's data. After one that the
        // player asked for, the login screen takes the new user up by itself.
        if (IsTryLogin && !Client.Inited && !Client.Network.IsEntering) ThirdLogin(args);
        else if (!IsLogout) DoLogout();
    }
}
