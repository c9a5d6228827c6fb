namespace Desktop;

using System.Globalization;
using LocalServer;
using Microsoft.Extensions.Time.Testing;
using NorPlugin.Pack;

/// <summary>
/// A clock of client and server that isn't the device's: it begins where it is told and goes on with the frames. Where nobody
/// watches, the frames needn't wait for real time then.
/// </summary>
internal sealed class PlayClock(DateTimeOffset start)
{
    /// <summary>Where it begins unless it is told.</summary>
    public const string Usual = "Tue 12:00";

    /// <summary>A weekday is one of this week, so that a walk finds the same offers and the same month whenever it is played.</summary>
    private static readonly DateTime Monday = new(2030, 5, 13);

    /// <summary>The game's days and hours are those of this zone.</summary>
    private static readonly TimeSpan Zone = TimeSpan.FromHours(8);

    private readonly FakeTimeProvider time = InZone(start);
    private WireWatch? wire;

    public TimeProvider Provider => time;

    /// <summary>The device is in that zone too, or the city would lie in the night at noon.</summary>
    private static FakeTimeProvider InZone(DateTimeOffset start)
    {
        var time = new FakeTimeProvider(start.ToUniversalTime());
        time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("Game", Zone, null, null));
        return time;
    }

    public void KeepInStepWith(Server server) => wire = new WireWatch(() => (server.Received, server.Answered, server.Sent, server.Connections));

    /// <summary>Before a frame of that length.</summary>
    /// <exception cref="TimeoutException">When something was lost between client and server.</exception>
    public void Advance(float seconds)
    {
        if (wire?.Wait() is { } missing) throw new TimeoutException("The own server doesn't answer: " + missing);
        time.Advance(TimeSpan.FromSeconds(seconds));
    }

    /// <summary>"2030-05-14 20:05", or "Sat 20:05" for that day of the same week.</summary>
    /// <exception cref="FormatException">With a text for whoever typed it.</exception>
    public static DateTimeOffset Parse(string text)
    {
        if (DateTime.TryParseExact(text, "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)) return new(date, Zone);
        if (text.Split(' ') is [var weekday, var hour] && TimeOnly.TryParseExact(hour, "HH:mm", out var at))
            for (var day = Monday; day < Monday.AddDays(7); day = day.AddDays(1))
                if (day.ToString("ddd", CultureInfo.InvariantCulture) == weekday) return new(day + at.ToTimeSpan(), Zone);
        throw new FormatException($"--clock wants a time such as \"Sat 20:05\" or \"2030-05-14 20:05\"; found {text}");
    }
}
