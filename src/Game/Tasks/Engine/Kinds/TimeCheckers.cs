namespace GameClient;

using NorPlugin.Data.Json;

// Conditions about the calendar and the clock.

/// <summary>It is a certain day of the year, written "month,day".</summary>
public class AtDateChecker : TaskChecker
{
    private int month, day;

    public override void SetTaskParam(string? paramStr)
    {
        var date = Numbers(paramStr, 2, ',');
        month = date[0];
        day = date[1];
    }

    public override int TaskProgress => Client.System.CurrentMonth == month && Client.System.CurrentDay == day ? 1 : 0;
    public override string ProgressStr => TaskProgress < TaskGoal ? "未签到" : "已签到";
}

/// <summary>A gift at certain hours, written "shown from|claimed from|until".</summary>
public class DailyTimeChecker : TaskChecker
{
    internal const float PollTime = 2;

    private int showHour, startHour, endHour;

    private static int Hour => Client.System.NowTime.Hour;

    public override void SetTaskParam(string? paramStr)
    {
        var hours = Numbers(paramStr, 3);
        showHour = hours[0];
        startHour = hours[1];
        endHour = hours[2];
    }

    public override int TaskProgress => Hour >= startHour && Hour < endHour ? 1 : 0;
    public override string ProgressStr => Hour > endHour ? "时间已过" : TaskProgress < TaskGoal ? "时间未到" : "可领取";
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Hour >= showHour && Hour < endHour;
    public override void OnEnable() => Client.Timer.AddUpdateTimer(PollTime, Poll);
    public override void OnDisable() => Client.Timer.RemoveUpdateTimer(PollTime, Poll);

    private void Poll() => Check();
}

/// <summary>The player was there on a certain day, counted from 1 since the store first saw him. These days change at midnight.</summary>
public class DaySinceEnterChecker : TaskChecker
{
    private const string EnterKey = "EnterTime";

    /// <summary>A midnight of the game's clock.</summary>
    private const long FirstMidnight = 1420041600;

    private int day;
    private TaskInfo? task;

    internal static string KeyOf(int day) => $"DaySinceEnter_{day}";

    public override void SetTaskParam(string? paramStr) => day = Number(paramStr);
    public override void OnInitTaskInfo(TaskInfo info, JObject json) => task = info;
    public override string ProgressStr => TaskProgress < TaskGoal ? "未签到" : "已签到";

    /// <summary>Looking is what counts as being there; a day that was missed lets the task fail.</summary>
    public override int TaskProgress
    {
        get
        {
            if (GetStat<int>(KeyOf(day)) is not 0 and var noted) return noted;
            long now = Client.System.NowTimeStamp;
            if (GetStat<long>(EnterKey) is var entered && entered == 0)
            {
                entered = now;
                SetStat(EnterKey, now);
            }
            long today = DayOf(now) - DayOf(entered) + 1;
            if (today == day)
            {
                SetStat(KeyOf(day), 1);
                return 1;
            }
            if (today > day && task is { State: TaskState.Doing }) task.SetState(TaskState.Fail);
            return 0;
        }
    }

    private static long DayOf(long time) => (time - FirstMidnight) / ModSystem.OneDayTimeSeconds;
}

/// <summary>On how many of the first days the player was there, as <see cref="DaySinceEnterChecker"/> has noted it in the same store.</summary>
public class TotalDayChecker : TaskChecker
{
    private int days;

    public override void SetTaskParam(string? paramStr) => days = Number(paramStr);
    public override int TaskProgress => Enumerable.Range(1, Math.Max(0, days)).Count(day => GetStat<int>(DaySinceEnterChecker.KeyOf(day)) > 0);
}

/// <summary>Ticks of the online clock.</summary>
public class OnlineTimeChecker() : CountChecker("OnlineTime", EventEnum.System_OnlineTime)
{
    protected override long Count(EventEnum type, object?[] args) => Once(TaskProgress < TaskGoal);
}
