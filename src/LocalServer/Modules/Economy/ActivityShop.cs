namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>No event shop is open.</summary>
internal sealed class ActivityShop : Module
{
    public JsonArray QueryShop(Player me, JsonArray held) => [Gone(held)];

    public JsonArray GetLastRefreshTime(Player me, int shop) => [0];

    /// <summary>Everything that the client still holds from another time is withdrawn.</summary>
    public static JsonObject Gone(JsonArray held)
    {
        JsonObject changes = [];
        foreach (var entry in held.OfType<JsonArray>().Where(e => e.Count > 0))
            changes[entry[0].AsText() ?? ""] = null;
        return changes;
    }
}
