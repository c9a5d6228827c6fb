namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Entering the game and what belongs to no feature. The tokens are checked before these run.</summary>
public sealed class SystemModule : Module
{
    public JsonArray Login(Player me) => [me.Snapshot(), World.Now];

    public void ReConnect(Player me) { }

    public JsonArray TimeStamp(Player me) => [World.Now];
}
