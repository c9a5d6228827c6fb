/*
 * Runs the whole client against a local server, lets one request or one game connection fail, and
 * checks the message the player reads and that he can still go on. Most tests start from
 * BeforeTheGame, which brings a visitor to the screen with the enter button. A fault is queued on
 * game.Server right before the tap that sends the request, so the order of those two lines decides
 * which request is hit. Client and UI are static, so one host has to be disposed of before the
 * next is made.
 */
namespace Tests.Login;

using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Security;

/// <summary>What goes wrong between start and game is told in its own words, and there is a way on.</summary>
[Collection("client")]
public class FailureTests
{
    /// <summary>
    /// NoNetwork is expected when the connection is closed or dropped, Nonsense when an answer
    /// arrives from the backend but can't be read.
    /// </summary>
    private const string NoNetwork = "网络访问异常，请检查网络连接是否正常！", Nonsense = "通信数据异常，请稍后再试！";

    /// <summary>A visitor who has agreed to everything and stands before the game.</summary>
    private static GameHost BeforeTheGame()
    {
        var game = new GameHost(settings => settings["IgnoreUpdate"] = true);
        game.Tap("游客登录");
        game.Tap("继续");
        game.Tap("同意");
        game.See("进入游戏");
        // The host is handed over running, and the caller has to dispose of it.
        return game;
    }

    [Fact]
    public void A_mistyped_account_leaves_the_visitor_his_way_in()
    {
        using var game = BeforeTheGame();
        // The ID is noted before the logout, because Info describes whoever logs in next.
        int visitor = Client.Login.Info.UserID;
        Client.Login.Logout();
        game.Type("inpAccount", "nobody");
        game.Tap("登录");
        game.See("账号或密码错误！");
        game.Tap("游客登录");
        game.See("进入游戏");
        Assert.Equal(visitor, Client.Login.Info.UserID);
    }

    [Fact]
    public void A_new_account_leaves_the_visitor_his_way_in()
    {
        using var game = BeforeTheGame();
        int visitor = Client.Login.Info.UserID;
        Client.Login.Logout();
        game.See("inpPassword");
        Client.Login.Register("yunxia", "qingshan1");
        game.See("进入游戏");
        Assert.NotEqual(visitor, Client.Login.Info.UserID);
        Client.Login.Logout();
        game.Tap("游客登录");
        game.Tap("继续");
        game.See("进入游戏");
        Assert.Equal(visitor, Client.Login.Info.UserID);
    }

    [Theory]
    [InlineData(Fault.Close, NoNetwork)]
    [InlineData(Fault.Drop, NoNetwork)]
    [InlineData(Fault.Garble, Nonsense)]
    public void A_backend_that_fails_is_asked_again(Fault fault, string text)
    {
        using var game = BeforeTheGame();
        game.ExpectLosses();
        game.Expect("JsonReaderException");
        game.Server.HttpFaults.Next(fault);
        game.Tap("换区");
        game.See(text);
        // The fault is queued a second time so that the first retry fails too. The second retry
        // finds none waiting and brings up the server list.
        game.Server.HttpFaults.Next(fault);
        game.Tap("重试");
        game.See(text);
        game.Tap("重试");
        game.Tap("1区 青云直上");

        // The same on the way into the server, where only one question is asked.
        game.Server.HttpFaults.Next(fault);
        game.Tap("进入游戏");
        game.See("获取配置信息出错！");
        game.Tap("重试");
        game.Until(() => Client.Inited);
    }

    [Fact]
    public void A_login_that_fails_leaves_the_form_as_it_was()
    {
        using var game = new GameHost(settings => settings["IgnoreUpdate"] = true);
        game.ExpectLosses();
        game.Type("inpAccount", "yunxia");
        game.Tap("登录");
        game.See("请输入密码");
        game.Type("inpPassword", "qingshan1");
        // Nothing is typed between the rounds, so each login uses what the last failure left in
        // the form. Fault.None stands for a working backend: it knows no such account here and
        // says so.
        foreach (var (fault, text) in new[] { (Fault.Drop, NoNetwork), (Fault.Garble, "未知错误信息"), (Fault.None, "账号或密码错误！") })
        {
            game.Server.HttpFaults.Next(fault);
            game.Tap("登录");
            game.See(text);
            Assert.Equal("yunxia", UI.Load.GetBaseUI<LoginUI>(UIType.Load_Login)!.inpAccount.Value);
        }
    }

    [Fact]
    public void A_silent_or_senseless_game_server_can_be_tried_again()
    {
        using var game = BeforeTheGame();
        game.Expect("OnMessage format error", "FormatException");
        // This fault sits on the game server's socket and not on HTTP. Although the reply is
        // senseless, the player is told of the network; the format error is named only in the
        // Expect above.
        game.Server.GameFaults.Next(Fault.Garble);
        game.Tap("进入游戏");
        game.See(NoNetwork);
        game.Tap("重试");
        game.Until(() => Client.Inited);
    }

    [Fact]
    public void Only_one_device_plays_an_account()
    {
        using var game = BeforeTheGame();
        game.ExpectLosses();
        game.Tap("进入游戏");
        game.Until(() => Client.Inited);
        // Info.Password goes in as the digest and is posted as it is, so the second login needs no
        // plain password.
        Play(game, Client.Login.Info.Account, Client.Login.Info.Password, Client.Network.NowServer!.UUID);
        game.See("您的账号在其他设备上登录！");
        game.CountAnew();
        game.Tap("确定");
        game.See("inpAccount");
        game.Play(5);
        // The two would take turns for ever if the device logged in by itself.
        Assert.Equal(UIType.Load_Login, UI.Load.CurrentLoad);
        game.Tap("登录");
        game.Tap("进入游戏");
        game.Until(() => Client.Inited);
    }

    /// <summary>The account enters the server from elsewhere.</summary>
    private static void Play(GameHost game, string account, string digest, string server)
    {
        // The thread blocks on each step below, so no frame of the game runs until the other login
        // has been answered.
        using var http = new HttpClient();
        var form = new FormUrlEncodedContent([new("account", account), new("password", digest)]);
        var reply = http.PostAsync(game.Server.BackendUrl + "/login?c=Player&a=login", form).Result.Content.ReadAsStringAsync().Result;
        var result = JsonNode.Parse(reply)!["result"]!;
        using var socket = new ClientWebSocket();
        socket.ConnectAsync(new Uri($"ws://127.0.0.1:{game.Server.Port}"), default).Wait();
        // The server goes in as a number, the user ID and token as text from the login reply. The
        // whole packet is encrypted before it is sent.
        var login = new JsonObject
        {
            ["id"] = 0,
            ["M"] = "System",
            ["A"] = "Login",
            ["P"] = new JsonArray(int.Parse(server), result["userID"]!.ToString(), result["token"]!.ToString(), 1, "", 1),
        };
        var text = AESUtil.Encrypt(login.ToJsonString(), AESKey.Key("PackKey"), AESKey.IV("PackKey"));
        socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default).Wait();
        // Waiting for one message keeps the socket open until the server has answered the login.
        // What it says is ignored, and leaving the method closes the socket.
        socket.ReceiveAsync(new byte[1 << 16], default).Wait();
    }
}
