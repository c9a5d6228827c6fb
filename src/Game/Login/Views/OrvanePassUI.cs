/*
 * Runs the login, registration and lost-password panels, of which ShowPanel leaves one visible.
 * SetData fills in the remembered account, shows the login and may start it by itself. DoLogin and
 * DoRegister check the fields and show the first objection as a tip; only input that passes
 * reaches Service. For a lost password the service supplies an address, which is opened as a link
 * or shown as a QR code.
 */
namespace GameUI;

using System.Text.RegularExpressions;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Login, registration and lost passwords of the account service.</summary>
public partial class OrvanePassUI : LoadUI
{
    public const string ITEM_NAME = "UI/Load/OrvanePass";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_OrvanePass, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public SceneObject goLogin, goRegister, goFindPassword, goFindPasswordButton;
    public InputField inpLoginUserName, inpLoginPassword, inpRegisterUserName, inpRegisterPassword, inpRegisterCheck;
    public RawImage imgQRCode;

    private static OrvanePassLogin Service => Client.Login.OrvanePass;

    public static void Show() => UI.Load.ShowUI<OrvanePassUI>(ThisInfo);

    /// <summary>A remembered account logs in by itself. The form stands there all the same, for when that fails.</summary>
    public override void SetData()
    {
        goFindPasswordButton.Active = !Client.Config.IsInReview;
        inpLoginUserName.Value = Service.Username;
        inpLoginPassword.Value = Service.Password;
        ShowLogin();
        // DoLogin reads the fields, so they must be filled before this. After a logout they stay
        // filled but wait for the player.
        if (inpLoginUserName.Value.Length > 0 && inpLoginPassword.Value.Length > 0 && !Client.Login.IsLogout) DoLogin();
    }

    public void DoLogin()
    {
        var (username, password) = (inpLoginUserName.Value, inpLoginPassword.Value);
        // Only emptiness is checked here; the rules for length and characters apply to
        // registration alone.
        if (username.Length == 0) TextTip.Show("请输入用户名");
        else if (password.Length == 0) TextTip.Show("请输入密码");
        else Service.Login(username, password);
    }

    public void DoQuickLogin() => ModLogin.AskVisitor(Service.QuickLogin);

    public void DoRegister()
    {
        var (username, password) = (inpRegisterUserName.Value, inpRegisterPassword.Value);
        if (Objection(username, password, inpRegisterCheck.Value) is { } objection) TextTip.Show(objection);
        else Service.Register(username, password);
    }

    /// <summary>
    /// Returns the first objection in this order, or null when there is none. The name "ab" with an
    /// empty password is asked for the password first, and its length is objected to only once all
    /// three fields are filled.
    /// </summary>
    private static string? Objection(string username, string password, string check) =>
        username.Length == 0 ? "请输入用户名"
        : password.Length == 0 ? "请输入密码"
        : check.Length == 0 ? "请再次输入密码"
        : !UserName().IsMatch(username) ? "用户名错误，请输入6-16个字母或数字且不含特殊字符"
        : !Password().IsMatch(password) ? "密码错误，请输入6-16个字母或数字且不含特殊字符"
        : password != check ? "两次输入的密码不一致"
        : null;

    public void DoFindPassword()
    {
        // On a television the address is shown as a code to be scanned with another device;
        // elsewhere it is opened directly.
        if (Client.Config.IsTVMode) ShowFindPassword();
        else Links.Open(Service.FindPassword());
    }

    public void ShowLogin() => ShowPanel(goLogin);
    public void ShowRegister() => ShowPanel(goRegister);

    public void ShowFindPassword()
    {
        ShowPanel(goFindPassword);
        imgQRCode.Show(QRGenerator.EncodeString(Service.FindPassword(), Color.Black, Color.White));
    }

    private void ShowPanel(SceneObject panel)
    {
        // A further panel has to join this array, or it would be neither shown nor hidden here.
        foreach (var each in new[] { goLogin, goRegister, goFindPassword }) each.Active = each == panel;
    }

    // \z, since $ would let a line break pass.
    [GeneratedRegex(@"^[a-zA-Z0-9_]{6,16}\z")]
    private static partial Regex UserName();

    // "=-_" is a range of characters, from the equals sign to the underscore; the service takes the same.
    [GeneratedRegex(@"^[A-Za-z0-9+=-_.,<>?]{6,16}\z")]
    private static partial Regex Password();
}
