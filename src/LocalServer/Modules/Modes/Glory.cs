namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Glory : Module
{
    public JsonArray GetTeam(Player me) => [me.TeamOf("Glory")];
}
