namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

public sealed class Broadcast : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];
}
