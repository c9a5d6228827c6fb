namespace Benchmarks;

using System.Diagnostics;

internal interface IBenchmark
{
    void Run();
}

internal static class Measure
{
    /// <summary>
    /// The time of one action over that of another. They take turns, so that a busy machine slows both alike; the middle of all turns counts.
    /// </summary>
    public static double Ratio(Action ours, Action other, int turns = 60)
    {
        double[] a = new double[turns], b = new double[turns];
        for (int i = -5; i < turns; i++)
        {
            var (first, second) = (Time(ours), Time(other));
            if (i >= 0)
            {
                a[i] = first;
                b[i] = second;
            }
        }
        Array.Sort(a);
        Array.Sort(b);
        return a[turns / 2] / b[turns / 2];
    }

    /// <summary>The milliseconds of a frame in the quickest of ten rounds, and the bytes that it allocates on average.</summary>
    public static (double Milliseconds, double Bytes) Frame(Action frame, int warmUp, int frames)
    {
        const int Rounds = 10;
        for (int i = 0; i < warmUp; i++) frame();
        double best = double.MaxValue;
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int round = 0; round < Rounds; round++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < frames; i++) frame();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / frames);
        }
        return (best, (GC.GetAllocatedBytesForCurrentThread() - before) / (double)(Rounds * frames));
    }

    public static double Median<T>(this IEnumerable<T> items, Func<T, double> value)
    {
        var sorted = items.Select(value).Order().ToList();
        return sorted[sorted.Count / 2];
    }

    public static double Time(Action run)
    {
        var start = Stopwatch.GetTimestamp();
        run();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
