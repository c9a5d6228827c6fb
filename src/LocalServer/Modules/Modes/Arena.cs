namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Arena : Module
{
    public JsonArray GetTeam(Player me) => [me.TeamOf("Arena")];

    public void SyncDefencePower(Player me, int power) => me.Private["DefencePower"] = Math.Max(0, power);

    /// <summary>The own place, the places above, and what admirers left. The ladder is still empty.</summary>
    public JsonArray GetLeaderBoard(Player me, int power = 0) => [0, new JsonArray(), 0];
}
