namespace NorPlugin.Login;

using NorPlugin.Security;

/// <summary>
/// The session of the account that is logged in; the user id is 0 before. Account, password digest, name and icon are
/// remembered on the device, so that the next start logs in by itself.
/// </summary>
public class LoginInfo
{
    public const string ACCOUNT = "Account", PASSWORD = "Password", USERNAME = "UserName", ICONURL = "IconUrl";

    private string account = "", password = "", userName = "", iconUrl = "";

    public string LoginURL { get; set; } = "";
    public string DeviceID { get; set; } = "";
    public int SubPackID { get; set; }
    public int Platform { get; set; }
    public string Channel { get; set; } = "";
    public int PType { get; set; }
    public int VersionCode { get; set; }
    public string UserSource { get; set; } = "";

    public string Account
    {
        get => Recall(ref account, ACCOUNT);
        set => Remember(ref account, ACCOUNT, value);
    }

    /// <summary>
    /// The digest of the password. Takes a typed password, or the digest itself, with which a login form may be filled.
    /// </summary>
    public string Password
    {
        get => Recall(ref password, PASSWORD);
        set
        {
            if (value != Password) SetPassword(MD5Util.GetMD5(value));
        }
    }

    /// <summary>The remembered account is a visitor's. His name tells it.</summary>
    public bool RemembersVisitor => Account.Contains("游客");

    public string UserName
    {
        get => Recall(ref userName, USERNAME);
        set
        {
            if (value.Length > 0) Remember(ref userName, USERNAME, value);
        }
    }

    public string IconUrl
    {
        get => Recall(ref iconUrl, ICONURL);
        set
        {
            if (value.Length > 0) Remember(ref iconUrl, ICONURL, value);
        }
    }

    public int UserID { get; set; }
    public string Token { get; set; } = "";
    public int UserType { get; set; }

    /// <summary>The account's name towards the platform.</summary>
    public string OpenUID { get; set; } = "";

    /// <summary>Why the account is muted; empty when it isn't.</summary>
    public string QuiteReason { get; set; } = "";
    public bool CanSpeak { get; set; }
    public bool IsGM { get; set; }
    public bool IsTest { get; set; }

    /// <summary>A real name is bound to the account.</summary>
    public bool IsBindCard { get; set; }
    public string? Phone { get; set; }
    public int UserAge { get; set; }
    public bool IsVisitor { get; set; }

    /// <summary>The limits of play time hold for this account.</summary>
    public bool AntiAddict { get; set; }

    // The configured address brings its own separator.
    public string LoginURL_Login => LoginURL + "c=Player&a=login";
    public string LoginURL_Register => LoginURL + "c=Player&a=register";
    public string LoginURL_BindCard => LoginURL + "c=Player&a=bind_card";
    public string LoginURL_QuickLogin => LoginURL + "c=Player&a=quick_login";
    public string LoginURL_ThirdLogin => LoginURL + "c=Player&a=third_login";
    public string LoginURL_ForgetPassword => LoginURL + "c=Player&a=forget_pwd";
    public string LoginURL_UserCenter => LoginURL + "c=Index&a=index&token=" + Token;

    /// <summary>Takes a digest as it is.</summary>
    public void SetPassword(string digest) => Remember(ref password, PASSWORD, digest);

    private static string Recall(ref string value, string name)
    {
        if (value.Length == 0) value = PlayerPrefsAES.GetString(name);
        return value;
    }

    private static void Remember(ref string known, string name, string value)
    {
        if (value == known) return;
        known = value;
        PlayerPrefsAES.SetString(name, value);
        PlayerPrefsAES.Save();
    }
}
