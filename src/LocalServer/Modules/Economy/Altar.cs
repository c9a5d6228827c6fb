namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Altar : Module
{
    /// <summary>Last free call, free calls today, calls toward the guarantee, and whether the next ten-call is the first ever and today.</summary>
    public JsonArray GetFreeState(Player me, int altar)
    {
        var state = me.Private.Object("Altar").Object(altar.ToString());
        return
        [
            state.Long("LastFreeTime"), me.Today.Int($"Altar_{altar}_FreeCall"), state.Int("Calls"),
            !state.Bool("HasCalled"), !state.Bool("HasCalled10"), state.Int("Day") != World.Today,
        ];
    }
}
