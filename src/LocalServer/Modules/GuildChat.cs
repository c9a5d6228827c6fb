/*
 * Answers a request for guild messages with one empty list, whoever asks.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

public sealed class GuildChat : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];
}
