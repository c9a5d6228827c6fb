namespace Tests.Month;

using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>A player who never pays and comes three times a day, in a world of lively residents.</summary>
public sealed class Playthrough : IDisposable
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(8);

    private readonly GameHost game = new();
    private readonly List<Habit> habits;
    private readonly DateTimeOffset firstMidnight;
    private readonly int seed;
    private int day;

    /// <param name="level">Above 1 he begins as a resident of that level would, with a stocked bag.</param>
    /// <param name="habits">All, unless some are named.</param>
    public Playthrough(int seed = 1, int level = 1, IEnumerable<Habit>? habits = null)
    {
        (this.seed, this.habits) = (seed, [.. habits ?? Habit.All()]);
        firstMidnight = new DateTimeOffset(game.Time.GetUtcNow().ToOffset(Zone).Date.AddDays(1), Zone);
        game.Time.SetUtcNow(firstMidnight.AddMinutes(Visit.Times[0] - 1));
        game.Server.Population = Population.Lively;
        if (level > 1) game.Begin(level, Population.Lively);
    }

    /// <returns>The day's line.</returns>
    public string PlayDay()
    {
        day++;
        List<string> notes = [];
        for (int number = 0; number < Visit.Times.Length; number++)
        {
            var visit = new Visit(game, day, number);
            game.Restart();
            game.Time.SetUtcNow(firstMidnight.AddDays(day - 1).AddMinutes(Visit.Times[number]));
            Dice.Seed(seed * 1000 + day * Visit.Times.Length + number);
            Enter(visit);
            foreach (var habit in habits) Follow(habit, visit);
            CompareWithNewLogin();
            notes.AddRange(visit.Notes);
        }
        return $"day {day,2}: level {Client.Me.Level.NowLevel,3}, power {Client.Campaign.Team.TotalBattlePoint,6}, gold {Client.Me.Gold.NowValue,8}, "
            + $"gems {Client.Me.Gem.Amount,5}; {string.Join(", ", notes)}";
    }

    private void Enter(Visit visit)
    {
        game.PassStart();
        game.LoginAccount();
        EnterServer.DoEnter();
        visit.Until(() => Client.Inited && !LoadingBar.IsShowing && UI.Dialog.CurrentMenu != UIType.None);
        if (Client.Me.MyHerosCount == 0)
        {
            game.Tap("跳过");
            game.Tap("踏入江湖");
            game.See("挑战大妖");
        }
        visit.GoHome();
    }

    private void Follow(Habit habit, Visit visit)
    {
        if (habit.Function is { } function && !Visit.IsOpen(function)) return;
        try
        {
            habit.Play(visit);
            visit.GoHome();
            Assert.Empty(game.UnexpectedErrors);
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"Day {day}, level {Client.Me.Level.NowLevel}, {habit.Name}: {failure.Message}", failure);
        }
    }

    /// <summary>The login takes seconds, in which a minute's income may come; so he waits for the start of a minute of income.</summary>
    private void CompareWithNewLogin()
    {
        static int NextIncome() => new HookRestoreValue[] { Client.Me.Level, Client.Me.Gold, Client.Me.Stamina }
            .Min(value => value.IsRestoring ? value.RestoreNextTime : int.MaxValue);
        game.Until(() => NextIncome() > 12, step: 1);
        game.WaitForAnswers();
        var before = Beliefs.Now(habits);
        game.Restart();
        game.Login();
        var after = Beliefs.Now(habits);
        if (before.Except(after).Any() || after.Except(before).Any())
            Assert.Fail($"Day {day}: he believed [{string.Join("; ", before.Except(after))}], a new login finds [{string.Join("; ", after.Except(before))}]");
    }

    public void Dispose() => game.Dispose();
}
