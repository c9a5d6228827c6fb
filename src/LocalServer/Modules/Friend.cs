/*
 * Turns the id lists in a player's private state into cards, leaving out ids for which the world
 * finds nobody or no card.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

sealed class Friend : Module
{
    public JsonArray GetMyFriends(Player me) => [Cards(me, "Friends"), Cards(me, "FriendRequests")];

    public JsonArray GetMyBlackFriends(Player me) => [Cards(me, "BlackList")];

    JsonArray Cards(Player me, string list) =>
        [.. me.Private.Array(list).Select(id => World.Find(id.AsText() ?? "")?.Card()).Where(card => card is not null)];
}
