namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>Account and password of the game's own backend.</summary>
public class LoginUI : LoadUI
{
    public const string ITEM_NAME = "UI/Load/Login";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_Login, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public InputField inpAccount, inpPassword;
    public SceneObject? goVisitor;

    /// <param name="password">May be the remembered digest.</param>
    public static void Show(string account, string password) => UI.Load.ShowUI<LoginUI>(ThisInfo, ui => ui.SetData(account, password));

    /// <summary>Fills the form; a remembered account then logs in by itself, unless the player has just logged out.</summary>
    public void SetData(string account, string password)
    {
        inpAccount.Value = account;
        inpPassword.Value = account.Length > 0 ? password : "";
        // With a remote control a newcomer begins where he needs to type nothing.
        goVisitor?.Get<FocusItem>()?.FirstFocus = account.Length == 0;
        if (!Client.Login.IsLogout && account.Length > 0) Login();
    }

    public void Login()
    {
        if (inpAccount.Value.Length == 0) TextTip.Show("请输入账号");
        else if (inpPassword.Value.Length == 0) TextTip.Show("请输入密码");
        else Client.Login.Login(inpAccount.Value, inpPassword.Value);
    }

    public void ShowRegister() => RegisterUI.Show();
    public void QuickLogin() => Client.Login.QuickLogin();
    public void ForgetPassword() => Client.Login.ForgetPassword();
}
