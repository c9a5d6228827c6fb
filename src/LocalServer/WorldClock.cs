namespace LocalServer;

using System.Text.Json;

/// <summary>
/// The world's own time. It passes as the machine's does, and never goes back. When the machine's clock has leapt, since the game was off, the machine slept or
/// somebody set it, the world goes on to what it shows now. But a date before the world's, or years after it, is a mistake: then the world counts on from its
/// own date, and takes from the machine only the hour and the days that pass.
/// </summary>
/// <param name="file">Keeps the time while the game is off.</param>
/// <param name="isGiven">Somebody wants just this time, whatever the world has seen.</param>
public sealed class WorldClock(TimeProvider machine, string file, bool isGiven = false) : TimeProvider
{
    /// <summary>Nobody had the game before. A world that began then would stay there, so none does, and no such time is kept.</summary>
    public static readonly DateTimeOffset Earliest = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private static readonly TimeSpan Leap = TimeSpan.FromMinutes(1), Day = TimeSpan.FromDays(1), LongestAbsence = 3 * 366 * Day;

    private readonly Lock guard = new();
    private (DateTimeOffset Machine, DateTimeOffset World)? last;
    private DateTimeOffset written = Earliest;

    public override TimeZoneInfo LocalTimeZone => machine.LocalTimeZone;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        machine.CreateTimer(callback, state, dueTime, period);

    public override DateTimeOffset GetUtcNow()
    {
        lock (guard)
        {
            var now = machine.GetUtcNow();
            var (before, world) = last ?? (isGiven ? null : Read()) ?? (now, now);
            var passed = now - before;
            world = passed >= TimeSpan.Zero && passed < Leap ? world + passed : AfterLeap(now, world, world - before);
            last = (now, world);
            if (world - written >= Leap) Write(now, world);
            return world;
        }
    }

    /// <param name="lead">By how much the world was ahead of the machine.</param>
    private static DateTimeOffset AfterLeap(DateTimeOffset now, DateTimeOffset world, TimeSpan lead)
    {
        // The machine's date is right; or it is wrong by as many days as before; or by others, and nobody knows whether a day has passed.
        TimeSpan[] errors = [TimeSpan.Zero, lead, world - now];
        var next = errors.Select(error => now + Math.Round(error / Day) * Day).First(time => time > world - Day && time < world + LongestAbsence);
        return next > world ? next : world;
    }

    private (DateTimeOffset Machine, DateTimeOffset World)? Read()
    {
        try
        {
            var times = JsonSerializer.Deserialize<DateTimeOffset[]>(File.ReadAllBytes(file));
            return times is [var before, var world] && world >= Earliest ? (before, world) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    private void Write(DateTimeOffset now, DateTimeOffset world)
    {
        written = world;
        try
        {
            StateFiles.Write(file, JsonSerializer.SerializeToUtf8Bytes<DateTimeOffset[]>([now, world]));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The player is told of it before he plays.
        }
    }
}
