namespace Vesk;

using System.Diagnostics;
using Engine;

/// <summary>A cool-down on scene time, so a new scene begins without one.</summary>
public class CDTimer
{
    private const double Idle = -10000;

    public float cdTime;
    public double startTime = Idle;

    public CDTimer(float cdTime, bool isCoolingDownAtTheBegining = false)
    {
        this.cdTime = cdTime;
        if (isCoolingDownAtTheBegining) EnterCoolingDown();
    }

    public void EnterCoolingDown() => startTime = Clock.SceneTime;
    public bool IsCoolingDown() => TimeSinceEnterCoolingDown() < cdTime;
    public float TimeSinceEnterCoolingDown() => (float)(Clock.SceneTime - startTime);

    /// <summary>Negative once it is over.</summary>
    public float RemainingCoolingDownTime() => cdTime - TimeSinceEnterCoolingDown();
    public void Reset() => startTime = Idle;
}

/// <summary>Time by the device's clock since the last such component appeared.</summary>
public class SystemTimer : Component
{
    public static DateTime StartTime { get; private set; }

    protected override void OnEnabled() => ResetStartTime();

    public static void ResetStartTime() => StartTime = Clock.Now;
    public static TimeSpan ReturnTimeSpan() => Clock.Now - StartTime;
}

/// <summary>Stopwatches by name, for a look at what takes long.</summary>
public static class StopWatchUtil
{
    private static Dictionary<string, Stopwatch>? stopwatchs;

    public static void Start(string name, bool printInfo)
    {
        stopwatchs ??= [];
        bool isNew = !stopwatchs.ContainsKey(name);
        stopwatchs[name] = Stopwatch.StartNew();
        if (printInfo) Log.Info(isNew ? "实例化一个新的stopWatch  " + name : $"stopWatch {name} 的时间已重置");
    }

    public static void StopAndPrint(string name, string introduction)
    {
        if (stopwatchs?.GetValueOrDefault(name) is not { } watch)
        {
            Log.Info("未找到该stopWatch");
            return;
        }
        watch.Stop();
        Log.Info($"{introduction}   stopWatch {name} 此次计时结果为：{watch.ElapsedMilliseconds}ms");
    }
}
