/*
 * Keeps private talks in the parts of the players themselves, under the partner's id. Send checks
 * the black lists on both sides, stores the line in both copies through Keep and pushes it to both
 * partners. ReadSession and CloseSession touch only the caller's copy. A player's line also queues
 * an answer from the partner on the agenda.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Each of two partners has a copy of their talk, so that one may delete his.</summary>
internal sealed class PrivateChat : Module
{
    private const int MostTalks = 50, AnswerSeconds = 4;

    private sealed class Talk
    {
        /// <summary>
        /// Lines later than this time are unread for the owner of the copy.
        /// </summary>
        public long ReadLast { get; set; }
        public List<ChatLine> Lines { get; set; } = [];
    }

    private sealed class Talks { public Dictionary<string, Talk> With { get; set; } = []; }

    public JsonArray GetMsg(Player me) =>
    [
        me.Part<Talks>().With.ToJson(talk => new JsonObject
        {
            ["Player"] = World.Card(talk.Key)?.ToJson(),
            ["ReadLast"] = talk.Value.ReadLast,
            ["List"] = talk.Value.Lines.ToJson(line => line.ToJson("PlayerID", line.Player)),
        }),
    ];

    [Needs("Chat")]
    public void Send(Player me, Player partner, JsonObject message)
    {
        Check.That(partner.Id != me.Id && !World.Get<Friend>().HasBlocked(me, partner.Id));
        // The refusal carries IsBlack, so the client can tell this case from other refusals.
        if (World.Get<Friend>().HasBlocked(partner, me.Id)) throw new Refusal("对方拒收了您的消息！") { Values = [new JsonObject { ["IsBlack"] = true }] };
        var line = ChatLine.Read(me, message);
        Keep(me, partner, line);
        Keep(partner, me, line);
        me.Push("PrivateChat.OnMsg", null, partner.Id, line.Text, Now, line.Attachment.Copy());
        partner.Push("PrivateChat.OnMsg", me.Card(), me.Id, line.Text, Now, line.Attachment.Copy());
        // An answer goes through Send as well; without this test it would call for another answer,
        // and so on.
        if (!me.IsResident) World.Agenda.Ask(partner.Id, AnswerSeconds, "PrivateChat.Send", me.Id, ChatLine.Words(World.Phrase("Answer")));
    }

    public void ReadSession(Player me, string partner)
    {
        if (me.Part<Talks>().With.TryGetValue(partner, out var talk)) talk.ReadLast = Now;
    }

    public void CloseSession(Player me, string partner) => me.Part<Talks>().With.Remove(partner);

    private void Keep(Player owner, Player partner, ChatLine line)
    {
        // Residents keep no copy, so talks with them are stored on the player's side alone.
        if (owner.IsResident) return;
        var talks = owner.Part<Talks>().With;
        if (!talks.TryGetValue(partner.Id, out var talk))
        {
            // A 51st partner displaces the talk whose last line is oldest. Lines[^1] exists
            // because a new talk gets its first line right below.
            if (talks.Count >= MostTalks) talks.Remove(talks.MinBy(old => old.Value.Lines[^1].Time).Key);
            talks[partner.Id] = talk = new Talk();
        }
        talk.Lines = [.. talk.Lines.Append(line).TakeLast(ChatLine.Kept)];
        // Writing counts as having read the talk; a line from the partner leaves the mark where it
        // was.
        if (line.Player == owner.Id) talk.ReadLast = Now;
    }
}
