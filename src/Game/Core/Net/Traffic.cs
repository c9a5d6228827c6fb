namespace NorPlugin.Pack;

/// <summary>What went over the wire and what is under way, for whoever plays the game faster than real time.</summary>
internal static class Traffic
{
    /// <summary>HTTP requests and packets sent, and packets received.</summary>
    public static long Requests, Received;

    /// <summary>Transfers and attempts to connect: how many ever began, and how many haven't ended.</summary>
    public static long Begun, Running;

    /// <summary>To game servers, with those whose end hasn't been noticed yet.</summary>
    public static long Connections;

    public static void Begin()
    {
        Interlocked.Increment(ref Running);
        Interlocked.Increment(ref Begun);
    }
}
