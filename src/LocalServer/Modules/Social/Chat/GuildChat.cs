/*
 * Runs one chat room for each guild, stored under the guild's id. Send requires a guild, stores
 * the line and pushes it to the members. Residents of the guild speak through the same Send,
 * queued on the agenda either as an answer to a player or from a habit. When a player is muted,
 * his lines are taken back from the guild he is in.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class GuildChat : Module, IHears<Muted>
{
    private const int AnswerChance = 60, AnswerSeconds = 8;

    public JsonArray GetMsg(Player me) => [World.Get<Guild>().Of(me) is { } guild ? World.History(RoomOf(guild)) : new JsonArray()];

    [Needs("Chat")]
    public void Send(Player me, JsonObject message)
    {
        var guild = World.Get<Guild>().Require(me);
        World.Say(RoomOf(guild), ChatLine.Read(me, message), "GuildChat.OnMsg", guild.Members.Keys);
        // Only players are answered; otherwise residents would go on answering one another.
        if (!me.IsResident && Dice.Chance(AnswerChance)) LetSomebodySpeak(me, "Answer");
    }

    public override void Plan(Agenda agenda) => agenda.Habit(seconds: 600, me => LetSomebodySpeak(me, "Guild"));

    void IHears<Muted>.Hear(Muted news)
    {
        if (World.Look(news.Player) is { } player && World.Get<Guild>().Of(player) is { } guild)
            World.TakeBack(RoomOf(guild), player.Id, "GuildChat.OnDeleteByID", guild.Members.Keys);
    }

    private static string RoomOf(GuildRecord guild) => $"Guild{guild.Id}";

    private void LetSomebodySpeak(Player me, string use)
    {
        if (World.Get<Guild>().Of(me)?.Members.Keys.Where(Residents.IsResident).ToList() is { Count: > 0 } residents)
            World.Agenda.Ask(Dice.Pick(residents), AnswerSeconds, "GuildChat.Send", ChatLine.Words(World.Phrase(use)));
    }
}
