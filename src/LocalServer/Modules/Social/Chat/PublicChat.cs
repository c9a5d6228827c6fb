/*
 * Runs the one room that everybody online hears. Players come in through Send, which enforces the
 * pause between lines and the rules for guild invitations. Residents fill the room at Populate and
 * speak by habit through Chatter; both go straight to Say, past those limits, though their lines
 * are still read by ChatLine.Read. A mute removes the player's lines from the room and from the
 * screens.
 */
namespace LocalServer.Modules;

using System.Globalization;
using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The channel of the world.</summary>
internal sealed class PublicChat : Module, IHears<Muted>
{
    private const string Room = "World";

    /// <summary>The client waits ten seconds; a line may be held up on its way.</summary>
    private const int Interval = 10, Slack = 2;
    private const int TalkativeLevel = 10, FirstLines = 6, EmojiChance = 15, HeroChance = 8, InvitationChance = 15, CodeChance = 6;

    private sealed class Speaker
    {
        public long LastLine { get; set; }
        public long LastInvitation { get; set; }
    }

    public JsonArray GetMsg(Player me) => [World.History(Room)];

    [Needs("Chat.World")]
    public void Send(Player me, JsonObject message)
    {
        var line = ChatLine.Read(me, message, mayInvite: true);
        var speaker = me.Part<Speaker>();
        Check.That(Now - speaker.LastLine >= Interval - Slack, "发言过于频繁，请稍后再试！");
        speaker.LastLine = Now;
        if (line.IsInvitation())
        {
            // An invitation needs a guild and at least an elder's duty, and has a longer clock of
            // its own beside the one for lines.
            World.Get<Guild>().Require(me, GuildDuty.Elder);
            Check.That(Now - speaker.LastInvitation >= Misc.Int("Guild.InviteTimeInteval") - Slack, "邀请过于频繁，请稍后再试！");
            speaker.LastInvitation = Now;
        }
        Say(line);
    }

    public override void Populate()
    {
        // Each phrase gets its own random speaker; if no resident has reached level 10, nothing is
        // said.
        foreach (var phrase in Dice.Some(World.Phrases("World"), FirstLines))
            if (World.AnyResident(TalkativeLevel) is { } resident) Say(ChatLine.Read(resident, ChatLine.Words(phrase)));
    }

    public override void Plan(Agenda agenda) => agenda.Habit(seconds: 75, Chatter);

    void IHears<Muted>.Hear(Muted news) => World.TakeBack(Room, news.Player, "PublicChat.OnDeleteByID", World.Online);

    /// <summary>
    /// Each later choice replaces the one before: a code beats an invitation, which beats a hero,
    /// which beats an emoji or a phrase. The listener decides only whether an invitation or a code
    /// makes sense; the line itself goes to everybody online.
    /// </summary>
    private void Chatter(Player listener)
    {
        if (World.AnyResident(TalkativeLevel) is not { } resident) return;
        var message = Dice.Chance(EmojiChance) ? ChatLine.Link(LinkKind.Emoji, Dice.Pick(Tables["Emoji"].ToList()).Id) : ChatLine.Words(World.Phrase("World"));
        if (Dice.Chance(HeroChance)) message = ChatLine.Link(LinkKind.Hero, resident.Heroes.MaxBy(hero => hero.Int("Level"))!.Int("ID"));
        if (Dice.Chance(InvitationChance) && Recruiter(listener) is { } elder)
        {
            // The speaker must change with the message, since an invitation speaks for the elder's
            // guild. A code chosen below is then the elder's too.
            resident = elder;
            message = ChatLine.Invite(World.Phrase("Invitation"));
        }
        if (!Invite.HasHost(listener) && Dice.Chance(CodeChance))
            message = ChatLine.Words(string.Format(CultureInfo.InvariantCulture, World.Phrase("Code"), Invite.CodeOf(resident)));
        Say(ChatLine.Read(resident, message, mayInvite: true));
    }

    /// <summary>
    /// Looks for resident officers of guilds that have nothing against the listener's level, and
    /// returns null if there are none.
    /// </summary>
    private Player? Recruiter(Player listener)
    {
        var guilds = World.Get<Guild>();
        var elders = guilds.Ranking().Where(guild => guilds.Obstacle(guild, listener.Level) is null)
            .SelectMany(guild => guild.Officers).Where(Residents.IsResident).ToList();
        return elders.Count == 0 ? null : World.Look(Dice.Pick(elders));
    }

    private void Say(ChatLine line) => World.Say(Room, line, "PublicChat.OnMsg", World.Online);
}
