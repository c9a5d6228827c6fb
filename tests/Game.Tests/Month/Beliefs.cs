namespace Tests.Month;

using GameClient;

/// <summary>What the client believes of the player, a line for each fact.</summary>
internal static class Beliefs
{
    /// <summary>The login takes seconds, in which a minute's income may come; so he waits for the start of a minute of income.</summary>
    public static void CompareWithNewLogin(GameHost game, List<Habit> habits, string when)
    {
        static int NextIncome() => new HookRestoreValue[] { Client.Me.Level, Client.Me.Gold, Client.Me.Stamina }
            .Min(value => value.IsRestoring ? value.RestoreNextTime : int.MaxValue);
        game.Until(() => NextIncome() > 12, step: 1);
        // Fellows raise his guild's level, which shortens dispatches, and no push tells of it. He asks, as the guild's screens do.
        if (Client.Me.Guild is not null) Client.Guild.GetMyGuildInfo(null);
        game.WaitForAnswers();
        var (before, guildLevel) = (Now(habits), Client.Me.Guild?.Level.Level);
        game.Restart();
        game.Login();
        var after = Now(habits);
        if (Client.Me.Guild?.Level.Level > guildLevel) CompareWithNewLogin(game, habits, when);
        else if (before.Except(after).Any() || after.Except(before).Any())
            Assert.Fail($"{when}: he believed [{string.Join("; ", before.Except(after))}], a new login finds [{string.Join("; ", after.Except(before))}]");
    }

    public static List<string> Now(IEnumerable<Habit> habits)
    {
        var (me, campaign) = (Client.Me, Client.Campaign);
        List<string> facts =
        [
            $"experience {me.Level.NowValue}", $"gold {me.Gold.NowValue}", $"stamina {me.Stamina.NowValue}", $"honour {me.Honour}",
            $"campaign {campaign.ClearLevel}, idle on {campaign.NowHook}, {campaign.TotalRank} stars", $"team {campaign.Team.ToIDArray()}",
            $"story {Client.MainTask.CurTaskID}",
            .. me.UnSortMyHeros.Select(hero => $"hero {hero.Data.ID}: level {hero.Level.Level}, power {hero.BattlePoint}"),
            .. habits.SelectMany(habit => habit.Beliefs().Select(fact => $"{habit.Name}: {fact}")),
        ];
        // What has perished stays in the bag until the server next looks at it.
        foreach (var stack in Client.Bag)
            if (stack is { Amount: > 0, IsTimed: false }) facts.Add($"item {stack.Data!.ID} x {stack.Amount}");
        return facts;
    }
}
