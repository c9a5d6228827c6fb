namespace Benchmarks;

using Engine;
using GameUI;
using static ShownProgram;

/// <summary>Opens every screen for the first time, at level 60 in the whole program: the longest frame that each costs.</summary>
internal sealed class OpeningBenchmark : IBenchmark
{
    private const int Frames = 8, Named = 12;
    private const double Budget = 50;

    public void Run()
    {
        using var program = new ShownProgram(level: 60);
        program.Play(5 * 60);
        List<(string Screen, double Longest, double Driver, double Collecting)> openings = [];
        foreach (var screen in Screens)
        {
            var collecting = GC.GetTotalPauseDuration();
            double start = ThreadTime();
            var close = Open(screen);
            double call = ThreadTime() - start;
            var frames = program.Play(Frames);
            frames[0] = frames[0] with { Code = frames[0].Code + call };
            collecting = GC.GetTotalPauseDuration() - collecting;
            openings.Add((screen.Name, frames.Max(cost => cost.Code + cost.Gathering), frames.Max(cost => cost.Painting - cost.Gathering),
                collecting.TotalMilliseconds));
            close();
            program.Play(2);
        }
        Console.WriteLine($"opening: of {openings.Count} screens {openings.Count(opening => opening.Longest > Budget)} have a frame with over {Budget} ms "
            + $"of our code (none may); "
            + $"the middle one takes {openings.Median(opening => opening.Longest):0} ms, all together {openings.Sum(opening => opening.Longest):0}");
        foreach (var (screen, longest, driver, collecting) in openings.OrderByDescending(opening => opening.Longest).Take(Named))
            Console.WriteLine($"opening: {screen} {longest:0} ms, and {driver:0} to unpack new pictures and hand all to the driver; "
                + $"garbage collection took {collecting:0} in its {Frames} frames");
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
