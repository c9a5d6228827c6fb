/*
 * Sets up the player for the tests of growth and gives them their common steps. A test calls Enter
 * first, which builds the saved state, logs in and starts to record events; Win then adds items in
 * mid-game and Raised reads the events back. TheServerAgrees usually ends a test: it logs in anew
 * and compares what the client knows. xUnit makes a new instance for each test, so the game and
 * the events are never shared.
 */
namespace Tests.Growth;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using Tests.Heroes;

/// <summary>A player to whom all paths are open, and whose first hero hasn't set foot on any.</summary>
[Collection("client")]
public abstract class GrowthTest : IDisposable
{
    protected const int Lead = 8001001, Gem = 102, Lock = 30601, Dust = 31201, Common = 40201, OwnStone = 18001;
    protected const long Gold = 1_000_000;

    protected readonly GameHost game = new();
    private readonly List<(EventEnum Type, object?[] Args)> events = [];

    /// <summary>
    /// Looked up on each use, so it also gives the right hero after a restart.
    /// </summary>
    protected static HeroInfo Hero => Client.Me.GetMyHero(Lead)!;
    protected static int Amount(int item) => Client.Item.Item(item)!.NowAmount;

    public void Dispose() => game.Dispose();

    protected void Enter(params (int Item, int Amount)[] items) => Enter(_ => { }, items);

    protected void Enter(Action<JsonObject> adjust, params (int Item, int Amount)[] items)
    {
        var state = Belongings.Player(Gold, 1_100_000, [Belongings.Hero(Lead)], items);
        state["Campaign"] = new JsonObject { ["Team"] = new JsonArray(Lead) };
        // Runs before the game begins, so a test can still replace parts of the state, such as the
        // hero or his meridian.
        adjust(state);
        game.Begin(state);
        game.Login();
        MainUI.Show();
        // Added after the login, so events raised by the login itself are not in the list.
        Client.EventMgr.AddListener(EventEnum.AllEvent, (type, args) => events.Add((type, args)));
        game.Until(() => Hero.NotifyEnabled);
    }

    /// <summary>The arguments of each time that an event was raised.</summary>
    protected List<string> Raised(EventEnum type) => [.. events.Where(e => e.Type == type).Select(e => string.Join(' ', e.Args))];

    /// <summary>Sends the player an item, as a reward would.</summary>
    protected void Win(int item, int amount)
    {
        JsonArray amounts = [];
        // The server books the item first and its receipt is then applied to the client, so both
        // hold the same amount. Either half alone would make TheServerAgrees fail.
        game.OnServer(me => amounts = new LocalServer.Game.Receipt(me).Give(item, amount).Amounts());
        Client.Bag.ApplyItemAmount(NorPlugin.Data.Json.JToken.Parse(amounts.ToJsonString())!.AsArray());
    }

    protected void TheServerAgrees()
    {
        // An answer still on its way could change the client after the snapshot, so all of them
        // are awaited first.
        game.WaitForAnswers();
        var known = Everything();
        game.Restart();
        game.Login();
        Assert.Equal(known, Everything());
    }

    /// <summary>
    /// One text for all that must outlive a login. Stacks at 0 are left out, so a used-up item
    /// equals one he never had.
    /// </summary>
    private static string Everything() => string.Join('\n',
    [
        .. Client.Me.GetMyHeros().Select(hero => $"{hero.toArray()} {hero.Meridian?.SoulStoneUsed} {hero.Meridian?.MeridianRank} {hero.BattlePoint}"),
        .. Client.Artifact.GetInfoSortByLevel(0).Select(copy => $"{copy.Data.ID}-{copy.Index} {copy.IsMain} {copy.Level}/{copy.Level.Exp} "
            + $"{string.Join(',', copy.Skills.Select(talent => talent?.ID))} {(copy.Data.IsMat ? "" : copy.MainSkill.GetDescription())}"),
        .. Client.Item.Items.Where(item => item.NowAmount > 0).Select(item => $"{item.ID}: {item.NowAmount}"),
    ]);
}
