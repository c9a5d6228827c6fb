namespace NorPlugin.Login;

/// <summary>The session of the account that is logged in; the user id is 0 before.</summary>
public class LoginInfo
{
    public int UserID { get; set; }
    public string Token { get; set; } = "";
    public string Channel { get; set; } = "";
}
