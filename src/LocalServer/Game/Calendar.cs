namespace LocalServer.Game;

/// <summary>Unix seconds on the game's clock, which is fixed at UTC+8.</summary>
internal static class Calendar
{
    public const int Minute = 60, Hour = 3600, Day = 86400, Week = 7 * Day;

    private const int Zone = 8 * Hour;

    /// <summary>Date and time as the game's clock shows them.</summary>
    public static DateTime Local(long time) => DateTime.UnixEpoch.AddSeconds(time + Zone);

    /// <summary>The number of a day, where days begin at an hour.</summary>
    public static int DayOf(long time, int firstHour = 0) => (int)((time + Zone - firstHour * Hour) / Day);

    /// <summary>When the date began.</summary>
    public static long Midnight(long time) => time - (time + Zone) % Day;

    /// <summary>When the week began: Monday at midnight.</summary>
    public static long Monday(long time) => Midnight(time) - ((int)Local(time).DayOfWeek + 6) % 7 * Day;

    /// <summary>When the clock next strikes an hour.</summary>
    public static long Next(long after, int hour) => Midnight(after - hour * Hour) + hour * Hour + Day;
}
