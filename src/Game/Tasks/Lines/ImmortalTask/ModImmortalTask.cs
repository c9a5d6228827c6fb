/*
 * Holds the guild tasks dealt to the player, with the tables behind them, and decides when to ask
 * for new ones. InitData must fill the tables before InitInfo reads the tasks, since SetTasks
 * drops those that IsKnown can't find there. Login, update and manual refresh hand their tasks to
 * SetTasks, and each ImmortalTaskInfo made there reports its deal time back through
 * SetLastRefreshTime. IsAutoRefresh holds that time against the fixed hours, and CheckNotify, run
 * by a timer, keeps the marks in step with the clock.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The guild's tasks, on which teams of idle heroes are sent away for a time. Those not begun are dealt anew at fixed hours, or on demand.</summary>
public class ModImmortalTask : ClientModule
{
    private const string RefreshedKey = "ImmortalTask_Refreshed";

    /// <summary>
    /// Reading TaskInfoList replaces this list by a sorted copy, and SetTasks empties it in place,
    /// so a caller can't rely on a list it got earlier.
    /// </summary>
    private List<ImmortalTaskInfo> taskInfoList = [];
    /// <summary>
    /// Lit while an hour has come and its tasks are not yet fetched; Deal puts it out.
    /// </summary>
    private readonly NotifyMark renewalMark = new();
    private readonly Dictionary<int, ImmortalTaskData> taskDataList = [];
    private readonly Dictionary<int, ImmortalHeroType> heroType = [];
    private readonly Dictionary<int, ItemAmount> taskRewardList = [];

    /// <summary>Hours of the day, ascending.</summary>
    private int[] refreshTime = [];
    private long lastTime;

    /// <summary>New tasks have been fetched because their hour came. They are only while somebody listens.</summary>
    public event Action? OnAutoRefresh;

    public NotifyMark NotifyMark { get; } = new();
    public float HonourPerMin => Client.System.GetMiscValue<float>("Immortal.HonourPerMin");
    public float FinishNowCostPerMin => Client.System.GetMiscValue<float>("Immortal.FinishNowCostPerMin");

    /// <summary>
    /// Kept among the system's daily values and not in a field here, so new tasks and ResetInfo
    /// leave the count alone.
    /// </summary>
    public int TodayRefreshedTimes { get => Client.System.DailyValue[RefreshedKey].OptInt(); set => Client.System.DailyValue[RefreshedKey] = value; }
    /// <summary>
    /// 0 without a guild, which makes the board refuse a manual refresh.
    /// </summary>
    public int TodayCanRefreshTimes => Client.Me.Guild?.LevelData.ImmortalRefresh ?? 0;

    public List<ImmortalTaskInfo> GetTaskInfoList() => taskInfoList;

    /// <summary>Puts the finished first, then the running, then the rest; among each the longest first.</summary>
    public List<ImmortalTaskInfo> TaskInfoList => taskInfoList =
    [
        .. taskInfoList.OrderBy(task => task.GetState() switch { ImmortalTaskState.Completed => 0, ImmortalTaskState.Doing => 1, _ => 2 })
            .ThenByDescending(task => task.Data.Duration),
    ];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("ImmortalTask");
    public ImmortalTaskData? GetTaskData(int taskID) => taskDataList.GetValueOrDefault(taskID);
    public ImmortalHeroType? GetHeroType(int id) => heroType.GetValueOrDefault(id);
    public ItemAmount? GetTaskReward(int id) => taskRewardList.GetValueOrDefault(id);

    public bool IsWorkingHero(int heroId)
    {
        foreach (var task in taskInfoList)
            if (task.IsWorkingHero(heroId)) return true;
        return false;
    }

    public override void InitData(DbAccess db)
    {
        db.Read("ImmortalTask", "ID", taskDataList, row => new(row));
        db.Read("ImmortalTaskHeroType", "ID", heroType, row => new(row));
        db.Read("ImmortalTaskReward", "ID", taskRewardList, row => new((int)row.GetValue("ItemID"), (int)row.GetValue("ItemAmount")));
        // A reward whose item has no data is passed over.
        foreach (var reward in taskRewardList.Values) reward.Data?.GetWayInfo.DroppedInImmortals = true;
        // The hours aren't sorted here, and the searches below rely on their order. At least one
        // is needed, since the first and last are read by index.
        refreshTime = [.. Client.System.GetMiscValue("Immortal.AutoRefresh").Split('|').Select(int.Parse)];
    }

    public override void InitInfo(JObject json)
    {
        NotifyMark.SetParentNotify(Client.Guild.NotifyMark);
        renewalMark.SetParentNotify(NotifyMark);
        SetTasks(json["Immortal"].OptObject());
        Client.Timer.AddUpdateTimer(2, CheckNotify);
        // Hours past 24 simply run on: 30 gives 108000 seconds after today's start, which is 06:00
        // tomorrow.
        Client.Timer.AddTimer(DateTimeExt.GetDayStart(Client.System.NowTimeStamp) + GetNextAutoRefreshTime() * 3600, AutoUpdateInfo);
    }

    public override void ResetInfo()
    {
        SetTasks([]);
        renewalMark.Reset();
        NotifyMark.Reset();
        lastTime = 0;
    }

    public override void ResetData()
    {
        taskDataList.Clear();
        heroType.Clear();
        taskRewardList.Clear();
    }

    /// <summary>An hour; 24 and more are tomorrow's.</summary>
    public int GetNextAutoRefreshTime() => refreshTime.FirstOrDefault(hour => hour > Client.System.NowTime.Hour, refreshTime[0] + 24);

    /// <summary>Whether one of the hours has come since the tasks were dealt.</summary>
    public bool IsAutoRefresh()
    {
        var now = Client.System.NowTime;
        // Looks for the latest hour that has passed. With hours 6 and 18, at 03:00 none has come
        // today, so 18 - 24 = -6 gives 18:00 yesterday; tasks dealt before then are out of date.
        return lastTime < now.Date.AddHours(refreshTime.LastOrDefault(hour => hour <= now.Hour, refreshTime[^1] - 24)).ToTimeStamp();
    }

    /// <summary>
    /// Called by each task as it reads its JSON, also when a paid task is replaced by the next, so
    /// the last one read counts.
    /// </summary>
    public void SetLastRefreshTime(long time) => lastTime = time;

    public void AutoUpdateInfo()
    {
        renewalMark.ChangeNotify(GetFunc() is { Unlocked: true } && Client.Me.Guild is not null && IsAutoRefresh());
        // With no listener nothing is requested: the mark stays lit, and the tasks are fetched by
        // the next UpdateInfo.
        if (!renewalMark || OnAutoRefresh is null) return;
        UpdateInfo(success =>
        {
            // The listener may have gone while the answer was under way, hence the second null
            // check.
            if (success) OnAutoRefresh?.Invoke();
        });
    }

    /// <summary>Asks only when there can be new tasks.</summary>
    public void UpdateInfo(Action<bool>? onDone)
    {
        // An empty list is always asked for; otherwise the callback runs at once, before this
        // method returns.
        if (taskInfoList.Count > 0 && !IsAutoRefresh()) onDone?.Invoke(true);
        else Client.DataPack.Request("Immortal", "UpdateInfo", null, Deal, onDone);
    }

    public void RefreshInfo(Action<bool>? onDone) => Client.DataPack.Request("Immortal", "RefreshInfo", null, reply =>
    {
        Deal(reply);
        // Counted here only after the server has agreed. The daily limit isn't checked in this
        // method but by the board's button.
        TodayRefreshedTimes++;
    }, onDone);

    /// <summary>Without a list the tasks stay as they are.</summary>
    private void Deal(Reply reply)
    {
        renewalMark.ChangeNotify(false);
        if (reply[0] is JArray tasks) SetTasks(tasks);
    }

    private void SetTasks(IEnumerable<JToken> tasks)
    {
        // These marks hang under NotifyMark, and CheckNotify reaches only listed tasks, so they
        // are put out before the list is cleared.
        foreach (var task in taskInfoList) task.NotifyMark.ChangeNotify(false);
        renewalMark.ChangeNotify(false);
        taskInfoList.Clear();
        taskInfoList.AddRange(tasks.Select(json => json.AsObject()).Where(ImmortalTaskInfo.IsKnown).Select(json => new ImmortalTaskInfo(json)));
    }

    private void CheckNotify()
    {
        // A task ends by the clock alone, without an event, so its mark has to be polled.
        foreach (var task in taskInfoList) task.CheckNotify();
        if (Client.Me.Guild is null) renewalMark.ChangeNotify(false);
    }
}
