/*
 * Passes a line, limited to 60, to everyone online but its sender; none is kept, so GetMsg answers
 * empty.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class PublicChat : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];

    public void Send(Player me, JsonObject line) =>
        World.Push(World.Online.Except([me.Id]), "PublicChat.OnMsg", me.Card(), Check.Text(line.Text("Msg"), longest: 60), Now, null);
}
