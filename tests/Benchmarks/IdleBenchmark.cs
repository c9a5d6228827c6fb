/*
 * Plays eight hours of game time behind the main screen and compares the last hour with the first
 * in objects and memory, besides looking for the longest gap between waves. The listener and the
 * loop in Run share the hour variable, so each ended wave is counted under the hour being played.
 * The budgets are only printed; going over them doesn't fail the run.
 */
namespace Benchmarks;

using Engine;
using GameClient;
using GameUI;
using Tests.Campaign;

/// <summary>Eight hours of the idle fight behind the main screen: it must never stand still, and never grow.</summary>
internal sealed class IdleBenchmark : IBenchmark
{
    private const int Hours = 8;

    /// <summary>The first hour has the frames of a slow screen; the others are hurried through.</summary>
    private const float Frame = 1 / 30f, HurriedFrame = 0.1f;

    public void Run()
    {
        using var game = CampaignPlay.Begin(level: 40, onNewLevel: true);
        MainUI.Show();
        var (waves, lastWave, longestGap) = (0, Clock.RealTime, 0.0);
        var objects = new int[Hours];
        var memory = new long[Hours];
        var hour = 0;
        Client.EventMgr.AddListener(EventEnum.GameScene_EndWave, (_, _) =>
        {
            waves += 1;
            longestGap = Math.Max(longestGap, Clock.RealTime - lastWave);
            lastWave = Clock.RealTime;
            objects[hour] = Math.Max(objects[hour], World.Roots.Sum(Count));
        });

        var frameTime = 0.0;
        for (; hour < Hours; hour++)
        {
            var time = Measure.Time(() => game.Play(3600, hour == 0 ? Frame : HurriedFrame));
            // An hour has 108,000 such frames, so 216,000 ms in all would be 2 ms a frame.
            if (hour == 0) frameTime = time * Frame / 3600;
            foreach (var error in game.Errors.Distinct()) Console.WriteLine("idle: " + error);
            // Emptied before the memory is read, or the log of each hour would count as growth.
            game.Log.Clear();
            game.Log.TrimExcess();
            memory[hour] = GC.GetTotalMemory(forceFullCollection: true);
        }
        // The time since the last wave counts too: a fight that has stopped for good raises no
        // further event to show its gap.
        longestGap = Math.Max(longestGap, Clock.RealTime - lastWave);
        Console.WriteLine($"idle: {waves} waves in {Hours} hours, at most {longestGap:0} s apart (budget 90)");
        Console.WriteLine($"idle: the last hour has {(double)objects[^1] / objects[0]:0.000} times the objects of the first ({objects[0]}), "
            + $"and {(double)memory[^1] / memory[0]:0.000} times its memory ({memory[0] >> 20} MB) (budget 1.05)");
        Console.WriteLine($"idle: a frame of the main screen with the fight behind it takes {frameTime:0.000} ms (budget 2)");
    }

    private static int Count(SceneObject o) => 1 + o.Children.Sum(Count);
}
