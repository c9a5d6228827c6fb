/*
 * Turns a number of seconds into display text by integer division and remainder, so parts of the
 * smallest unit shown are dropped, not rounded. GetSimpleFormatTime picks between the two clock
 * forms at one hour, and CountDownLabel falls back on it when it has no format. Only GetDayOrTime
 * keeps state, the shared builder.
 */
using System.Globalization;
using System.Text;

/// <summary>Durations in seconds as texts.</summary>
public static partial class CommonUtil
{
    public const int oneDaySeconds = 86400, oneHourSeconds = 3600, oneMinuteSeconds = 60;

    // Kept, since count-downs write every frame.
    private static StringBuilder? builder;

    /// <summary>62:05.250</summary>
    public static string GetFormatTime(float time)
    {
        // Whole seconds are split off first; what remains of time gives the milliseconds. 3725.25
        // becomes 3725 and 250, and the minutes run past 59.
        int t = (int)time;
        return string.Create(CultureInfo.InvariantCulture, $"{t / 60:00}:{t % 60:00}.{(int)((time - t) * 1000):000}");
    }

    /// <summary>59:59, from an hour on 01:00:00</summary>
    public static string GetSimpleFormatTime(float time) => time < oneHourSeconds ? GetSimpleFormatTimeNoHour(time) : GetFullFormatTime(time);

    /// <summary>62:05</summary>
    public static string GetSimpleFormatTimeNoHour(float time) => $"{(int)time / 60:00}:{(int)time % 60:00}";

    /// <summary>01:02:05</summary>
    public static string GetFullFormatTime(float time) => ClockText((int)time);

    /// <summary>
    /// Hours don't wrap at a day: 90000 gives 25:00:00.
    /// </summary>
    private static string ClockText(int t) => $"{t / oneHourSeconds:00}:{t / 60 % 60:00}:{t % 60:00}";

    /// <summary>1天1时1分1秒</summary>
    public static string GetSimpleFormatTimeInChinese(long time)
    {
        // The seconds have to fit an int.
        int t = (int)time;
        return $"{t / oneDaySeconds}天{t % oneDaySeconds / oneHourSeconds}时{t % oneHourSeconds / 60}分{t % 60}秒";
    }

    /// <summary>From four days on 4天15小时, else 95:59:59</summary>
    public static string GetDayOrTime(int time)
    {
        // Cleared before each use, so callers must share one thread.
        var text = (builder ??= new StringBuilder()).Clear();
        // 399600 gives 4天15小时; 345599 is still 95:59:59.
        return time >= 4 * oneDaySeconds
            ? text.Append($"{time / oneDaySeconds}天{time % oneDaySeconds / oneHourSeconds}小时").ToString()
            : text.Append($"{time / oneHourSeconds:00}:{time / 60 % 60:00}:{time % 60:00}").ToString();
    }

    public static string GetDayOrTime(long time) => GetDayOrTime((int)time);

    /// <summary>The largest whole unit: 59分钟</summary>
    public static string GetSingleTime(long time) => time switch
    {
        <= 0 => "1秒钟",
        < oneMinuteSeconds => time + "秒钟",
        < oneHourSeconds => time / oneMinuteSeconds + "分钟",
        < oneDaySeconds => time / oneHourSeconds + "小时",
        _ => time / oneDaySeconds + "天",
    };
}
