namespace Tests.Month;

using GameClient;

/// <summary>He joins the best guild that takes him, draws its pay and gives what he has.</summary>
public sealed class GuildHabit : Habit
{
    public override Stage When => Stage.Collect;
    public override string Function => "Guild";

    public override void Play(Visit visit)
    {
        if (Client.Me.Guild is null) Apply(visit);
        if (Client.Me.Guild is not { } guild) return;
        if (!guild.TodayGetGuildReward) visit.Do(done => guild.GetDailyReward((state, _) => done(state == GuildOperationState.OK)));
        int group = Client.Guild.DevotionGroupCount;
        while (guild.TodayDevoteTimes < guild.LevelData.DevoteCount
            && Client.Guild.DevotionItemDic.Values.Where(gift => gift.Data!.NowAmount >= group).MaxBy(gift => gift.GuildDevotion) is { } gift)
            visit.Do(done => guild.Devote([new(gift.Data, group)], done));
    }

    public override IEnumerable<string> Beliefs() => [$"in {Client.Me.Guild?.Name}, {Client.Me.Guild?.TodayDevoteTimes} gifts today"];

    private static void Apply(Visit visit)
    {
        var open = visit.Get<List<GuildInfo>>(done => Client.Guild.FindGuildList((state, guilds) => done(state == GuildOperationState.OK, guilds)))
            .Where(guild => guild.JoinPolicy != GuildJoinPolicy.RefuceAll && !guild.AlreadyRequestJoin)
            .Where(guild => guild.RequireLevel <= Client.Me.Level && guild.CurrentMembers < guild.MembersLimit);
        if (open.MaxBy(guild => guild.Level.Level) is not { } best) return;
        visit.Do(done => best.RequestJoin(state => done(state == GuildOperationState.OK)));
        visit.Wait(60);
        visit.Do(done => Client.Guild.GetMyGuildInfo(state => done(state == GuildOperationState.OK)));
    }
}
