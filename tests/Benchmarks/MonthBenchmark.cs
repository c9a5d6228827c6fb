namespace Benchmarks;

using Tests;
using Tests.Month;

/// <summary>
/// A month of play: a line a day, where his means came from and went to, the targets, of which a missed one fails the run, and the heroes compared.
/// For whoever tunes, the environment changes it: <c>MONTH_DAYS=3 MONTH_SEED=2 MONTH_LEVEL=40 MONTH_HABITS=Arena,Shop</c>.
/// </summary>
internal sealed class MonthBenchmark : IBenchmark
{
    private const int Month = 30;

    public void Run()
    {
        var names = Environment.GetEnvironmentVariable("MONTH_HABITS")?.Split(',');
        var (days, level) = (Chance.Setting("MONTH_DAYS", Month), Chance.Setting("MONTH_LEVEL", 1));
        List<Target> targets = [];
        using (var play = new Playthrough(Chance.Setting("MONTH_SEED", 1), level, Habit.All().Where(habit => names?.Contains(habit.Name) != false)))
        {
            for (int day = 0; day < days; day++) Console.WriteLine(play.PlayDay());
            foreach (var line in play.Chronicle.Ledger) Console.WriteLine(line);
            if (level == 1 && names is null) targets.AddRange(play.Judge());
        }
        targets.ForEach(Console.WriteLine);
        if (targets.Exists(target => !target.Holds)) Environment.ExitCode = 1;
        if (days >= Month) new HeroBenchmark().Run();
    }
}
