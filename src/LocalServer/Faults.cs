namespace LocalServer;

/// <summary>What can happen to a request, or to its answer on the way back.</summary>
public enum Fault
{
    None,
    /// <summary>The request is carried out, but its answer never comes.</summary>
    Drop,
    /// <summary>The answer comes <see cref="Faults.DelayBy"/> later.</summary>
    Delay,
    /// <summary>The answer comes twice. Over HTTP this does nothing.</summary>
    Repeat,
    /// <summary>The answer arrives damaged.</summary>
    Garble,
    /// <summary>The connection ends in place of the answer.</summary>
    Close,
    /// <summary>The request never arrives. Over HTTP this does nothing.</summary>
    Unheard,
}

/// <summary>Bad weather on the wire, for one kind of connection. May be set from any thread.</summary>
public sealed class Faults
{
    private readonly Lock guard = new();
    private readonly Queue<Fault> next = new();
    private readonly Dictionary<Fault, double> chances = [];
    private readonly Random dice = new(1);
    private readonly int[] drawn = new int[Enum.GetValues<Fault>().Length];

    public TimeSpan DelayBy { get; set; } = TimeSpan.FromSeconds(2);

    /// <summary>The next messages meet this fault, whatever the chances say.</summary>
    public void Next(Fault fault, int messages = 1)
    {
        lock (guard)
            for (int i = 0; i < messages; i++)
                next.Enqueue(fault);
    }

    /// <summary>From now on each message meets this fault with the given probability, 0 to 1.</summary>
    public void Chance(Fault fault, double probability)
    {
        lock (guard)
            chances[fault] = probability;
    }

    public void Clear()
    {
        lock (guard)
        {
            next.Clear();
            chances.Clear();
        }
    }

    /// <summary>How many messages have met a fault so far.</summary>
    public int Count(Fault fault) => drawn[(int)fault];

    internal Fault Draw()
    {
        lock (guard)
        {
            if (!next.TryDequeue(out var fault)) fault = chances.FirstOrDefault(chance => dice.NextDouble() < chance.Value).Key;
            drawn[(int)fault]++;
            return fault;
        }
    }

    /// <summary>Cuts a text short and swaps a character, so that neither a parser nor a cipher accepts it.</summary>
    internal static string Garble(string text) => text.Length < 2 ? "?" : "#" + text[1..(text.Length / 2 + 1)];
}
