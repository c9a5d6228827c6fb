namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Guild : Module
{
    /// <summary>Whether somebody waits to be let in. Nobody has a guild to join.</summary>
    public JsonArray IsNewRequest(Player me) => [false];
}
