namespace LocalServer;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Sets the scene for a test. None of this can be reached over the wire.</summary>
public sealed partial class Server
{
    private const string AsidePath = "/aside";

    /// <summary>The game server for a second player, whose messages <see cref="Received"/> and <see cref="Sent"/> leave out.</summary>
    public Uri AsideUrl => new($"ws://127.0.0.1:{Port}{AsidePath}");

    /// <summary>Counts for the worlds that nobody has entered or changed since the start.</summary>
    public Population Population { get => game.Population; set => game.Population = value; }

    /// <summary>A new account, logged in.</summary>
    public (string UserId, string Token) SignUp()
    {
        var (account, _) = accounts.Visit($"guest:{Guid.NewGuid()}", "侠客", isVisitor: false);
        return (account.UserId.ToString(), accounts.NewToken(account));
    }

    /// <summary>Makes a player one of a level, as <see cref="ServerOptions.StartLevel"/> does.</summary>
    public void Begin(int server, string player, int level) => Stage(server, world => Residents.BeginAt(world.Replace(player, []), level));

    /// <param name="state">As in the login snapshot.</param>
    public void Begin(int server, string player, JsonObject state) => Stage(server, world => world.Replace(player, Wire.ParseObject(Wire.Text(state))!));

    /// <summary>Reads or changes a player's stored state. His client learns of it at its next login.</summary>
    public void Edit(int server, string player, Action<JsonObject> edit) => Stage(server, world => edit(world.Enter(player).State));

    /// <summary>Returns when the request that is being answered has sent all its pushes.</summary>
    public void AwaitRest() => game.AwaitRest();

    /// <summary>Runs code of the server's own in a transaction.</summary>
    internal void Stage(int server, Action<World> change)
    {
        if (!game.Change(server, change)) throw new InvalidOperationException("The change was refused or failed; see the server's log.");
    }
}
