namespace Benchmarks;

using Engine;
using Game;
using GameUI;
using static ShownProgram;

/// <summary>
/// Five heroes against eight enemies with all their skills, in the whole program: what a frame costs in the window, beside the city's, and how
/// fast the fight runs unseen. Times are those of the processor, so that other programs don't count.
/// </summary>
internal sealed class FightBenchmark : IBenchmark
{
    private const float UnseenStep = 1 / 30f;

    /// <summary>By then everybody has cast each of his skills.</summary>
    private const int FirstFrames = 16 * 60;
    private const int LaterFrames = 10 * 60, UndrawnFrames = 4 * 60, UnseenFights = 12;

    public void Run()
    {
        using var program = new ShownProgram(level: 30);
        program.Play(60);
        MeasureSeen(program, city: program.Play(2 * 60));
        MeasureUnseen();
    }

    private static void MeasureSeen(ShownProgram program, List<Cost> city)
    {
        Stage();
        program.Play(10);
        var first = program.Play(FirstFrames);
        var later = program.Play(LaterFrames);
        double undrawn = PlayUndrawn().Median(cost => cost);
        if (GameManager.ins.gameIsOver) throw new InvalidOperationException("The fight has ended before it was measured");
        double drawing = first.Concat(later).Median(cost => cost.Drawing) / city.Median(cost => cost.Drawing);
        Console.WriteLine($"fight: engine and game take {undrawn:0.000} ms a frame (at most 0.1), "
            + $"right after a picture {later.Median(cost => cost.Code):0.00}");
        Console.WriteLine($"fight: they allocate {later.Average(cost => cost.Garbage):0} bytes a frame (at most 200), "
            + $"nothing in {later.Count(cost => cost.Garbage == 0) * 100 / later.Count} % of the frames");
        Console.WriteLine($"fight: the longest frame among the first casts takes {first.Max(cost => cost.Code + cost.Gathering):0.0} ms (at most 16), "
            + $"with the graphics driver's extra work {Longest(first):0.0}");
        Console.WriteLine($"fight: the longest of the later ones takes {Longest(later):0.0} ms with it, which on a busy machine is mostly its noise");
        Console.WriteLine($"fight: drawing takes {drawing:0.00} times the city's (at most 1.3)");
    }

    /// <summary>
    /// Milliseconds of frames that follow each other at once. Where the processor draws, each picture pushes the fight out of its cache, and the
    /// frame after it takes several times as long, in some runs half as much again as in others.
    /// </summary>
    private static List<double> PlayUndrawn()
    {
        List<double> costs = new(UndrawnFrames);
        for (int i = 0; i < UndrawnFrames; i++)
        {
            double start = ThreadTime();
            World.Tick(Frame);
            costs.Add(ThreadTime() - start);
        }
        return costs;
    }

    /// <summary>A frame of engine and game, with what its drawing takes beyond the usual: pictures and letters that are new.</summary>
    private static double Longest(List<Cost> frames) => frames.Max(cost => cost.Code + cost.Painting) - frames.Median(cost => cost.Painting);

    private static void MeasureUnseen()
    {
        List<double> speeds = [];
        for (int seed = 0; seed < UnseenFights; seed++)
        {
            Stage(seed);
            UI.Dialog.CloseUI();
            double start = ThreadTime(), played = 0;
            for (; !GameManager.ins.gameIsOver; played += UnseenStep * 1000) World.Tick(UnseenStep);
            speeds.Add(played / (ThreadTime() - start));
        }
        Console.WriteLine($"fight: behind the main screen it runs at {speeds.Median(speed => speed):0} times real time (at least 1000)");
    }

    private static void Stage(int seed = 1)
    {
        MainUI.Show();
        GalleryFight.Show();
        for (int i = 0; i < 3; i++) World.Tick(Frame);
        Dice.Seed(seed);
        UIInterface.ToggleAutoAttack(true);
    }
}
