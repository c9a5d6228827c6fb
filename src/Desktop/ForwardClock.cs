namespace Desktop;

/// <summary>A machine's clock that is set back while the game runs leaves the game's time as it is: nothing may begin in a time to come.</summary>
internal sealed class ForwardClock(TimeProvider machine) : TimeProvider
{
    private readonly Lock guard = new();
    private DateTimeOffset last;
    private TimeSpan setBack;

    public override DateTimeOffset GetUtcNow()
    {
        lock (guard)
        {
            var now = machine.GetUtcNow();
            if (now < last) setBack += last - now;
            last = now;
            return now + setBack;
        }
    }
}
