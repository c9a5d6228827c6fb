namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Shop : Module
{
    /// <summary>Shops fill up again at fixed hours of the day.</summary>
    public JsonArray GetLastRefreshTime(Player me, int shop)
    {
        var hours = Tables.Find("Shop", shop)?.Text("AutoRefresh").Split('|', StringSplitOptions.RemoveEmptyEntries) ?? [];
        var times = hours.Select(int.Parse).SelectMany(h => new[] { World.Midnight + h * 3600L, World.Midnight + (h - 24) * 3600L });
        return [times.Where(t => t <= Now).DefaultIfEmpty(0).Max()];
    }
}
