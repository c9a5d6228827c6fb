namespace LocalServer;

using System.Text.Json;

/// <summary>
/// The world's own time: it goes on with the machine's, and never back. After a leap, which may be a night, a sleep or a clock that was set, the machine is
/// believed when it tells a time within a year after the world's last. Else the world keeps its date, and takes over only the days that pass and the hour.
/// </summary>
/// <param name="file">Holds what both clocks showed last.</param>
/// <param name="isGiven">Somebody wants just this time, whatever the world has seen.</param>
public sealed class WorldClock(TimeProvider machine, string file, bool isGiven = false) : TimeProvider
{
    private static readonly TimeSpan Leap = TimeSpan.FromMinutes(1), Day = TimeSpan.FromDays(1), Year = TimeSpan.FromDays(366);

    private readonly Lock guard = new();
    private DateTimeOffset[]? last;
    private DateTimeOffset written;

    public override TimeZoneInfo LocalTimeZone => machine.LocalTimeZone;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        machine.CreateTimer(callback, state, dueTime, period);

    public override DateTimeOffset GetUtcNow()
    {
        lock (guard)
        {
            var now = machine.GetUtcNow();
            last ??= isGiven ? [now, now] : Read() ?? [now, now];
            var (passed, world) = (now - last[0], last[1]);
            world = passed >= TimeSpan.Zero && passed < Leap ? world + passed : AfterLeap(now, world, world - last[0]);
            last = [now, world];
            if (world - written >= Leap) Write(world);
            return world;
        }
    }

    private static DateTimeOffset AfterLeap(DateTimeOffset now, DateTimeOffset world, TimeSpan ahead)
    {
        TimeSpan[] leads = [TimeSpan.Zero, ahead, world - now];
        var next = leads.Select(lead => now.AddDays(Math.Floor(lead / Day))).First(time => time > world - Day && time < world + Year);
        return next > world ? next : world;
    }

    private DateTimeOffset[]? Read()
    {
        try
        {
            return JsonSerializer.Deserialize<DateTimeOffset[]>(File.ReadAllBytes(file)) is [_, _] times ? times : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    private void Write(DateTimeOffset world)
    {
        written = world;
        try
        {
            StateFiles.Write(file, JsonSerializer.SerializeToUtf8Bytes(last));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The player is told of it before he plays.
        }
    }
}
