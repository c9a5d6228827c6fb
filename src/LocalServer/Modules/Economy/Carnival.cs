namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>No carnival runs.</summary>
internal sealed class Carnival : Module
{
    public JsonArray GetCarnival(Player me, JsonArray held) => [new JsonObject(), new JsonObject(), false];
}
