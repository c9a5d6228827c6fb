namespace GameClient;

using GameUI;
using NorPlugin.Common;

/// <summary>The way of devices that know their users: what the platform says of its user opens the backend's account.</summary>
public class SDKLogin : PlatformListener
{
    public override void OnLoginInit(bool isSuccess) => SDKLoginUI.Show();

    protected override string SuccessNote(int userID) => "SDKLogin Success UserID: " + userID;
    protected override string FailNote(ErrorCode code) => $"SDKLogin Fail Code:{code.Code}  Desc{code.Desc}";

    /// <summary>The platform's own logout answers with <see cref="UserResultCode.LogoutSuccess"/>.</summary>
    public override void OnLogout()
    {
        if (SDKManager.IsLogined() && SDKManager.IsSupport("Logout")) SDKManager.Logout();
        else base.OnLogout();
    }

    public override void OnBind(bool isSuccess, bool isNew) => SDKManager.OnBind(isSuccess, isNew);

    public override void OnChangeUser()
    {
        if (SDKManager.IsLogined() && SDKManager.IsSupport("ChangeUser")) SDKManager.ChangeUser();
        else OnLogout();
    }

    public override void OnOpenUserCenter()
    {
        if (SDKManager.IsSupport("OpenUserCenter")) SDKManager.OpenUserCenter();
        else TextTip.Show("当前不支持打开用户中心！");
    }

    public override void OnShowFloatView(bool isShow)
    {
        if (SDKManager.IsSupport("ShowFloatView")) SDKManager.ShowFloatView(isShow);
    }

    public override void OnQuit(Action<bool>? next)
    {
        Client.Login.LoginServer(3);
        base.OnQuit(next);
    }

    protected override string RoleName(MeInfo me) => me.GetNickName();

    protected override void OnUserResult(UserResultCode code, string message)
    {
        if (code == UserResultCode.ChangeUserSuccess) Client.Login.DoChangeUser(message);
        else if (code == UserResultCode.EnterUserCenter && Client.Config.IsOrvanePassEnable) Client.Login.OrvanePass.OpenUserCenter();
        else base.OnUserResult(code, message);
    }
}
