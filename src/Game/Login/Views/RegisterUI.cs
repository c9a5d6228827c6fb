/*
 * Checks a typed account and password before anything is sent: Register passes both, with the
 * repeated password, to Objection and calls Client.Login.Register only when null comes back.
 * Otherwise the text returned is shown as a tip, one objection at a time. ShowLogin goes over to
 * the login panel with the account and password held in Client.Login.Info, not those typed here.
 */
namespace GameUI;

using System.Text.RegularExpressions;
using Engine;
using GameClient;

/// <summary>A new account at the game's own backend.</summary>
public partial class RegisterUI : LoadUI
{
    public const string ITEM_NAME = "UI/Load/Register";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_Register, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public InputField inpAccount, inpPassword, inpCheckPassword;

    public static void Show() => UI.Load.ShowUI<RegisterUI>(ThisInfo);

    public void Register()
    {
        var (account, password) = (inpAccount.Value, inpPassword.Value);
        if (Objection(account, password, inpCheckPassword.Value) is { } objection) TextTip.Show(objection);
        else Client.Login.Register(account, password);
    }

    private static string? Objection(string account, string password, string check)
    {
        var hasWord = false;
        Client.Words.Filter(account, ref hasWord);
        // The first broken rule decides: "a_" is called too short, not badly spelt. Accounts of 3
        // to 15 and passwords of 6 to 20 characters pass, both ends included.
        return account.Length == 0 ? "请输入账号"
            : account.Length < 3 ? "您输入的用户名太短"
            : account.Length > 15 ? "您输入的用户名太长"
            : Foreign().IsMatch(account) ? "您输入的用户名含有非法字符"
            : hasWord ? "您输入的文字中包含敏感字符，请检查"
            : password.Length == 0 ? "请输入密码"
            : password.Length < 6 ? "您输入的密码太短"
            : password.Length > 20 ? "您输入的密码太长"
            : Foreign().IsMatch(password) ? "您输入的密码含有非法字符"
            : password != check ? "两次输入密码不一致"
            : null;
    }

    public void ShowLogin() => LoginUI.Show(Client.Login.Info.Account, Client.Login.Info.Password);

    [GeneratedRegex("[^a-zA-Z0-9]")]
    private static partial Regex Foreign();
}
