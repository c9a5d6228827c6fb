/*
 * Writes the account pages and carries out the forms sent from them. SendPage picks the page, and
 * its forms post to addresses that Answer passes to AnswerPage, which lets CarryOut do the work
 * and shows the result or the refusal. The token from the page's address travels on in a hidden
 * field, so that CarryOut finds the same account again; the form for a forgotten password goes by
 * name and card instead. New and old passwords pass through Digest before they reach the accounts.
 */
namespace LocalServer.Backend;

using System.Net;
using System.Security.Cryptography;
using System.Text;
using LocalServer.Game;
using Microsoft.AspNetCore.Http;

/// <summary>
/// What the game opens in a browser: a page for the account that plays, with its password and the holder's identity card, and one for
/// whoever has forgotten the password. That card proves then who he is.
/// </summary>
internal sealed partial class HttpBackend
{
    /// <summary>
    /// PageRoutes stands in the forms' action and in the test in Answer, so both change together.
    /// </summary>
    private const string PageRoutes = "/account/", Expired = "登录已失效，请从游戏里重新打开此页。";
    /// <summary>
    /// Counted on the password as typed; its digest has 32 characters whatever the length.
    /// </summary>
    private const int ShortestPassword = 6, LongestPassword = 20;

    /// <summary>
    /// The field names are those that BindCard and CardOf read, for these forms and for the
    /// bind_card login alike.
    /// </summary>
    private const string CardFields = """
        <label>姓名<input name="cardName" required></label>
        <label>身份证号<input name="cardID" required minlength="18" maxlength="18"></label>
        """;

    private const string Style = """
        body { margin: 0; background: #10303a; color: #3a2a1c; font: 18px/1.6 sans-serif }
        main { max-width: 26em; margin: 2em auto; padding: 1em 1.5em 2em; background: #f6ecd6; border: 4px double #a87b3a }
        label { display: block; margin: .6em 0 } input { display: block; width: 100%; box-sizing: border-box; padding: .4em; font: inherit }
        button { padding: .4em 2em; font: inherit; color: #fff; background: #1f7a68; border: 0 } strong { color: #a8281e }
        """;

    private Task SendPage(HttpRequest request)
    {
        if (request.Query["a"] == "forget_pwd") return Write(request, ForgottenForm());
        // A missing token becomes an empty string, which belongs to no account, so the page says
        // that the login has expired.
        var token = request.Query["token"].ToString();
        return Write(request, accounts.ByToken(token) is { } account ? OwnForms(account, token) : Expired);
    }

    /// <summary>A form that was sent from one of the pages.</summary>
    private Task AnswerPage(HttpRequest request, string action, IFormCollection form)
    {
        try
        {
            // CarryOut runs while the text is being put together, so a refusal comes before
            // anything is written.
            return Write(request, $"<p>{CarryOut(action, form)}</p><p>请回到游戏，重新登录后生效。</p>");
        }
        catch (Refusal refusal)
        {
            return Write(request, $"<p><strong>{WebUtility.HtmlEncode(refusal.Message)}</strong></p><p><a href=\"javascript:history.back()\">返回</a></p>");
        }
    }

    /// <returns>What the player is told of it.</returns>
    private string CarryOut(string action, IFormCollection form)
    {
        if (action == "forgotten")
        {
            // Comes before the token is looked at, as this form has none. The card is checked
            // first, then the new password; if either is refused, the old password stays.
            accounts.SetPassword(accounts.ByCard(form["account"].ToString(), CardOf(form)) ?? throw new Refusal("账号与身份证信息不符！"), NewPassword(form));
            return "密码已重设。";
        }
        var account = accounts.ByToken(form["token"].ToString()) ?? throw new Refusal(Expired);
        switch (action)
        {
            // The guards repeat the conditions of OwnForms, because a page may be older than the
            // account's state: one left open still offers the card form after a card was bound.
            case "password" when account.Identity is null:
                accounts.SetPassword(Login(accounts, account.Name, Digest(form["old"].ToString())), NewPassword(form));
                return "密码已修改。";
            case "card" when account.Age == 0:
                BindCard(account, form);
                return "实名信息已绑定。";
            default:
                throw new Refusal("未知的操作！");
        }
    }

    private int BindCard(Account account, IFormCollection form)
    {
        // Throws on a malformed card before anything is stored.
        var age = AgeOf(form["cardID"].ToString(), form["cardName"].ToString());
        accounts.BindCard(account, age, CardOf(form));
        return age;
    }

    /// <summary>
    /// Binding and ByCard must arrive at the same text, or the hashes differ. Hence the trimmed
    /// name and the capital X; another way of joining them would make the cards already bound
    /// useless.
    /// </summary>
    private static string CardOf(IFormCollection form) => form["cardName"].ToString().Trim() + form["cardID"].ToString().ToUpperInvariant();

    /// <summary>As the game sends it.</summary>
    private static string Digest(string password) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(password)));

    private static string NewPassword(IFormCollection form) =>
        form["new"].ToString() is { Length: >= ShortestPassword and <= LongestPassword } password ? Digest(password)
            : throw new Refusal($"密码应为{ShortestPassword}至{LongestPassword}个字符！");

    private static string OwnForms(Account account, string token)
    {
        // Encoded because players choose their names, and Register lets characters such as <
        // through.
        var page = $"<p>账号：{WebUtility.HtmlEncode(account.Name)}</p>";
        // Whoever comes in by his device or another service has no password to change.
        if (account.Identity is null)
            page += Form("password", "修改密码", $"""<label>原密码<input name="old" type="password" required></label>{NewPasswordField}""", token);
        return page + (account.Age == 0 ? Form("card", "实名绑定", CardFields, token) : "<p>已完成实名绑定。</p>");
    }

    private static string ForgottenForm() => "<p>曾经实名绑定的账号，可凭身份证信息重设密码。</p>"
        + Form("forgotten", "重设密码", $"""<label>账号<input name="account" required></label>{CardFields}{NewPasswordField}""", "");

    /// <summary>
    /// A property, since a constant string can't be built from numbers. The limits only help in the
    /// browser; NewPassword checks them again.
    /// </summary>
    private static string NewPasswordField =>
        $"""<label>新密码<input name="new" type="password" required minlength="{ShortestPassword}" maxlength="{LongestPassword}"></label>""";

    /// <summary>
    /// Title and fields go in as markup, so callers must encode anything that isn't fixed text.
    /// </summary>
    private static string Form(string action, string title, string fields, string token) => $"""
        <form method="post" action="{PageRoutes}{action}"><h2>{title}</h2>{fields}
        <input type="hidden" name="token" value="{WebUtility.HtmlEncode(token)}"><button>确定</button></form>
        """;

    private static Task Write(HttpRequest request, string content)
    {
        // Has to be set before the first write, which sends the headers. The content is taken as
        // finished HTML.
        request.HttpContext.Response.ContentType = "text/html; charset=utf-8";
        return request.HttpContext.Response.WriteAsync($"""
            <!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>账号</title><style>{Style}</style>
            <main><h1>账号</h1>{content}</main></html>
            """);
    }
}
