namespace Benchmarks;

using Engine;
using GameUI;
using static ShownProgram;

/// <summary>
/// Opens every screen, at level 60 in the whole program, and then once more: the longest frame that each costs, and how much of it is because
/// nobody has opened it before.
/// </summary>
internal sealed class OpeningBenchmark : IBenchmark
{
    private const int Frames = 8, Named = 12;
    private const double Budget = 16, MostOfSecond = 2.5;

    private readonly record struct Opening(string Screen, double Longest, double Driver, double Collecting);

    public void Run()
    {
        using var program = new ShownProgram(level: 60);
        program.Play(5 * 60);
        List<Opening> first = [], second = [];
        foreach (var screen in Screens)
        {
            first.Add(Measure(program, screen));
            second.Add(Measure(program, screen));
        }
        Console.WriteLine($"opening: of {first.Count} screens {first.Count(opening => opening.Longest > Budget)} have a frame with over {Budget} ms "
            + $"of our code (none should); the middle one takes {first.Median(opening => opening.Longest):0} ms; all together take "
            + $"{first.Sum(opening => opening.Longest) / second.Sum(opening => opening.Longest):0.0} times as long as when they open again (at most {MostOfSecond})");
        foreach (var (screen, longest, driver, collecting) in first.OrderByDescending(opening => opening.Longest).Take(Named))
            Console.WriteLine($"opening: {screen} {longest:0} ms, and {driver:0} to hand all to the driver; garbage collection took {collecting:0} in its {Frames} frames");
    }

    private static Opening Measure(ShownProgram program, Type screen)
    {
        var collecting = GC.GetTotalPauseDuration();
        double start = ThreadTime();
        var close = Open(screen);
        double call = ThreadTime() - start;
        var frames = program.Play(Frames);
        frames[0] = frames[0] with { Code = frames[0].Code + call };
        collecting = GC.GetTotalPauseDuration() - collecting;
        close();
        program.Play(2);
        return new(screen.Name, frames.Max(cost => cost.Code + cost.Gathering), frames.Max(cost => cost.Painting - cost.Gathering), collecting.TotalMilliseconds);
    }

    /// <summary>Those that a player opens from the main screen on. The galleries are for developers.</summary>
    internal static IEnumerable<Type> Screens => BaseUIInfo.ScreenClasses
        .Where(type => !type.IsAssignableTo(typeof(LoadUI)) && type != typeof(MainUI) && !type.Name.StartsWith(nameof(Gallery), StringComparison.Ordinal));

    /// <returns>What leads back to the main screen.</returns>
    internal static Action Open(Type screen)
    {
        var info = BaseUIInfo.Of(screen)!;
        var layer = UI.LayerOf(screen);
        layer.ShowUI<BaseUI>(info);
        return layer == UI.Dialog ? MainUI.Show : () => layer.GetBaseUI(info.Type)?.HideUI();
    }
}
