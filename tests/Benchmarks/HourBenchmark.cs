namespace Benchmarks;

using Engine;

/// <summary>
/// What the whole program holds in memory during an hour of play at level 60, in which every screen is open for a while and the fight goes on
/// behind them. The hour runs ahead of real time, and one frame a second is drawn.
/// </summary>
internal sealed class HourBenchmark : IBenchmark
{
    private const int Hour = 3600, StepsASecond = 30;

    public void Run()
    {
        using var program = new ShownProgram(level: 60);
        var screens = OpeningBenchmark.Screens.ToList();
        int stay = (Hour + screens.Count - 1) / screens.Count;
        long most = 0;
        foreach (var (index, screen) in screens.Index())
        {
            var close = OpeningBenchmark.Open(screen);
            Play(program, stay / 2);
            close();
            Play(program, stay - stay / 2);
            most = Math.Max(most, Megabytes);
            if (index % (screens.Count / 6) == 0) Console.WriteLine($"hour: {Megabytes} MB after {(index + 1) * stay / 60} minutes");
        }
        Console.WriteLine($"hour: {Megabytes} MB at its end (at most 450), {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} of them managed; {most} MB at the most");
    }

    private static long Megabytes => Environment.WorkingSet >> 20;

    private static void Play(ShownProgram program, int seconds)
    {
        for (; seconds > 0; seconds--)
        {
            for (int step = 0; step < StepsASecond; step++) World.Tick((1 - ShownProgram.Frame) / StepsASecond);
            program.PlayFrame();
        }
    }
}
