namespace Tests.Month;

using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>A player who never pays and comes three times a day, in a world of lively residents.</summary>
public sealed class Playthrough : IDisposable
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(8);

    private readonly GameHost game;
    private readonly List<Habit> habits;
    private readonly DateTimeOffset firstMidnight;
    private readonly int seed;
    private int day;

    /// <param name="level">Above 1 he begins as a resident of that level would, with a stocked bag.</param>
    /// <param name="habits">All, unless some are named.</param>
    public Playthrough(int seed = 1, int level = 1, IEnumerable<Habit>? habits = null)
    {
        game = new GameHost(seed: seed);
        this.seed = seed;
        this.habits = [.. habits ?? Habit.All()];
        firstMidnight = new DateTimeOffset(game.Time.GetUtcNow().ToOffset(Zone).Date.AddDays(1), Zone);
        game.Time.SetUtcNow(firstMidnight.AddMinutes(Visit.Times[0] - 1));
        game.Server.Population = Population.Lively;
        if (level > 1) game.Begin(level, Population.Lively);
    }

    public Chronicle Chronicle { get; } = new();

    public GameHost Game => game;

    /// <summary>None for a wire without faults.</summary>
    public Weather.BadWeather? Weather { get; set; }

    /// <param name="visits">So many of the day's visits at most.</param>
    /// <returns>The day's line.</returns>
    public string PlayDay(int visits = int.MaxValue)
    {
        day++;
        List<string> notes = [];
        for (int number = 0; number < Math.Min(visits, Visit.Times.Length); number++)
        {
            var means = Client.Inited ? Means.Now : default;
            game.Restart();
            game.Time.SetUtcNow(firstMidnight.AddDays(day - 1).AddMinutes(Visit.Times[number]));
            Dice.Seed(seed * 1000 + day * Visit.Times.Length + number);
            var visit = new Visit(game, Chronicle, day, number);
            Enter(visit);
            Chronicle.Book("(away)", means);
            Play(visit);
            Chronicle.SecondsPlayed = visit.Seconds;
            if (Weather is null) Compare();
            else Weather.InCalm(Compare);
            notes.AddRange(visit.Notes);
        }
        Chronicle.Evenings.Add(new Evening(day, Client.Me.Level.NowLevel, Client.Campaign.ClearLevel, ClosedFunctions()));
        return DayLine(notes);

        void Compare() => Beliefs.CompareWithNewLogin(game, habits, $"Day {day}");
    }

    /// <summary>How the days that were played measure up, as far as they can tell.</summary>
    public IEnumerable<Target> Judge() =>
        Targets.OfTheStart(Chronicle).Concat(day < Targets.Days ? [] : Targets.OfTheMonth(Chronicle));

    private Tables ServerTables()
    {
        Tables? tables = null;
        game.OnServer(me => tables = me.World.Tables);
        return tables!;
    }

    /// <summary>But for those that only paying opens.</summary>
    private List<string> ClosedFunctions() =>
    [
        .. ServerTables()["SystemFunc"].Select(row => row.Text("FuncName"))
            .Where(name => Client.FuncMgr.GetFunc(name) is { Unlocked: false } and not { IsVIPFunc: true, TargetPlayerLevel: 0 }),
    ];

    private string DayLine(List<string> notes)
    {
        var (me, fights) = (Client.Me, Chronicle.Fights.FindAll(fight => fight.Day == day));
        var opened = Chronicle.Openings.Where(opening => opening.Day == day).Select(opening => opening.Function.DisplayName).ToList();
        if (opened.Count > 0) notes.Insert(0, "opened " + string.Join(' ', opened));
        return $"day {day,2}: level {me.Level.NowLevel,2}, power {Client.Campaign.Team.TotalBattlePoint,6}, "
            + $"campaign {Client.Campaign.Item(Client.Campaign.ClearLevel)?.Data.PreMapName,5} "
            + $"(won {fights.Count(fight => fight.IsWon),2}, lost {fights.Count(fight => !fight.IsWon)}), story {Client.MainTask.CurTaskID,4}, "
            + $"{Squad.Choice.Count,2} heroes, gold {me.Gold.NowValue,7}, gems {me.Gem.Amount,4}; {string.Join(", ", notes)}";
    }

    /// <summary>He stays as long as bosses fall, the story goes on, or heroes and levels come.</summary>
    private void Play(Visit visit)
    {
        static object Standing() => (Client.Campaign.ClearLevel, Client.MainTask.CurTaskID, Client.Me.MyHerosCount, Client.Me.Level.NowLevel);
        HashSet<Habit> followed = [];
        for (object? before = null; !Standing().Equals(before); visit.Round++)
        {
            before = Standing();
            foreach (var habit in habits)
                if ((habit.Function is null || Visit.IsOpen(habit.Function)) && (followed.Add(habit) || habit.Repeats)) Follow(habit, visit);
        }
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
        Chronicle.WatchBag();
    }

    private void Follow(Habit habit, Visit visit)
    {
        try
        {
            var means = Means.Now;
            habit.Play(visit);
            visit.GoHome();
            Chronicle.Book(habit.Name, means);
            Chronicle.Look(visit);
            if (game.UnexpectedErrors.Any()) Assert.Fail(string.Join('\n', game.UnexpectedErrors.Distinct().Take(5)));
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"Day {day}, level {Client.Me.Level.NowLevel}, {habit.Name}: {failure.Message}", failure);
        }
    }

    public void Dispose() => game.Dispose();
}
