namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The draws and packages of the mall; none is on offer.</summary>
internal sealed class Mall : Module
{
    public JsonArray InitLimitHero(Player me, int held = 0, int version = 0) => [null, 0, new JsonArray()];

    public JsonArray InitLuckyOne(Player me) => [];

    public JsonArray QueryPackage(Player me, JsonArray held) => [ActivityShop.Gone(held), new JsonObject()];
}
