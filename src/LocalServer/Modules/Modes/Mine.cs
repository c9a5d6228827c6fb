namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Mine : Module
{
    public JsonArray GetTeam(Player me) => [me.TeamOf("Mine")];
}
