namespace Benchmarks;

using System.Diagnostics;
using System.Runtime.InteropServices;
using Desktop;
using Desktop.Drawing;
using Engine;
using Game;
using GameClient;
using GameUI;
using Raylib_cs;

/// <summary>
/// Five heroes against eight enemies with all their skills, in the whole program: what a frame costs in the window, beside the city's, and how
/// fast the fight runs unseen. Times are those of the processor, so that other programs don't count.
/// </summary>
internal sealed partial class FightBenchmark : IBenchmark
{
    private const float Frame = 1 / 60f, UnseenStep = 1 / 30f;

    /// <summary>By then everybody has cast each of his skills.</summary>
    private const int FirstFrames = 16 * 60;
    private const int LaterFrames = 10 * 60, UnseenFights = 12;

    private FramePainter painter = null!;

    public void Run()
    {
        var folder = Storage.DataFolder = Directory.CreateTempSubdirectory("fight-").FullName;
        Log.Written += static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
        using (new GameWindow("", 540, 960, isForPictures: false))
        using (new GameProgram(Options.Parse(["--data", folder, "--level", "30"]), null).Prepare())
        {
            painter = new FramePainter();
            Texture.FileLoaded = PictureFile.ReadAhead;
            WarmUp.ForFights();
            Startup.Run();
            var opener = ScreenOpener.Open(nameof(MainUI), hasHeroes: true);
            for (; !opener.IsDone; Thread.Sleep(1)) World.Tick(Frame);
            Play(60);
            MeasureSeen(city: Play(2 * 60));
            MeasureUnseen();
            World.Quit();
            World.Reset();
        }
        Directory.Delete(folder, recursive: true);
    }

    private void MeasureSeen(Costs city)
    {
        Stage();
        Play(10);
        var (first, later) = (Play(FirstFrames), Play(LaterFrames));
        if (GameManager.ins.gameIsOver) throw new InvalidOperationException("The fight has ended before it was measured");
        Console.WriteLine($"fight: engine and game take {Median(later.Code):0.00} ms a frame (at most 3) and allocate {later.Bytes} bytes (at most 1000)");
        Console.WriteLine($"fight: the longest frame among the first casts takes {first.Longest:0.0} ms (at most 16)");
        Console.WriteLine($"fight: the longest of the later ones takes {later.Longest:0.0} ms, which on a busy machine is mostly its noise");
        Console.WriteLine($"fight: drawing takes {Median([.. first.Drawing, .. later.Drawing]) / Median(city.Drawing):0.00} times the city's (at most 1.3)");
    }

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
        Console.WriteLine($"fight: behind the main screen it runs at {Median(speeds):0} times real time (at least 300)");
    }

    private static void Stage(int seed = 1)
    {
        MainUI.Show();
        GalleryFight.Show();
        for (int i = 0; i < 3; i++) World.Tick(Frame);
        Dice.Seed(seed);
        UIInterface.ToggleAutoAttack(true);
    }

    /// <param name="Longest">A frame of engine and game, with what its drawing takes beyond the usual: pictures and letters that are new.</param>
    private sealed record Costs(List<double> Code, List<double> Drawing, double Longest, long Bytes);

    private Costs Play(int frames)
    {
        List<double> code = new(frames), painting = new(frames), drawing = new(frames);
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < frames; i++)
        {
            double start = ThreadTime();
            World.Tick(Frame);
            code.Add(ThreadTime() - start);

            // Without a graphics card, other threads do most of the drawing.
            var all = Environment.CpuUsage.TotalTime;
            Raylib.BeginDrawing();
            painter.Paint();
            painting.Add(ThreadTime() - start - code[i]);
            Raylib.EndDrawing();
            drawing.Add((Environment.CpuUsage.TotalTime - all).TotalMilliseconds);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        double usual = Median(painting);
        return new(code, drawing, code.Zip(painting, (played, painted) => played + painted - usual).Max(), allocated / frames);
    }

    private static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>Milliseconds that this thread has worked; where the system doesn't tell, those that have passed.</summary>
    private static double ThreadTime()
    {
        const int threadClock = 3;
        Span<long> time = stackalloc long[2];
        return OperatingSystem.IsLinux() && ReadClock(threadClock, time) == 0 ? time[0] * 1e3 + time[1] / 1e6 : Stopwatch.GetElapsedTime(0).TotalMilliseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, Span<long> secondsAndNanoseconds);
}
