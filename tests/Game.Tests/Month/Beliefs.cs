namespace Tests.Month;

using GameClient;

/// <summary>What the client believes of the player beyond the facts that the server stores as they stand.</summary>
internal static class Beliefs
{
    /// <summary>Client and server tell the same, and a new login finds what he believed, a line for each belief.</summary>
    public static void CompareWithNewLogin(GameHost game, List<Habit> habits, string when)
    {
        // Fellows raise his guild's level, which shortens dispatches, and no push tells of it. He asks, as the guild's screens do.
        if (Client.Me.Guild is not null) Client.Guild.GetMyGuildInfo(null);
        game.WaitForAnswers();
        var (before, guildLevel, level, differences) = (Now(habits), Client.Me.Guild?.Level.Level, Client.Me.Level.NowLevel, game.Differences());
        game.Restart();
        game.Login();
        var after = Now(habits);
        differences.AddRange(game.Differences().Select(difference => $"after a new login, {difference}"));
        if (differences.Count > 0) Assert.Fail($"{when}: {string.Join("; ", differences)}");
        // The road pays while he logs in, too, and what he believes counts with his level.
        if (Client.Me.Guild?.Level.Level > guildLevel || Client.Me.Level.NowLevel > level) CompareWithNewLogin(game, habits, when);
        else if (before.Except(after).Any() || after.Except(before).Any())
            Assert.Fail($"{when}: he believed [{string.Join("; ", before.Except(after))}], a new login finds [{string.Join("; ", after.Except(before))}]");
    }

    private static List<string> Now(IEnumerable<Habit> habits) =>
    [
        $"{Client.Campaign.TotalRank} stars", $"story {Client.MainTask.CurTaskID}",
        .. Client.Me.UnSortMyHeros.Select(hero => $"hero {hero.Data.ID}: power {hero.BattlePoint}"),
        .. habits.SelectMany(habit => habit.Beliefs().Select(fact => $"{habit.Name}: {fact}")),
    ];
}
