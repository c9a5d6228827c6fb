namespace GameClient;

using GameUI;
using NorPlugin.Common;

/// <summary>The way of devices without a login of their own: accounts of the game's backend.</summary>
public class InternalLogin : PlatformListener
{
    public override void OnLoginInit(bool isSuccess)
    {
        if (!Client.Config.IsInReview) LoginUI.Show(Client.Login.Info.Account, Client.Login.Info.Password);
    }

    protected override string SuccessNote(int userID) => "Login Success! UserID: " + userID;
    protected override string FailNote(ErrorCode code) => "Login Fail: " + code.Desc;

    public override void OnOpenUserCenter()
    {
        Note("Open UserCenter!");
        ShowUserCenter();
    }

    protected override string RoleName(MeInfo me) => me.Nickname.Length > 0 ? me.Nickname : "无";
}
