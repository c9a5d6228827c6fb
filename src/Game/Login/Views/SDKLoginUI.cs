/*
 * Offers the account login and, where the SDK supports it, a visitor login, and may log in without
 * a tap. SetData fills the panel from the config and then lets LoginByItself decide from the flags
 * and saved data in Client.Login. AccountLogin and VistorLogin carry out whichever way is taken.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Login;

/// <summary>The choice of devices that know their users: the platform's account, or a visitor.</summary>
public class SDKLoginUI : LoadUI
{
    public const string ITEM_NAME = "UI/Load/SDKLogin";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_SDKLogin, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public SceneObject goVistor, goAccount;
    public Text txtAccount;

    /// <summary>Its panel goes with it.</summary>
    public Text txtTip;

    public static void Show() => UI.Load.ShowUI<SDKLoginUI>(ThisInfo);

    public override void SetData()
    {
        var hasVisitors = SDKManager.IsSupport("VistorLogin");
        goVistor.Active = hasVisitors;
        txtAccount.Value = Client.Config.GetValue("AccountLoginLabel", "账号登陆");
        var tip = Client.Config.GetValue("AccountLoginTip", "");
        txtTip.Host.Parent!.Active = tip.Length > 0;
        txtTip.Value = tip;
        if (!hasVisitors) goAccount.LocalPosition = goAccount.LocalPosition with { X = 0 };
        LoginByItself(hasVisitors);
        // Cleared only after LoginByItself has read it; before, a player who had just logged out
        // would be logged straight in again.
        Client.Login.IsLogout = false;
        Client.Login.IsTryLogin = true;
    }

    private void LoginByItself(bool hasVisitors)
    {
        var login = Client.Login;
        if (login.IsChangerUser && login.ThirdLoginArgs.Length > 0)
        {
            // Cleared first, so the same switch of user is not carried out again when the panel is
            // next filled.
            login.IsChangerUser = false;
            login.ThirdLogin(login.ThirdLoginArgs);
            return;
        }
        // Who has logged out chooses anew.
        if (login.IsLogout) return;
        if (!hasVisitors) AccountLogin();
        else if (login.Info.RemembersVisitor) VistorLogin();
        else if (login.Info.Account.Length > 0) AccountLogin();
    }

    public void VistorLogin() => Client.Login.QuickLogin();

    public void AccountLogin()
    {
        if (Client.Config.IsOrvanePassEnable) OrvanePassUI.Show();
        else Client.Login.Login(LoginType.Self);
    }
}
