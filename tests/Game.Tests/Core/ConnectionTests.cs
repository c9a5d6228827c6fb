/*
 * Tests how the client's connection to the game server fails, recovers and ends. A Relay between
 * the two plays an unreachable server, a server fault closes a live connection, and a raw
 * WebSocket logs in as a second device. The tests run the game with Until while the client notices
 * and reacts.
 */
namespace Tests.Core;

using System.Net.WebSockets;
using System.Text;
using GameClient;
using LocalServer;
using NorPlugin.Pack;
using NorPlugin.Security;

[Collection("client")]
public class ConnectionTests
{
    [Theory]
    [InlineData(Relay.Manner.Refuse)]
    [InlineData(Relay.Manner.StaySilent)]
    [InlineData(Relay.Manner.TalkNonsense)]
    public void A_player_reads_that_the_server_is_out_of_reach_and_tries_again(Relay.Manner manner)
    {
        using var game = new GameHost();
        game.ExpectLosses();
        game.Expect("Cannot connect to ws");
        using var relay = new Relay(game.Server.Port);
        relay.Behave(manner);
        game.LoginAccount();
        // NowServer is known only after the account login, so the address is turned to the relay
        // here, before the game login uses it.
        Client.Network.NowServer!.URL = $"ws://127.0.0.1:{relay.Port}";
        bool? done = null;
        Client.Network.DoLoginGameServer(success => done = success);
        // The first retry meets the same broken relay and must bring the message up again. Before
        // the second the relay starts to forward, so that one succeeds.
        for (int tries = 0; tries < 2; tries++)
        {
            game.Until(() => GameHost.IsShown("网络访问异常，请检查网络连接是否正常！"), step: 0.2f);
            if (tries == 1) relay.Behave(Relay.Manner.Forward);
            game.Tap("重试");
        }
        game.Until(() => done is not null, step: 0.1f);
        Assert.True(done);
        Assert.All(game.Errors, line => Assert.Contains("Cannot connect to ws://", line));
        Assert.InRange(game.Errors.Count(), 1, 3);
    }

    [Fact]
    public void A_dropped_connection_comes_back_with_its_session_even_while_the_game_stands_still()
    {
        using var game = new GameHost();
        game.Login();
        // The client's own requests may go into the connection while it closes.
        game.ExpectLosses();
        // Game time stands still, so reconnecting must not depend on scaled time.
        Engine.Clock.TimeScale = 0;
        game.Server.GameFaults.Next(Fault.Close);
        Client.DataPack.AddPack("System", "TimeStamp", showWaiting: false);
        // The loss has to be seen first. Otherwise the next wait would pass at once on the old
        // connection.
        game.Until(() => !Client.DataPack.Inited);
        game.Until(() => Client.DataPack.Inited, 3);
        bool? done = null;
        Client.DataPack.AddPack("System", "TimeStamp", onDone: success => done = success);
        game.Until(() => done is not null);
        Assert.True(done);
    }

    [Fact]
    public async Task The_servers_logout_leads_back_to_the_start_with_its_reason()
    {
        using var game = new GameHost();
        game.Login();
        game.ExpectLosses();
        var address = new Uri(Client.Network.NowServer!.URL);
        var account = game.Authenticate();
        using var otherDevice = new ClientWebSocket();
        await otherDevice.ConnectAsync(address, default);
        // The same account and token as the running client, sent as a hand-made, encrypted login
        // packet, which makes the server log out the first device.
        var login = new PackItem { id = 0, M = "System", A = "Login", P = [1, account["userID"].OptString(), account["token"], 1, "", 1] };
        var frame = AESUtil.Encrypt(login.ToJson().ToString(), AESKey.Key("PackKey"), AESKey.IV("PackKey"));
        long before = game.Server.Received;
        await otherDevice.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, true, default);
        // Waits until more requests are answered than had been received before the login was sent,
        // so the login itself has been dealt with.
        SpinWait.SpinUntil(() => game.Server.Answered > before, TimeSpan.FromSeconds(20));

        game.Until(() => GameHost.IsShown("您的账号在其他设备上登录！"));
        Assert.False(Client.Inited || Client.DataPack.Inited);
        Assert.Null(Client.System.DailyValue);
    }
}
