using GameClient;

/// <summary>
/// The game clock. A stamp is a count of seconds that reads as 1970-01-01 08:00 plus the count, so it shows the wall
/// clock of UTC+8; nothing here ever converts between time zones.
/// </summary>
public static class DateTimeExt
{
    public static readonly DateTime BaseDataTime = new(1970, 1, 1, 8, 0, 0, DateTimeKind.Utc);

    public static DateTime ToDateTime(this long timeStamp) => BaseDataTime.AddSeconds(timeStamp);

    public static long ToTimeStamp(this DateTime dateTime) => (dateTime.Ticks - BaseDataTime.Ticks) / TimeSpan.TicksPerSecond;

    /// <summary>Seconds since the stamp.</summary>
    public static long GetTimeSpan(long timeStamp) => Client.System.NowTimeStamp - timeStamp;

    /// <summary>Monday is 1, Sunday 7.</summary>
    public static int GetDayOfWeek(this DateTime dateTime) => dateTime.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)dateTime.DayOfWeek;

    public static long GetDayStart(long timestamp) => timestamp.ToDateTime().Date.ToTimeStamp();

    /// <summary>Today's stamp of a clock time such as "10:30".</summary>
    public static long GetTimestampFromString(string timeString)
    {
        var parts = timeString.Split(':');
        return GetDayStart(Client.System.NowTimeStamp) + int.Parse(parts[0]) * 3600L + int.Parse(parts.ElementAtOrDefault(1) ?? "") * 60L;
    }

    /// <summary>Days, hours, minutes and seconds.</summary>
    public static int[] toDayHourMinSce(long sceonds) =>
        [(int)(sceonds / 86400), (int)(sceonds % 86400 / 3600), (int)(sceonds % 3600 / 60), (int)(sceonds % 60)];

    /// <summary>Such as 1天1小时1分钟1秒; parts that are zero are left out.</summary>
    public static string toDayHourMinSceStr(long sceonds) =>
        string.Concat(toDayHourMinSce(sceonds).Zip(["天", "小时", "分钟", "秒"], (part, unit) => part > 0 ? part + unit : ""));
}
