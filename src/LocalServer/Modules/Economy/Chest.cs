namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Chest : Module
{
    /// <summary>The chest in a slot and when its wait began; an empty slot says nothing.</summary>
    public JsonArray Refresh(Player me, int slot) => [me.Private.Object("Chests").Object(slot.ToString()).DeepClone()];
}
