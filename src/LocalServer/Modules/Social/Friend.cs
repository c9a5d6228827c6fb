namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Friend : Module
{
    public override long? Measure(Player me, string kind, string parameter) => kind == "FriendOwn" ? me.Private.Array("Friends").Count : null;

    public JsonArray GetMyFriends(Player me) => [Cards(me, "Friends"), Cards(me, "FriendRequests")];

    public JsonArray GetMyBlackFriends(Player me) => [Cards(me, "BlackList")];

    /// <summary>Leaves a request with another player, once.</summary>
    public void Request(Player me, string id)
    {
        if (World.Find(id) is not { } other || other == me)
            throw new Refusal("玩家不存在！");
        var requests = other.Private.Array("FriendRequests");
        if (!requests.Any(known => known.AsText() == me.Id))
            requests.Add(me.Id);
    }

    private JsonArray Cards(Player me, string list) =>
        [.. me.Private.Array(list).Select(id => World.Card(id.AsText() ?? "")?.ToJson()).Where(card => card is not null)];
}
