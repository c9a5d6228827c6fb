namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The activities of the table "Activity".</summary>
internal sealed class Activity : Module
{
    public JsonArray QueryActivity(Player me, JsonArray held)
    {
        var running = Offer.Running(World, "Activity");
        JsonObject states = [];
        foreach (var offer in running)
            states[$"{offer.Id}"] = StateOf(me, offer).Copy();
        return [Offer.Changes(held, running.Select(offer => offer.AsActivity(new() { ["Type"] = offer.Row.Int("Type") }))), states];
    }

    /// <summary>A player's lasting counters in one round of an activity.</summary>
    internal static JsonObject StatsOf(Player me, Offer offer) => StateOf(me, offer).Object("Stat");

    private static JsonObject StateOf(Player me, Offer offer) => me.Private.Object("Activity").Object($"{offer.Id}");
}
