namespace Benchmarks;

using System.Diagnostics;
using System.Runtime.InteropServices;
using Desktop;
using Engine;
using GameClient;
using GameUI;

/// <summary>The whole program with its window and its server, on the main screen of a new account. Whoever measures plays the frames.</summary>
internal sealed partial class ShownProgram : IDisposable
{
    public const float Frame = 1 / 60f;

    private readonly string folder = Storage.DataFolder = Directory.CreateTempSubdirectory("shown-").FullName;
    private readonly GameWindow window;
    private readonly LocalServer.Server? server;
    private string? error;

    public ShownProgram(int level)
    {
        NativeHeap.GiveLargeBlocksBack();
        Log.Written += Note;
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
        window = new GameWindow("", 540, 960, isForPictures: false);
        server = Preparation.Run(Options.Parse(["--data", folder, "--level", $"{level}"]), seed: null).GetAwaiter().GetResult();
        Startup.Run();
        WarmUp.Begin(server);
        var opener = ScreenOpener.Open(nameof(MainUI), hasHeroes: true);
        for (; !opener.IsDone; Thread.Sleep(TimeSpan.FromSeconds(Frame))) World.Tick(Frame);
    }

    /// <summary>Milliseconds of the processor, so that other programs don't count.</summary>
    /// <param name="Gathering">Our part of the drawing.</param>
    /// <param name="Painting">That, and what the graphics driver does before it lets the frame go on.</param>
    /// <param name="Drawing">All of it: without a graphics card, other threads do the most.</param>
    /// <param name="Garbage">Bytes that this thread has allocated.</param>
    public readonly record struct Cost(double Code, double Gathering, double Painting, double Drawing, long Garbage);

    public Cost PlayFrame()
    {
        if (error is not null) throw new InvalidOperationException("What goes wrong can't be measured: " + error);
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        double start = ThreadTime();
        World.Tick(Frame);
        double played = ThreadTime();
        var all = Environment.CpuUsage.TotalTime;
        window.Painter.Gather();
        double gathered = ThreadTime();
        window.Painter.Draw();
        double painted = ThreadTime();
        if (window.Painter.IsWhole) window.Show();
        else GameWindow.Rest();
        return new(played - start, gathered - played, painted - played, (Environment.CpuUsage.TotalTime - all).TotalMilliseconds,
            GC.GetAllocatedBytesForCurrentThread() - allocated);
    }

    /// <summary>As many frames and, while pictures are still being read, some more.</summary>
    public List<Cost> Play(int frames)
    {
        List<Cost> costs = new(frames);
        while (costs.Count < frames || !window.Painter.IsWhole) costs.Add(PlayFrame());
        return costs;
    }

    /// <summary>Milliseconds that this thread has worked; where the system doesn't tell, those that have passed.</summary>
    public static double ThreadTime()
    {
        const int threadClock = 3;
        Span<long> time = stackalloc long[2];
        return OperatingSystem.IsLinux() && ReadClock(threadClock, time) == 0 ? time[0] * 1e3 + time[1] / 1e6 : Stopwatch.GetElapsedTime(0).TotalMilliseconds;
    }

    public void Dispose()
    {
        World.Quit();
        World.Reset();
        Log.Written -= Note;
        server?.Dispose();
        window.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Note(LogLevel level, string text)
    {
        if (level == LogLevel.Error) error ??= text;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, Span<long> secondsAndNanoseconds);
}
