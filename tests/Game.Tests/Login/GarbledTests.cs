/*
 * Damages valid JSON replies at random and hands them straight to the readers of logins, server
 * lists, notices and settings, none of which may throw. Spoilt inflicts the damage and uses
 * OtherValue to swap single values. The login test counts reports through Listener, the other test
 * counts accepted replies per reader. Both end by checking that the share of accepted replies is
 * neither tiny nor nearly total, so a change to the seed, the templates or the odds can move a
 * count out of its range.
 */
namespace Tests.Login;

using System.Text;
using Engine;
using GameClient;
using NorPlugin.Common;
using NorPlugin.Http;
using NorPlugin.Login;

/// <summary>Answers of the backend with holes, cuts and values of the wrong kind: none raises, and each is somebody's outcome.</summary>
[Collection("client")]
public class GarbledTests
{
    /// <summary>
    /// The accepted counts are measured against this: 400 to 3600 of 4000 for logins, 80 to 3600
    /// for each of the other readers.
    /// </summary>
    private const int Rounds = 4000;

    /// <summary>
    /// Some are valid JSON of another type, some break the syntax, and some only overflow:
    /// 9999999999999999999 is more than a 64-bit signed integer holds.
    /// </summary>
    private static readonly string[] Scraps = ["null", "[]", "{}", "-1", "1e99", "true", "\"\"", "\"", "0", "9999999999999999999", "[[[[", "\\u0000", ",", ":"];

    /// <summary>
    /// The seed is fixed and xUnit creates the class anew for each test, so a failing round comes
    /// back on the next run, whichever test runs first.
    /// </summary>
    private readonly Random dice = new(7);

    /// <summary>Counts what it hears; every answer must end in one report.</summary>
    private sealed class Listener : ILoginListener
    {
        public int Successes, Failures, Bindings;

        public void OnLoginSuccess(LoginInfo loginInfo)
        {
            Successes++;
            // The three are joined before the check, so one filled field is enough for a success.
            Assert.NotEmpty(loginInfo.Account + loginInfo.Token + loginInfo.Password);
        }

        public void OnLoginFail(ErrorCode code) => Failures++;
        public void OnBind(bool isSuccess, bool isNew) => Bindings++;
        public void OnLoginInit(bool isSuccess) { }
        public void OnLogin(LoginType type) { }
        public void OnLogout() { }
        public void OnChangeUser() { }
        public void OnOpenUserCenter() { }
        public void OnShowFloatView(bool isShow) { }
        public void OnQuit(Action<bool>? next) { }
        public void OnLoginServer(int type) { }
        public void OnHome() { }
    }

    [Fact]
    public void Every_login_answer_ends_in_one_report()
    {
        using var game = new GameHost();
        game.Expect("The backend");
        game.PassStart();
        var listener = new Listener();
        LoginManager.Ins.InitLogin(new LoginInfo(), listener, false);
        // Counting from 1 makes i the number of reports due after each round, so a missing or
        // doubled report fails in the very round that caused it.
        for (int i = 1; i <= Rounds; i++)
        {
            LoginManager.Ins.RequestCallback(null, Spoilt("""
                {"code":0,"result":{"userID":1001,"token":"t","userType":0,"account":"player1","password":"d","openUID":"","is_gm":false,
                "is_test":false,"speak":"","is_bindcard":true,"age":20,"antiAddict":0,"visitor":0,"phone":"","ext":{"nickname":"a","icon":""}},
                "error":{"type":1,"info":"i","desc":"d"}}
                """));
            Assert.Equal(i, listener.Successes + listener.Failures);
        }
        // Both must have come up often, or the wounds say nothing.
        Assert.InRange(listener.Successes, Rounds / 10, Rounds * 9 / 10);
    }

    [Fact]
    public void Servers_notices_and_settings_are_taken_whole_or_refused()
    {
        using var game = new GameHost();
        game.Expect("JsonReaderException", "JInvalidTypeException", "RemoveNotice id", "FormatException", "OverflowException");
        game.PassStart();
        var taken = new int[3];
        for (int i = 0; i < Rounds; i++)
        {
            // A list that was accepted must hold only UUIDs that parse as int, otherwise int.Parse
            // throws and the test fails.
            if (Client.Network.ReadServers(Spoilt("""
                {"code":0,"result":{"last":"1","servers":[{"id":"1","uuid":"1","name":"S1","ip":"127.0.0.1","port":"9001","tag":"a|b","status":2,
                "MeInfo":{"AvatarID":1,"Level":1,"VipLevel":0}},{"id":"2","uuid":"2","name":"S2","ip":"127.0.0.1","port":"9001","status":4}],"notice":{"url":""}}}
                """).Text))
            {
                taken[0]++;
                Assert.All(Client.Network.ServerList, server => int.Parse(server.UUID));
            }
            // Even undamaged, this reply has a null entry and a notice without type and url.
            if (Client.Notice.ReadReply(Spoilt("""
                {"code":0,"result":{"7":{"id":7,"type":0,"version":1,"title":"t","content":"c","sort":1,"url":""},"8":null,"9":{"id":9,"version":2,"title":"t","content":"c","sort":1}}}
                """).Text)) taken[1]++;
            // What was kept of it is read at the next start.
            Client.Notice.ReleaseNotices();
            Client.Notice.InitInfo();
            Client.Notice.ReleaseNotices();
            // Here null means accepted, unlike the true of the two readers above. FuncConfig must
            // be there after a refusal as well.
            if (ModNetwork.ReadFuncConfig(Spoilt("""{"Code":0,"Data":{"SelfPay":true,"IgnoreScript":false},"Msg":""}""").Text) is null) taken[2]++;
            Assert.NotNull(Client.FuncMgr.FuncConfig);
        }
        Assert.All(taken, count => Assert.InRange(count, Rounds / 50, Rounds * 9 / 10));
    }

    /// <summary>One to three wounds.</summary>
    private WebFetch Spoilt(string text)
    {
        // Next(1, 4) gives 1 to 3. The length check ends the loop early once cuts have left two
        // characters or fewer, so there is always a position to draw.
        for (int wounds = dice.Next(1, 4); wounds > 0 && text.Length > 2; wounds--)
        {
            // The length never reaches past the end: at position 95 of 100 characters, Min(12, 5)
            // + 1 is 6, so 1 to 5 are drawn.
            int at = dice.Next(text.Length), length = dice.Next(1, Math.Min(12, text.Length - at) + 1);
            // Cutting off, removing and inserting have one chance in eight each. The other five
            // swap a value, which often leaves JSON that still parses and so gets past the parser.
            text = dice.Next(8) switch
            {
                0 => text[..at],
                1 => text.Remove(at, length),
                2 => text.Insert(at, Scraps[dice.Next(Scraps.Length)]),
                _ => OtherValue(text, at),
            };
        }
        return WebFetch.FromBytes("", Encoding.UTF8.GetBytes(text));
    }

    private string OtherValue(string text, int near)
    {
        // In {"a":1,"b":2} with near 0 the colon is at 4, so start is 5, end is 6 and only the 1
        // is replaced. Without a colon, IndexOf gives -1 and start becomes 0, which returns the
        // text unchanged. A nested object is cut at its first comma, leaving its closing brace
        // behind.
        var start = text.IndexOf(':', near) + 1;
        var end = text.IndexOfAny([',', '}', ']'], start);
        return start == 0 || end < 0 ? text : text[..start] + Scraps[dice.Next(Scraps.Length)] + text[end..];
    }
}
