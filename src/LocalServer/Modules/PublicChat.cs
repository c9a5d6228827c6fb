/*
 * Answers GetMsg with an array holding one empty array, whoever asks.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

public sealed class PublicChat : Module
{
    public JsonArray GetMsg(Player me) => [new JsonArray()];
}
