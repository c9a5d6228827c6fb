/*
 * Keeps running totals with Interlocked, so that connections on different threads can change them
 * without a lock; each is read by itself.
 */
namespace LocalServer;

/// <summary>What came in and what was dealt with, over HTTP and WebSocket together.</summary>
internal sealed class Counters
{
    private long received, answered, sent, connections;

    public long ReceivedCount => Interlocked.Read(ref received);
    public long AnsweredCount => Interlocked.Read(ref answered);
    public long ConnectionCount => Interlocked.Read(ref connections);
    public long SentCount => Interlocked.Read(ref sent);

    public void Received() => Interlocked.Increment(ref received);
    public void Answered() => Interlocked.Increment(ref answered);
    public void Connected(int change) => Interlocked.Add(ref connections, change);
    /// <summary>
    /// A negative number takes back frames that were counted when queued but never left.
    /// </summary>
    public void Sent(int frames) => Interlocked.Add(ref sent, frames);
}
