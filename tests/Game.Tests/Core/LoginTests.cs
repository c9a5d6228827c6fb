/*
 * Logs a player in against the local server and checks that the modules come up without errors,
 * also when a push arrives meanwhile.
 */
namespace Tests.Core;

using GameClient;
using NorPlugin.Data.Json;

[Collection("client")]
public class LoginTests
{
    [Fact]
    public void A_player_logs_in_and_the_modules_come_up_in_order()
    {
        using var game = new GameHost();
        game.Login();
        Assert.True(Client.Inited);
        Assert.Empty(game.Errors);
        game.Play(5);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_push_that_comes_while_the_modules_come_up_waits_for_its_own()
    {
        using var game = new GameHost();
        game.LoginAccount();
        int letters = 0;
        Client.EventMgr.AddListener(EventEnum.System_NewMail, (_, _) => letters++);
        Client.Network.DoLoginGameServer(null);
        // The letter must be sent after loading has begun and before Inited; exactly one event
        // shows it was neither lost nor repeated.
        game.Until(() => Engine.Screen.IsHurrying);
        game.OnServer(me => me.SendMail("早", "来得太早的信"));
        game.Until(() => Client.Inited);
        Assert.Equal(1, letters);
    }
}
