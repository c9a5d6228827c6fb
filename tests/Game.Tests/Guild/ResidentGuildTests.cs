/*
 * Checks the guilds that residents keep on the local server, and how they treat the player. Each
 * test begins a populated world, logs in and gets the guilds through List, then acts on these
 * objects as the client does. Requests are answered only while the game plays, so waits stand
 * between a call and a look at its result.
 */
namespace Tests.Guild;

using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Game;
using ItemType = LocalServer.Game.ItemType;

[Collection("client")]
public sealed class ResidentGuildTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_full_guild_takes_nobody_and_an_absent_master_s_post_can_be_bought()
    {
        game.Begin(level: 25);
        game.Login();
        var guilds = List();
        Assert.Equal(12, guilds.Count);
        Assert.Equal("帮会满员", game.Join(25).Refused("Guild.RequestJoinGuild", guilds.Single(guild => guild.Name == "桃花坞").ID));

        guilds.Single(guild => guild.Name == "长风寨").RequestJoin(_ => GuildManageBoard.Show());
        int gems = Client.Me.Gem.Amount;
        game.Tap("申请帮主");
        game.Tap("butOK");
        game.See("领取俸禄");
        // The post costs 100 gems, and the line below makes sure that the absent master has lost
        // it.
        Assert.Equal((GuildDuty.Master, gems - 100), (Client.Me.Guild!.MyDuty, Client.Me.Gem.Amount));
        Assert.Single(Client.Me.Guild.Members.Values, member => member.Duty == GuildDuty.Master);

        // Experience as a reward raises the level, and the place on the board with it.
        int place = Client.Me.Guild.Ranking;
        // The largest possible gift must end at the highest level and not overflow.
        game.OnServer(me => new Receipt(me).Give(ItemType.GuildExp, int.MaxValue));
        Client.Guild.GetMyGuildInfo(null);
        game.See("已满级");
        // The guild must have climbed by at least one place.
        Assert.InRange(Client.Me.Guild.Ranking, 1, place - 1);
    }

    [Fact]
    public void Residents_answer_a_request_and_devote_beside_the_player()
    {
        game.Begin(level: 28, Population.Lively);
        game.Login();
        var asked = List().Single(guild => guild.Name == "铁血堂");
        asked.RequestJoin(null);
        game.Until(() => Client.Me.Guild?.MyDuty == GuildDuty.Member, seconds: 30, step: 1);
        // Gives the residents 400 seconds, in steps of 20, to devote something.
        game.Play(400, step: 20);
        Client.Guild.GetMyGuildInfo(null);
        game.WaitForAnswers();
        var guild = Client.Me.Guild!;
        // The guild from the list still holds the experience of the time before the request.
        Assert.True(guild.Level.Exp > asked.Level.Exp);

        List<GuildLog> log = [];
        guild.GetEventLog((_, entries) => log = entries!);
        game.WaitForAnswers();
        // A log entry belongs to the member whose name its text starts with. The closing bracket
        // is compared too, so that a name doesn't match a longer one that begins alike.
        var deeds = from member in guild.Members.Values
                    from entry in log
                    where entry.GetDescription("").StartsWith($"<color=#>{member.GetNickName()}<", StringComparison.Ordinal)
                    select (member, entry);
        Assert.All(deeds, deed => Assert.True(deed.member.LoginTime >= deed.entry.Time, $"{deed.member.GetNickName()} did something after he was last seen"));
    }

    private List<GuildInfo> List()
    {
        // Turns the callback into a return value by playing on until the answer is there. The
        // player must be logged in.
        List<GuildInfo>? found = null;
        Client.Guild.FindGuildList((_, guilds) => found = guilds);
        game.Until(() => found is not null);
        return found!;
    }
}
