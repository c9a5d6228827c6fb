namespace Desktop;

using System.Diagnostics;
using System.Globalization;

/// <summary>What the player waits for and what a frame costs, told as plain lines.</summary>
sealed class Meter
{
    readonly Cost code = new(), picture = new();
    double told;

    /// <summary>The seconds since the last line, or since the process began.</summary>
    public void TellTime(string what)
    {
        double now = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        Tell($"{what}: {now - told:0.00} s");
        told = now;
    }

    /// <summary>Frames measured since the last <see cref="BeginFrames"/>.</summary>
    public int Frames => picture.Milliseconds.Count;

    public void BeginFrames()
    {
        code.Clear();
        picture.Clear();
    }

    public void TellFrames() => Tell($"{Frames} frames: engine and game {code}; drawing {picture}");

    public void Measure(bool isPicture, Action work) => (isPicture ? picture : code).Measure(work);

    static void Tell(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));

    sealed class Cost
    {
        public List<double> Milliseconds { get; } = new(4096);
        long bytes;

        public void Measure(Action work)
        {
            long allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            work();
            Milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
        }

        public void Clear()
        {
            Milliseconds.Clear();
            bytes = 0;
        }

        /// <summary>The middle one counts, since a busy machine makes some frames slow.</summary>
        public override string ToString()
        {
            var sorted = Milliseconds.Order().ToArray();
            return string.Create(CultureInfo.InvariantCulture, $"{sorted[sorted.Length / 2]:0.00} ms (worst {sorted[^1]:0.0}), {bytes / sorted.Length} bytes a frame");
        }
    }
}
