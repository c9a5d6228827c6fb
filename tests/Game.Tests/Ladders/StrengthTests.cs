/*
 * Changes one path of a hero's growth in the server's data and compares how much the server's
 * estimate and the client's battle power rise. The client's total is read first, the server's gain
 * is measured around the change, and a restart with a new login makes the client load the new
 * state.
 */
namespace Tests.Ladders;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;
using LocalServer.Game;

/// <summary>Residents' attacks are decided by the server's estimate, so no way of growing may be missing from it.</summary>
[Collection("client")]
public sealed class StrengthTests
{
    private const int Lead = 8001001;

    [Theory]
    [InlineData("Meridian", """{"MeridianRank": 3, "Level": 5, "StoneCount": 0}""")]
    [InlineData("Meridian", """{"MeridianRank": 5, "Level": 0, "StoneCount": 0}""")]
    [InlineData("Mantra", """{"3": {"ID": 3, "Level": 20, "Exp": 0, "Buff": {"742005": 20, "742006": 12}}}""")]
    [InlineData("SpecSkill", "6")]
    [InlineData("Gems", "[60604, 60615, 60623]")]
    public void The_server_sees_about_as_much_in_a_path_of_growth_as_the_client(string path, string state)
    {
        using var game = new GameHost();
        game.Begin(level: 20, Population.None);
        game.Login();
        var (counted, estimated) = (Client.Me.GetTotalBattlePower(), 0);
        game.OnServer(me =>
        {
            // Gems belong to a piece of equipment, here the hero's first; the other paths sit on
            // the hero itself.
            var hero = me.Hero(Lead);
            var before = Strength.Full(hero, me.World.Tables);
            (path == "Gems" ? hero["Equip"]![0]! : hero)[path] = JsonNode.Parse(state);
            estimated = Strength.Full(hero, me.World.Tables) - before;
        });
        game.Restart();
        game.Login();
        // Comparing gains cancels whatever the two totals differ by from the start. If the client
        // gains 1000, the server may see 800 to 1010; a path missing from the estimate would give
        // 0.
        Assert.InRange((double)estimated / (Client.Me.GetTotalBattlePower() - counted), 0.8, 1.01);
    }
}
