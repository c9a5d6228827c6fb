/*
 * Tests what runs beside the login: limits on playing time, reminders, calls into the device and
 * the server list. For the limits, a LoginTime and PlayedTime are saved under the user ID before
 * the login is announced, and the count goes on from there. Reminders depend on the host's clock,
 * which the test sets by hand. The device is replaced by Phone, and the server list is filled
 * directly.
 */
namespace Tests.Login;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Login;
using NorPlugin.Native;

[Collection("client")]
public class ServiceTests
{
    /// <summary>At noon of the game's clock, the account being a minor or a visitor with so many seconds on the file.</summary>
    [Theory]
    [InlineData(true, 3590, "您今天已经进行游戏1小时，请注意休息。", false)]
    [InlineData(true, 5390, "您今天已经进行游戏1.5小时，不能继续游戏", true)]
    [InlineData(false, 3590, "您已经进行游戏1小时，不能继续游戏", true)]
    public void Play_ends_at_its_limit(bool isMinor, int played, string text, bool isEnd)
    {
        using var game = new GameHost();
        game.Login();
        var login = Client.Login.Info;
        login.AntiAddict = true;
        login.IsVisitor = !isMinor;
        login.IsBindCard = isMinor;
        login.UserAge = 12;
        // The count goes on from this file, so it must be saved before the event is sent. Ten more
        // seconds reach the limit: 3590 + 10 is one hour, 5390 + 10 is one and a half.
        Cache.Save(login.UserID.ToString(), new JObject { ["LoginTime"] = Client.System.NowTimeStamp, ["PlayedTime"] = played }.ToString());
        Client.EventMgr.SendEvent(isMinor ? EventEnum.BindCard : EventEnum.Login_Visitor);
        // After 8 of the 10 seconds no box may be up yet.
        game.Play(8, step: 0.5f);
        Assert.Empty(NoticeTip.TipDatas);
        game.Until(() => NoticeTip.TipDatas.Count > 0, 10, step: 0.5f);
        Assert.Contains(text, NoticeTip.TipDatas[0].Content);
        game.Tap("知道了");
        game.Play(3);
        // The boxes of the seconds after the limit must not reach the next account.
        Assert.Equal((!isEnd, 0), (Client.Inited, NoticeTip.TipDatas.Count));

        Assert.True(Cache.Read(login.UserID.ToString(), out var kept));
        // Only the ten seconds up to the limit are on file, 3600 or 5400 in all. Those that passed
        // after the box are not in it.
        Assert.Equal(played + 10, JObject.OptParse(kept)["PlayedTime"].AsInt());
    }

    [Fact]
    public void Each_account_has_its_own_count()
    {
        using var game = new GameHost();
        game.Login();
        var login = Client.Login.Info;
        login.AntiAddict = true;
        login.IsVisitor = true;
        // The starting counts lie far apart, so a count carried over would show: user 72 has to
        // end between 130 and 160, while 71 stands above 3000. Both stay below the hour, so no box
        // interrupts them.
        foreach (var (user, played) in new[] { (71, 3000), (72, 100) })
        {
            login.UserID = user;
            Cache.Save($"{user}", new JObject { ["LoginTime"] = Client.System.NowTimeStamp, ["PlayedTime"] = played }.ToString());
            Client.EventMgr.SendEvent(EventEnum.Login_Visitor);
            game.Play(60, step: 0.5f);
            Assert.True(Cache.Read($"{user}", out var kept));
            Assert.InRange(JObject.OptParse(kept)["PlayedTime"].AsInt(), played + 30, played + 60);
        }

        // Nor does a visitor's hour run on for somebody whom no rule concerns.
        login.UserID = 73;
        game.Play(60, step: 0.5f);
        // No login was announced for 73, so a file of that name could only come from the visitor's
        // count still running.
        Assert.False(Cache.IsFileExist("73"));
    }

    [Theory]
    [InlineData(100, "仅能游戏1小时，请及时绑定账号并实名注册。", "确定", UIType.Load_UserAgreement)]
    [InlineData(3600, "不能继续游戏，请及时绑定账号并实名注册。", "知道了", UIType.Load_Login)]
    public void A_visitor_hears_of_his_hour_on_his_way_in(int played, string text, string answer, UIType next)
    {
        using var game = new GameHost();
        game.PassStart();
        var account = game.Authenticate();
        // The account is fetched from the backend first, changed here and then handed to OnLogin
        // in the shape of a reply, so the rule applies without any setting on the server.
        account["antiAddict"] = 1;
        // With 100 seconds played, the visitor is only warned and goes on to the agreement. With
        // 3600 his hour is used up and he is back at the login.
        Cache.Save(account["userID"].ToString(), new JObject { ["LoginTime"] = Client.System.NowTimeStamp, ["PlayedTime"] = played }.ToString());
        LoginManager.Ins.OnLogin(new JObject { ["code"] = 0, ["result"] = account }.ToString());
        game.Until(() => NoticeTip.TipDatas.Count > 0, 5);
        Assert.EndsWith(text, NoticeTip.TipDatas[0].Content);
        game.Tap(answer);
        game.Until(() => UI.Load.CurrentLoad == next, 10);
    }

    [Fact]
    public void Reminders_come_at_their_hours_unless_switched_off()
    {
        using var game = new GameHost();
        var shown = new List<string>();
        Reminders.Shown += shown.Add;
        // 17.99 hours is 17:59:24, so six o'clock comes 36 seconds later, well inside the 120
        // played below. The same holds for 19.99 and eight o'clock.
        game.Time.SetUtcNow(game.Time.GetUtcNow().Date.AddHours(17.99));
        game.Login();
        // This switches the six o'clock reminder off, as the GetStatus check at the end confirms.
        Client.Notification.ChangeStatus(NotificationType.Eighteen_Clock);
        game.Play(120, step: 1);
        Assert.Empty(shown);
        game.Time.SetUtcNow(game.Time.GetUtcNow().Date.AddHours(19.99));
        game.Play(120, step: 1);
        Assert.Equal("秘境猎魔开启，快来拯救世界吧！", Assert.Single(shown));
        // The machine sleeps for some days.
        game.Time.SetUtcNow(game.Time.GetUtcNow().AddDays(4));
        game.Play(10, step: 1);
        // One reminder came before the sleep and one after it: the days slept through are not made
        // up one by one.
        Assert.Equal(2, shown.Count(text => text == shown[0]));

        // The choice is the player's own and holds in his next session.
        game.Logout();
        game.Login();
        Assert.False(Client.Notification.GetStatus(NotificationType.Eighteen_Clock));
        Assert.True(Client.Notification.GetStatus(NotificationType.Twenty_Clock));
    }

    /// <summary>
    /// Answers like a device whose functions go by other names. The client first asks for the name
    /// behind a number and then calls that name, and Calls records each operation so that repeats
    /// can be counted.
    /// </summary>
    private sealed class Phone(Dictionary<string, object?> answers) : INativeObject
    {
        public List<string> Calls { get; } = [];

        public object? Call(string operation, params object[] args)
        {
            Calls.Add(operation);
            // getFunc with 1 gives f1, which is then looked up in answers; a name missing there
            // yields null. Number 5 gets an empty name, which makes one function count as absent.
            // f0 hands back the phone itself, so later calls land here too.
            return operation switch
            {
                "loadAll" => null,
                "getV" => "a.b.Bridge",
                "getFunc" when (int)args[0] == 5 => "",
                "getFunc" => "f" + args[0],
                "f0" => this,
                _ => answers.GetValueOrDefault(operation),
            };
        }
    }

    [Fact]
    public void A_device_is_asked_by_its_own_names()
    {
        using var game = new GameHost();
        // Names and IDs remembered from an earlier device have to go before the phone is put in
        // place.
        Statics.Reset();
        var phone = new Phone(new() { ["f1"] = " 00000000-0000-0000-0000-000000000000 ", ["f4"] = "wifi", ["f15"] = true });
        NativeLayer.Use(_ => phone);
        var id = SDKManager.GetDeviceID();
        Assert.Equal(32, id.Length);
        Assert.Equal(id, SDKManager.GetDeviceID());
        // The ID was requested twice, but the phone was asked once: the second answer comes from
        // what was kept.
        Assert.Single(phone.Calls, "f1");
        Assert.True(SDKManager.IsSupport("Login"));
        Assert.False(SDKManager.IsWifi());
        Assert.Equal("NativeFunc getWifiLevel not found", Assert.Throws<MissingMethodException>(() => SDKManager.GetWifiLevel()).Message);
    }

    [Fact]
    public void Servers_stand_in_sections_of_ten_with_the_newest_on_top()
    {
        using var game = new GameHost();
        game.PassStart();
        for (int i = 0; i < 25; i++) Client.Network.ServerList.Add(new ServerInfo { ID = $"{i + 1}", Name = "城", Index = i });
        UI.Load.ShowUI<ServerList>(ServerList.ThisInfo);
        game.Play(2);
        // Section titles end in 区, while the labels of servers end in their name, so this picks
        // out the titles.
        var sections = ShownElements.Texts.Where(text => text.EndsWith('区')).ToList();
        // 25 servers make two full sections and one of five. The newest section is open at first,
        // hence the five labels counted next.
        Assert.Equal(["021--025区", "011--020区", "001--010区"], sections);
        Assert.Equal(5, ShownElements.Texts.Count(text => text.EndsWith("区 城")));
        game.Tap("001--010区");
        game.Tap("3区 城");
        Assert.Equal("3", Client.Network.NowServer!.ID);
        Assert.Equal(UIType.Load_EnterServer, UI.Load.CurrentLoad);
    }
}
