/*
 * Answers GetMsg with one empty list, whoever asks.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class GuildChat : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];
}
