namespace Benchmarks;

using Tests;
using Tests.Month;

/// <summary>
/// A month of play, a line a day. For whoever tunes, the environment changes it: <c>MONTH_DAYS=3 MONTH_SEED=2 MONTH_LEVEL=40 MONTH_HABITS=Arena,Shop</c>.
/// </summary>
internal sealed class MonthBenchmark : IBenchmark
{
    public void Run()
    {
        var names = Environment.GetEnvironmentVariable("MONTH_HABITS")?.Split(',');
        var habits = Habit.All().Where(habit => names?.Contains(habit.Name) != false);
        using var play = new Playthrough(Chance.Setting("MONTH_SEED", 1), Chance.Setting("MONTH_LEVEL", 1), habits);
        for (int day = 0; day < Chance.Setting("MONTH_DAYS", 30); day++) Console.WriteLine(play.PlayDay());
    }
}
