/*
 * Logs players in against two sets of accounts: the game's own and those of the account service.
 * PassLogin answers for the service and gives out an open_id with a token; ThirdLogin takes that
 * pair as uid and token and leads it to an account of the game. Login handles the game's own
 * names, devices and cards. Logins to the game end in Session, whose token later requests must
 * show to Caller. What is wrong is thrown as a Refusal, which Reply turns into an answer.
 */
namespace LocalServer.Backend;

using System.Globalization;
using System.Text.Json.Nodes;
using LocalServer.Game;
using Microsoft.AspNetCore.Http;

internal sealed partial class HttpBackend
{
    private const string Visitor = "游客";
    private const string PassRoutes = "/ucenter/user/";
    /// <summary>
    /// The user_sdk of the account service, and the start of the identities stored for it, as in
    /// Orvane:1001. With another value, accounts made under this one would no longer be found.
    /// </summary>
    private const string PassName = "Orvane";

    private JsonObject Login(string action, IFormCollection form)
    {
        string name = form["account"].ToString(), digest = form["password"].ToString();
        switch (action)
        {
            case "register":
                return Session(Register(accounts, name, digest), digest);
            // Shares the body of quick_login and must stand before the plain login, which would
            // refuse the outdated password. An unknown name passes too if it is the one that Visit
            // gives out next: 游客1005 while NextId is 1005.
            case "login" when IsOwnVisitor(name, form["dvID"]) && accounts.Login(name, digest) is null:
            case "quick_login":
                return Session(accounts.Visit(Accounts.OfDevice + Device(form["dvID"]), Visitor, isVisitor: true));
            case "login":
                return Session(Login(accounts, name, digest), digest);
            case "third_login":
                return ThirdLogin(Json(form["args"]));
            case "bind_card":
                return Success(new() { ["age"] = BindCard(Login(accounts, name, digest), form) });
            default:
                throw new Refusal("未知的操作！");
        }
    }

    /// <summary>An identity from elsewhere. The account service vouches for its own; any other must show the same secret as at its first visit.</summary>
    private JsonObject ThirdLogin(JsonObject args)
    {
        string uid = args.Text("uid"), token = args.Text("token"), sdk = args.Text("user_sdk");
        Check.That(uid.Length is > 0 and <= 200 && token.Length is > 0 and <= 4000 && sdk.Length <= 100, "登录信息错误！");
        if (sdk != PassName) return Session(accounts.Visit($"{sdk}:{uid}", "英雄", isVisitor: false, token));
        Check.That(passAccounts.ByToken(uid, token) is not null, "登录已失效，请重新登录！");
        // No secret goes to Visit here: PassLogin draws a new token each time, so one kept from
        // the first visit would refuse the second.
        return Session(accounts.Visit($"{sdk}:{uid}", "英雄", isVisitor: false));
    }

    /// <summary>The account service: other accounts, which only open the door to the game's own.</summary>
    private JsonObject PassLogin(string action, IFormCollection form)
    {
        string name = form["username"].ToString(), password = form["pwd"].ToString();
        var account = action switch
        {
            "login_with_visitor" => null,
            "login_with_username" => Login(passAccounts, name, password),
            "register_with_username" => Register(passAccounts, name, password),
            _ => throw new Refusal("未知的操作！"),
        };
        // Only login_with_visitor leaves null, as Login and Register throw instead. The password
        // drawn here goes back in the answer, since the set keeps only its hash.
        if (account is null)
            (account, password) = passAccounts.Visit(Accounts.OfDevice + Device(form["device"]), Visitor, isVisitor: true);
        return new()
        {
            ["code"] = 0,
            ["msg"] = "",
            ["data"] = new JsonObject
            {
                ["username"] = account.Name,
                ["password"] = password,
                ["open_id"] = account.UserId.ToString(),
                ["token"] = passAccounts.NewToken(account),
            },
        };
    }

    private static Account Register(Accounts accounts, string name, string password)
    {
        // Visitors are told by their names.
        Check.That(name.Length is > 0 and <= 32 && !name.Any(char.IsControl) && !name.Contains(Visitor), "这个账号名不能使用，请换一个！");
        Check.That(password.Length is > 0 and <= 64, "密码格式错误！");
        return accounts.Register(name, password) ?? throw new Refusal("该账号已被注册，请换一个！");
    }

    private static Account Login(Accounts accounts, string name, string password) =>
        accounts.Login(name, password) ?? throw new Refusal("账号或密码错误！");

    /// <summary>
    /// His device remembers him with a password that holds no more, or his account has gone with its file and gets its number back. Refused, it would
    /// try the same for ever.
    /// </summary>
    private bool IsOwnVisitor(string name, string? device) =>
        accounts.Find(name) is { } account ? account.Identity == Accounts.OfDevice + device : name == Visitor + accounts.NextId;

    /// <summary>
    /// An empty id is refused, or all devices without one would share a single visitor account.
    /// </summary>
    private static string Device(string? id) => id is { Length: > 0 and < 200 } ? id : throw new Refusal("设备信息错误！");

    /// <summary>The age that an identity card tells: digits 7 to 14 are the day of birth. The number itself is not kept.</summary>
    private static int AgeOf(string number, string holder)
    {
        // The length is tested first because the later tests index into the number. A day that
        // does not exist fails in the parse.
        if (holder.Trim().Length < 2 || number.Length != 18 || !number[..17].All(char.IsAsciiDigit)
            || !(char.IsAsciiDigit(number[17]) || number[17] is 'X' or 'x')
            || !DateTime.TryParseExact(number[6..14], "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var born) || born > DateTime.Today)
            throw new Refusal("姓名或身份证号有误，请核对！");
        var age = DateTime.Today.Year - born.Year;
        // A birthday still to come this year takes one off: 24 becomes 23. The least is 1, because
        // an Age of 0 means that no card is bound.
        return Math.Max(1, born.AddYears(age) > DateTime.Today ? age - 1 : age);
    }

    private JsonObject Session((Account Account, string Digest) visit) => Session(visit.Account, visit.Digest);

    /// <summary>
    /// Each session adds a token and leaves earlier ones valid. The digest is handed back as it
    /// came or was drawn, because the account holds only a salted hash.
    /// </summary>
    private JsonObject Session(Account account, string digest) => Success(new()
    {
        ["userID"] = account.UserId,
        ["token"] = accounts.NewToken(account),
        ["userType"] = 0,
        ["account"] = account.Name,
        ["password"] = digest,
        ["openUID"] = account.UserId.ToString(),
        ["is_gm"] = false,
        ["is_test"] = false,
        ["speak"] = account.MuteReason,
        ["is_bindcard"] = account.Age > 0,
        ["age"] = account.Age,
        ["antiAddict"] = options.LimitsPlayTime ? 1 : 0,
        ["visitor"] = account.IsVisitor ? 1 : 0,
        ["phone"] = "",
        ["ext"] = new JsonObject { ["nickname"] = "", ["icon"] = "" },
    });
}
