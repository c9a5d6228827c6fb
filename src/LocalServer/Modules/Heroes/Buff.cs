/*
 * Answers with the player's buffs if the source is Vip, number 0, and refuses other numbers.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Skills that strengthen the whole account.</summary>
internal sealed class Buff : Module
{
    private enum Source { Vip }

    public JsonArray UpdateBuff(Player me, int source) =>
        source == (int)Source.Vip ? [me.Buffs()] : throw Refusal.BadRequest;
}
