namespace NorPlugin.Pack;

using System.Diagnostics;

/// <summary>
/// For whoever plays faster than real time against a server in the same process: waits before a frame until the server has dealt
/// with all it was sent and the client has taken in all it was told. So game time runs ahead, and answers never come late.
/// </summary>
/// <param name="server">The server's counts of requests that came in, requests dealt with, messages sent, and open connections.</param>
internal sealed class WireWatch(Func<(long Received, long Answered, long Sent, long Connections)> server)
{
    public static readonly TimeSpan GoodPatience = TimeSpan.FromSeconds(20);
    private const int Kinds = 5;

    /// <summary>What was waited for in vain, and isn't waited for again.</summary>
    private readonly long[] givenUp = new long[Kinds];
    private long receivedBefore, sentBefore, begun;

    /// <summary>How long what may never arrive is waited for. A server that is at work is always waited for a good while.</summary>
    public TimeSpan Patience { get; set; } = GoodPatience;

    /// <summary>What the server has heard and said by now has nothing to do with the client.</summary>
    public void CountAnew()
    {
        var (received, _, sent, _) = server();
        receivedBefore = received - Traffic.Requests;
        sentBefore = sent - Traffic.Received;
    }

    /// <returns>Null when the wire is quiet, else what didn't arrive.</returns>
    public string? Wait()
    {
        long start = Stopwatch.GetTimestamp();
        Span<long> missing = stackalloc long[Kinds];
        for (int turn = 0; !IsQuiet(missing); turn++)
        {
            bool isServerBusy = missing[1] > givenUp[1];
            if (Stopwatch.GetElapsedTime(start) > (isServerBusy ? TimeSpan.FromSeconds(30) : Patience))
            {
                missing.CopyTo(givenUp);
                return $"{missing[0]} requests unheard, {missing[1]} unanswered, {missing[2]} messages not received, "
                    + $"{missing[3]} connections whose end wasn't noticed, {missing[4]} transfers running";
            }
            // Most answers take less than the shortest sleep; the others shouldn't cost a processor.
            Thread.Sleep(turn < 200 ? 0 : 1);
        }
        return null;
    }

    private bool IsQuiet(Span<long> missing)
    {
        // A transfer that hangs was given up; a new one is waited for again.
        if (begun != Traffic.Begun) givenUp[^1] = 0;
        begun = Traffic.Begun;
        var (received, answered, sent, connections) = server();
        missing[0] = Traffic.Requests - (received - receivedBefore);
        missing[1] = received - answered;
        missing[2] = sent - sentBefore - Traffic.Received;
        missing[3] = Traffic.Connections - connections;
        missing[4] = Traffic.Running;
        bool isQuiet = true;
        for (int i = 0; i < Kinds; i++)
        {
            isQuiet &= missing[i] <= givenUp[i];
            givenUp[i] = Math.Max(0, Math.Min(missing[i], givenUp[i]));
        }
        return isQuiet;
    }
}
