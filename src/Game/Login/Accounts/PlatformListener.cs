namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Login;

/// <summary>What the device's user service reports.</summary>
public enum UserResultCode
{
    None, NotSupport, InitSuccess, InitFailed, LoginSuccess, LoginFailed, LogoutSuccess, LogoutFailed, EnterUserCenter, LeaveUserCenter,
    ChangeUserSuccess, ChangeUserFailed, BindAccount,
}

/// <summary>What both ways to log in share: every login ends in a session of the game's own backend.</summary>
public abstract class PlatformListener : Component, ILoginListener
{
    protected override void OnStarted() => SDKManager.SetUserCallback(this, nameof(_UserCallback));

    public abstract void OnLoginInit(bool isSuccess);

    public void OnLogin(LoginType type) => SDKManager.Login(new JObject { ["Type"] = (int)type });

    public void OnLoginSuccess(LoginInfo loginInfo)
    {
        Note(SuccessNote(loginInfo.UserID));
        Client.Login.DoLoginSuccess(loginInfo);
    }

    protected abstract string SuccessNote(int userID);

    /// <summary>The screen stays as it is, for another try.</summary>
    public void OnLoginFail(ErrorCode code)
    {
        Client.Network.CloseWaiting();
        Note(FailNote(code));
        TextTip.Show(code.Info);
    }

    protected abstract string FailNote(ErrorCode code);

    public virtual void OnLogout() => Client.Login.DoLogout();
    public virtual void OnBind(bool isSuccess, bool isNew) { }
    public virtual void OnChangeUser() => OnLogout();
    public abstract void OnOpenUserCenter();
    public virtual void OnShowFloatView(bool isShow) { }

    public virtual void OnQuit(Action<bool>? next)
    {
        var isSupported = SDKManager.IsSupport("Quit");
        if (isSupported) SDKManager.Quit();
        next?.Invoke(isSupported);
    }

    public void OnLoginServer(int type)
    {
        // Who quits from the login screens has no role to report.
        if (!SDKManager.IsSupport("OnLoginServer") || Client.Network.NowServer is not { } server || !Client.Inited) return;
        SDKManager.OnLoginServer(Report(type, server, Client.Me));
    }

    protected abstract string RoleName(MeInfo me);

    private JObject Report(int type, ServerInfo server, MeInfo me) => new()
    {
        ["Type"] = type,
        ["Server_Id"] = server.UUID,
        ["Server_Name"] = server.Name,
        ["Open_Id"] = Client.Login.Info.OpenUID,
        ["Role_Id"] = me.PlayerID,
        ["Role_Name"] = RoleName(me),
        ["Role_Level"] = $"{me.Level.NowLevel}",
        ["Role_Balance"] = $"{me.Gem.Amount}",
        ["Role_VIP"] = $"{me.VIPLevel}",
        ["Role_Guild"] = me.Guild?.Name ?? "无",
        ["Role_Power"] = me.GetTotalBattlePower(),
        ["Role_CreateTime"] = me.CreateAt,
    };

    public void OnHome()
    {
        if (SDKManager.IsSupport("Home")) SDKManager.Home();
    }

    /// <summary>The device's user service answers here.</summary>
    public void _UserCallback(string text)
    {
        var reply = JObject.OptParse(text, null);
        if (reply is null) return;
        var code = reply["code"].OptEnum(UserResultCode.None);
        // What comes with it can be the user's login, so it isn't logged.
        Note("SDKLogin UserCallback code=" + code);
        OnUserResult(code, reply["msg"].OptString());
    }

    protected virtual void OnUserResult(UserResultCode code, string message)
    {
        switch (code)
        {
            case UserResultCode.LoginSuccess:
                Client.Network.CloseWaiting();
                Client.Login.ThirdLogin(message);
                break;
            case UserResultCode.LoginFailed:
                Client.Network.CloseWaiting();
                OnLoginFail(new ErrorCode(3016, ErrorCodeType.Retry, "登录失败，请重新尝试登录！"));
                break;
            case UserResultCode.LogoutSuccess:
                Client.Login.DoLogout();
                break;
            case UserResultCode.EnterUserCenter:
                ShowUserCenter();
                break;
            case UserResultCode.BindAccount:
                Client.Login.ThirdBind(message);
                break;
        }
    }

    /// <summary>The backend's own page about the account.</summary>
    protected static void ShowUserCenter() => QRCodeDialog.OpenPage(Client.Login.Info.LoginURL_UserCenter);

    protected static void Note(string text) => Client.Note(text);
}
