namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>No event runs.</summary>
internal sealed class Activity : Module
{
    public JsonArray QueryActivity(Player me, JsonArray held) => [ActivityShop.Gone(held), new JsonObject()];
}
