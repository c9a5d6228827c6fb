/*
 * Keeps the latest lines said in the boss room and passes new ones on to those who watch. Send
 * stores and pushes a line, GetMsg returns the stored ones without those of players the reader has
 * blocked, and a Muted notice removes what that player has said.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>What is said in the room of the world boss.</summary>
internal sealed class BossChat : Module, IHears<Muted>
{
    private const int Kept = 30, LongestLine = 60;

    private sealed record Line(string Player, string Text, long Time);

    private sealed class History { public List<Line> Lines { get; set; } = []; }

    public JsonArray GetMsg(Player me) =>
    [
        (World.Read<History>()?.Lines ?? []).Where(line => !World.Get<Friend>().HasBlocked(me, line.Player))
            .ToJson(line => new JsonObject { ["Player"] = World.Card(line.Player)?.ToJson(), ["Msg"] = line.Text, ["Time"] = line.Time }),
    ];

    [Needs("WorldBoss")]
    public void Send(Player me, JsonObject message)
    {
        var line = new Line(me.Id, me.Say(message.Text("Msg"), LongestLine), Now);
        var history = World.Change<History>();
        history.Lines = [.. history.Lines.Append(line).TakeLast(Kept)];
        // The speaker gets his line with null in place of his card and is left out of the next
        // push, so it reaches him once.
        me.Push("BossChat.OnMsg", null, line.Text, Now);
        World.Push(World.Get<WorldBoss>().Watching.Except([me.Id]), "BossChat.OnMsg", me.Card(), line.Text, Now);
    }

    void IHears<Muted>.Hear(Muted news)
    {
        // Watchers are told only if a line was really removed.
        if (World.Change<History>().Lines.RemoveAll(line => line.Player == news.Player) > 0)
            World.Push(World.Get<WorldBoss>().Watching, "BossChat.OnDeleteByID", long.Parse(news.Player));
    }
}
