/*
 * Drops expired stacks of the named items and replies with their amounts.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

sealed class Bag : Module
{
    /// <summary>Takes back what has passed its time.</summary>
    public JsonArray CheckItem(Player me, JsonArray items)
    {
        Receipt receipt = new(me);
        // At most 1000 different ids are looked at; an entry that isn't a number becomes id 0.
        foreach (var id in items.Select(i => i.AsLong()).Distinct().Take(1000))
            if (World.Tables.Find("Item", (int)(id ?? 0)) is { } item)
            {
                me.DropExpired(item);
                receipt.Note(item);
            }
        return [receipt.Amounts()];
    }
}
