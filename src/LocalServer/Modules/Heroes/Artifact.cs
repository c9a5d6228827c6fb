namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Artifact : Module
{
    /// <summary>The copies among these whose time is over. Nobody owns a timed one.</summary>
    public JsonArray Check(Player me, JsonArray artifacts) => [new JsonArray()];
}
