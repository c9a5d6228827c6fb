namespace Tests;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;

/// <summary>Who the player is and who else is there. A world has no residents unless a test asks for them.</summary>
public sealed partial class GameHost
{
    private readonly List<OtherPlayer> others = [];
    private int world = 1;

    public string PlayerId => Client.Login.Info.UserID.ToString();

    /// <summary>Lets the player own and be something before he enters a server for the first time.</summary>
    /// <param name="state">As in the login snapshot.</param>
    public void Begin(JsonObject state, string server = "1")
    {
        LoginAccount(server);
        world = int.Parse(server);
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
    public void Edit(Action<JsonObject> edit) => Server.Edit(world, PlayerId, edit);

    /// <summary>Runs code of the server's own in a transaction, for the player: <c>game.OnServer(me => me.SendMail(…))</c>.</summary>
    internal void OnServer(Action<LocalServer.Game.Player> act) => Server.Stage(world, place => act(place.Enter(PlayerId)));

    /// <summary>A second account enters the player's server, after <see cref="Begin(int, Population)"/>.</summary>
    public OtherPlayer Join(int level)
    {
        others.Add(new OtherPlayer(this, world, level));
        return others[^1];
    }
}
