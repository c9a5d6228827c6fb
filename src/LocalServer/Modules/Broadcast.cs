/*
 * Answers a request for messages with an empty list.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

sealed class Broadcast : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];
}
