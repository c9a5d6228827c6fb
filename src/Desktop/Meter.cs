namespace Desktop;

using System.Diagnostics;
using System.Globalization;

/// <summary>What the player waits for and what a frame costs, told as plain lines.</summary>
internal sealed class Meter
{
    private readonly Cost code = new(), picture = new();
    private double told, lost;

    /// <summary>
    /// The seconds since the last line, or since the process began. Those in which this thread could have gone on, but every
    /// processor was busy with something else, are told apart.
    /// </summary>
    public void TellTime(string what)
    {
        double now = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds, waited = WaitedForProcessor();
        Tell($"{what}: {now - told - (waited - lost):0.00} s, and {waited - lost:0.00} s for other programs");
        told = now;
        lost = waited;
    }

    /// <summary>Only Linux tells it.</summary>
    private static double WaitedForProcessor()
    {
        var file = $"/proc/self/task/{Environment.ProcessId}/schedstat";
        return File.Exists(file) ? long.Parse(File.ReadAllText(file).Split(' ')[1], CultureInfo.InvariantCulture) / 1e9 : 0;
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

    private static void Tell(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));

    private sealed class Cost
    {
        public List<double> Milliseconds { get; } = new(4096);
        private long bytes;
        private int wasteful;

        public void Measure(Action work)
        {
            long allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            work();
            Milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
            if (allocated == 0) return;
            bytes += allocated;
            wasteful++;
        }

        public void Clear()
        {
            Milliseconds.Clear();
            bytes = wasteful = 0;
        }

        /// <summary>The middle one counts, since a busy machine makes some frames slow.</summary>
        public override string ToString()
        {
            var sorted = Milliseconds.Order().ToArray();
            return string.Create(CultureInfo.InvariantCulture,
                $"{sorted[sorted.Length / 2]:0.00} ms (worst {sorted[^1]:0.0}), {wasteful} frames allocated {bytes} bytes");
        }
    }
}
