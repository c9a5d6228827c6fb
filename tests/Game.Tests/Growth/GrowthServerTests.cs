/*
 * Talks to the server directly, past the screens. One test sends requests that it has to refuse,
 * and the other reads the board of artifacts and checks it with the client's own classes. Players
 * made by Join send the requests, while the logged-in game supplies the client's tables and sums.
 */
namespace Tests.Growth;

using System.Text.Json.Nodes;
using GameClient;
using NorPlugin.Data.Json;

[Collection("client")]
public class GrowthServerTests
{
    [Fact]
    public void What_no_screen_would_send_is_refused()
    {
        using var game = new GameHost();
        game.Begin(level: 60, LocalServer.Population.None);
        game.Login();
        // Two players, because a request can fail for what it says or for who sends it: the
        // novice's level is too low for meridians at all.
        var (cheat, novice) = (game.Join(level: 60), game.Join(level: 10));
        (string Route, string Arguments)[] requests =
        [
            ("Hero.UpgradeTalent", "[8001001, 3]"), ("Hero.PutStone", "[8001001, -5]"), ("Hero.UpMeridianRank", "[8002001]"),
            ("Hero.MantraIntensify", "[8001001, 9, [[30401, 1]]]"), ("Hero.MantraIntensify", "[8001001, 1, [[32601, 1]]]"),
            ("Hero.MantraIntensify", "[8001001, 1, [[30401, -1]]]"), ("Hero.MantraIntensify", "[8001001, 1, [[30401, 20], [30401, 20]]]"),
            ("Hero.UpgradeMantraBuff", "[8001001, 1, 742006]"), ("Hero.UpgradeMantraBuff", "[8002001, 1, 742001]"),
            ("Hero.ActiveHistory", "[8001001, 0]"), ("Hero.ActiveHistory", "[8001001, 6]"),
            ("Artifact.SetMain", "[3007, 1]"), ("Artifact.SetMain", "[3001, 2]"),
            ("Artifact.Intensify", "[3002, 1, [[3002, 1]]]"), ("Artifact.Intensify", "[3002, 1, [[3001, 1]]]"),
            ("Artifact.Intensify", "[3001, 1, [[3007, 1], [3007, 1]]]"), ("Artifact.Intensify", "[3001, 1, []]"),
            ("Artifact.Breach", "[3001, 1, []]"), ("Artifact.ResetSkill", "[3002, 1, []]"), ("Artifact.ResetSkill", "[3001, 1, [0, 0]]"),
            ("Artifact.ResetSkill", "[3001, 1, [2]]"), ("Artifact.ExchangeSkill", "[3001, 1, 0, 0]"),
        ];
        // The cases include negative amounts, one item named twice, a sword that would eat itself
        // and an empty list. The clones are needed because a JsonNode that has a parent can't be
        // put into another array.
        foreach (var (route, arguments) in requests) cheat.Refused(route, [.. JsonNode.Parse(arguments)!.AsArray().Select(node => node!.DeepClone())]);
        Assert.Equal("经脉尚未开启！", novice.Refused("Hero.PutStone", 8001001, 1));

        // This request is granted. The breaches after it are then refused for what they name: four
        // tickets at once, or a potion meant for mantras.
        cheat.Ask("Artifact.Intensify", 3002, 1, new JsonArray(new JsonArray(3007, 1)));
        cheat.Refused("Artifact.Breach", 3002, 1, new JsonArray(31401, 31401, 31401, 31401));
        cheat.Refused("Artifact.Breach", 3002, 1, new JsonArray(30401));

        // Of too many stones it takes what he has, or what the rank has room for.
        Assert.Equal("[9,0,65,1]", cheat.Ask("Hero.PutStone", 8002001, 9999).ToJsonString());
    }

    [Fact]
    public void The_board_of_artifacts_is_in_the_order_of_the_clients_own_sums()
    {
        using var game = new GameHost();
        game.Begin(level: 60);
        game.Login();
        // The answer goes through text, because the client reads its own JToken and not the
        // server's JsonNode.
        var rows = JToken.Parse(game.Join(level: 10).Ask("Artifact.GetBattlePowerBoard")[1]!.ToJsonString())!.AsArray().Select(json =>
        {
            var row = new ArtifactBattlePowerLeaderInfo();
            row.InitInfo(json.AsObject());
            return row;
        }).ToList();
        // Without this, the checks of all rows would also pass on an empty board.
        Assert.True(rows.Count > 20);
        Assert.All(rows, row => Assert.Equal(row.BattlePower, row.Artifact!.GetBattlePoint()));
        // Comparing neighbours is enough for the whole order, and 0 is allowed, so equal rows may
        // stand side by side.
        Assert.All(rows.Zip(rows.Skip(1)), pair => Assert.True(pair.First.CompareTo(pair.Second) <= 0));
        Assert.Contains(rows, row => row.IsMe);
    }
}
