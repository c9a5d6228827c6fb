/*
 * Answers both requests for messages with an empty list, since it keeps none.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class Trumpet : Module
{
    public JsonArray GetNowMsg(Player me) => [new JsonArray()];

    public JsonArray GetHistoryMsg(Player me) => [new JsonArray()];
}
