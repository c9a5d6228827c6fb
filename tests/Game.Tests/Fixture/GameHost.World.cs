namespace Tests;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;
using NorPlugin.Pack.Socket;

/// <summary>Who the player is and who else is there. A world has no residents unless a test asks for them.</summary>
public sealed partial class GameHost
{
    private readonly List<OtherPlayer> others = [];
    private readonly HashSet<string> changedUnseen = [];
    private int world = 1;
    private bool isConcluded;

    public string PlayerId => Client.Login.Info.UserID.ToString();

    /// <summary>Lets the player own and be something before he enters a server for the first time.</summary>
    /// <param name="state">As in the login snapshot.</param>
    public void Begin(JsonObject state, string server = "1")
    {
        LoginAccount(server);
        Server.Begin(world, PlayerId, state);
    }

    /// <summary>Lets him begin as a resident of a level would, with a stocked bag. <see cref="Login"/> comes next.</summary>
    public void Begin(int level, Population population = Population.Quiet)
    {
        LoginAccount();
        Server.Population = population;
        Server.Begin(world, PlayerId, level);
    }

    /// <summary>Reads or changes what the server has stored of the player. The client learns of a change at its next login.</summary>
    public void Edit(Action<JsonObject> edit) => Unseen(() => Server.Edit(world, PlayerId, edit));

    /// <summary>Runs code of the server's own in a transaction, for the player: <c>game.OnServer(me => me.SendMail(…))</c>.</summary>
    internal void OnServer(Action<LocalServer.Game.Player> act) => Unseen(() => Server.Stage(world, place => act(place.Enter(PlayerId))));

    /// <summary>No stack has room left for one more, and no bag for another stack. The client learns of it at its next login.</summary>
    public void FillBags() => OnServer(me =>
    {
        foreach (var item in me.World.Tables["Item"].Where(item => me.Amount(item.Id) > 0 && !me.HasRoom(item, 1_000_000)).ToList())
            me.ChangeStack(item, item.Int("MaxAmount") * 100 - me.Amount(item.Id));
    });

    /// <summary>
    /// What client and server tell apart: an error of one of them, unless the test has changed it on the server alone. Each test ends with this look.
    /// </summary>
    public List<string> Differences()
    {
        if (!IsPlaying) return [];
        // What is due on the server happens first, and the client hears of it.
        Server.Stage(world, _ => { });
        for (int frames = 0; frames < 60 && (frames == 0 || IsAsking); frames++) Step();
        if (IsAsking) return [];
        Client.System.CheckDaytime();
        return [.. SharedFacts().Where(fact => !fact.IsAgreed && !changedUnseen.Contains(fact.Name)).Select(fact => $"{fact}")];
    }

    /// <summary>The look at the end of a test; later ones see nothing.</summary>
    internal void Conclude()
    {
        if (isConcluded) return;
        isConcluded = true;
        var differences = Differences();
        lock (Log) Log.AddRange(differences.Select(difference => $"Error: {difference}"));
    }

    private static bool IsPlaying => Client.Inited && WebSocketPack.Ins.IsAlive;
    private static bool IsAsking => WebSocketPack.Ins.IsSending || Client.DataPack.FindPack(_ => true) is not null;

    /// <summary>None for a player whom this server doesn't know.</summary>
    private List<SharedFact> SharedFacts()
    {
        List<SharedFact> facts = [];
        if (IsPlaying) Server.Stage(world, place => facts = place.Look(Client.Me.PlayerID) is { } me ? SharedFact.All(me) : []);
        return facts;
    }

    /// <summary>Notes which facts a change on the server concerns. The client hears of them at its next login.</summary>
    private void Unseen(Action change)
    {
        var before = SharedFacts().ToDictionary(fact => fact.Name, fact => fact.Held);
        change();
        changedUnseen.UnionWith(SharedFacts().Where(fact => before.GetValueOrDefault(fact.Name) != fact.Held).Select(fact => fact.Name));
    }

    /// <summary>A second account enters the player's server, after <see cref="Begin(int, Population)"/>.</summary>
    public OtherPlayer Join(int level)
    {
        others.Add(new OtherPlayer(this, world, level));
        return others[^1];
    }
}
