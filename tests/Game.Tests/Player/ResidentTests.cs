/*
 * Checks that accounts the local server makes up, for the player and for the other residents, can
 * be read by the client's own classes and agree with them in level and strength. Each test makes
 * its own GameHost, prepares or asks the server directly and compares that with what the client
 * builds from it.
 */
namespace Tests.Player;

using GameClient;
using NorPlugin.Data.Json;

[Collection("client")]
public class ResidentTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    [InlineData(100)]
    public void An_account_begun_at_a_level_is_one_that_the_client_can_play(int level)
    {
        using var game = new GameHost();
        game.Begin(level, LocalServer.Population.None);
        game.OnServer(me => Assert.Empty(me.Mails));
        var power = 0;
        game.OnServer(me => power = me.Power);
        game.Login();

        Assert.Equal(level, (int)Client.Me.Level);
        // Server and client reckon strength separately, so the server's figure may lie between 80
        // and 105 percent of the sum over the client's heroes.
        Assert.InRange(power / (double)Client.Me.GetMyHeros().Sum(hero => hero.BattlePoint), 0.8, 1.05);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Every_resident_has_a_team_that_the_client_can_read()
    {
        using var game = new GameHost();
        game.Begin(level: 60);
        game.Login();
        var other = game.Join(level: 20);
        var board = other.Ask("Player.GetLeaderBoard")[1]!.AsArray();
        Assert.Equal(100, (int)board[0]!["Level"]!);
        Assert.Contains(board, row => (string?)row!["ID"] == game.PlayerId);

        List<string> opponents = [];
        // Turned into text on the server's side, so that the client reads plain JSON and shares no
        // object with it.
        game.OnServer(me => opponents.AddRange(me.World.ResidentCards.Select(card => me.World.Look(card.Id)!.AsOpponent("Arena").ToJsonString())));
        Assert.Equal(150, opponents.Count);
        foreach (var json in opponents.Select(text => JObject.Parse(text)!))
        {
            var info = new PlayerInfo();
            info.InitInfo(json);
            Assert.True(info.isRobot);
            Assert.NotEmpty(json["Team"].AsArray());
            // No hero may be above the level of his own player.
            Assert.All(json["Team"].AsArray(), hero => Assert.InRange((int)new HeroInfo(hero.AsObject()).Level, 1, (int)info.Level));
        }
        Assert.Empty(game.Errors);
    }
}
