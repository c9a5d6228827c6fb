/*
 * Replies null and 0, as TurnModule does when no wheel runs.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>No wheel turns.</summary>
internal sealed class Turn : Module
{
    public JsonArray GetTurn(Player me, JsonArray held) => [null, 0];
}
