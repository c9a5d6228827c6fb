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
}
