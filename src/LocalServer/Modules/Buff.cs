/*
 * Returns the account's buffs when the source is 0 (Vip), and refuses any other source.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Skills that strengthen the whole account.</summary>
sealed class Buff : Module
{
    enum Source { Vip }

    public JsonArray UpdateBuff(Player me, int source) =>
        source == (int)Source.Vip ? [me.Buffs()] : throw new Refusal("请求参数错误！");
}
