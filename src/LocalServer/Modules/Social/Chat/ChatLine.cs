/*
 * Holds what the chat channels share: the form of a line, the stored rooms and the sentences
 * residents speak. A message from a client or a resident goes through ChatLine.Read, which checks
 * it and rebuilds its attachment. Say then stores it in a ChatRoom under the room's name and
 * pushes it, History reads it back, and TakeBack removes it. Private talks use ChatLine but keep
 * their own lists.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed record ChatLine(string Player, string Text, long Time, JsonObject Attachment)
{
    public const int Kept = 30, Longest = 60;
    private const int Invitation = 1;

    public bool IsInvitation() => Attachment.Int("Type") == Invitation;

    /// <summary>What a client sends. No player speaks as the system, and none shows what he hasn't.</summary>
    public static ChatLine Read(Player me, JsonObject sent, bool mayInvite = false)
    {
        var given = sent["AttachInfo"] as JsonObject ?? [];
        var type = given.Int("Type");
        // Type 0, a plain line, is open to everybody; an invitation passes only where the caller
        // allows it, and any other number is refused.
        Check.That(type == 0 || type == Invitation && mayInvite);
        var attachment = new JsonObject { ["Type"] = type };
        // The links are built anew from the player's own data, and nothing else of the sent
        // attachment is taken over.
        if (given["HrefInfo"] is { } links) attachment["HrefInfo"] = new JsonArray(ChatLinks.Rebuild(me, links));
        return new ChatLine(me.Id, me.Say(sent.Text("Msg"), Longest), me.World.Now, attachment);
    }

    /// <summary>
    /// Words, Invite and Link build messages in the form a client sends, so that residents' lines
    /// pass through Read too.
    /// </summary>
    public static JsonObject Words(string text) => new() { ["Msg"] = text };

    public static JsonObject Invite(string text) => new() { ["Msg"] = text, ["AttachInfo"] = new JsonObject { ["Type"] = Invitation } };

    /// <summary>
    /// Emoji 7 gives the text "7" and the links [[1,[7]]], the nesting that ChatLinks.Rebuild
    /// expects.
    /// </summary>
    public static JsonObject Link(LinkKind kind, int id) =>
        new() { ["Msg"] = $"{id}", ["AttachInfo"] = new JsonObject { ["HrefInfo"] = new JsonArray(new JsonArray((int)kind, new JsonArray(id))) } };

    /// <summary>
    /// The attachment is copied because a JsonNode can have only one parent, and the same line is
    /// written out many times.
    /// </summary>
    public JsonObject ToJson(string senderKey, JsonNode? sender) =>
        new() { [senderKey] = sender, ["Msg"] = Text, ["Time"] = Time, ["AttachInfo"] = Attachment.Copy() };
}

/// <summary>The last lines of the world, or of a guild.</summary>
internal sealed class ChatRoom
{
    public List<ChatLine> Lines { get; set; } = [];
}

internal static class Chatting
{
    /// <summary>
    /// Lines whose speaker no longer has a card are skipped, which is why the card can be taken for
    /// granted in the next step.
    /// </summary>
    public static JsonArray History(this World world, string room) =>
        (world.Read<ChatRoom>(room)?.Lines ?? []).Where(line => world.Card(line.Player) is not null)
        .ToJson(line => line.ToJson("Player", world.Card(line.Player)!.ToJson()));

    /// <summary>Keeps a line and pushes it; the speaker gets it without a sender.</summary>
    public static void Say(this World world, string room, ChatLine line, string push, IEnumerable<string> listeners)
    {
        var kept = world.Change<ChatRoom>(room);
        // With 30 lines kept, the next one pushes out the oldest.
        kept.Lines = [.. kept.Lines.Append(line).TakeLast(ChatLine.Kept)];
        world.Push([line.Player], push, null, line.Text, line.Time, line.Attachment.Copy());
        world.Push(listeners.Except([line.Player]), push, world.Card(line.Player)!.ToJson(), line.Text, line.Time, line.Attachment.Copy());
    }

    /// <summary>Removes a player's lines, also from the screens of those who listen.</summary>
    public static void TakeBack(this World world, string room, string player, string push, IEnumerable<string> listeners)
    {
        world.Change<ChatRoom>(room).Lines.RemoveAll(line => line.Player == player);
        world.Push(listeners, push, player);
    }

    /// <summary>Something for a resident to say.</summary>
    public static string Phrase(this World world, string use) => world.Dice.Pick(world.Phrases(use));

    public static List<string> Phrases(this World world, string use) =>
        [.. world.Tables["ChatPhrase"].Where(row => row.Text("Use") == use).Select(row => row.Text("Text"))];

    /// <summary>
    /// Null when no resident has reached the level; the count is tested first because there must be
    /// something to pick from.
    /// </summary>
    public static Player? AnyResident(this World world, int leastLevel) =>
        world.ResidentCards.Where(card => card.Level >= leastLevel).ToList() is { Count: > 0 } cards ? world.Look(world.Dice.Pick(cards).Id) : null;
}
