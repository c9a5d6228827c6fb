namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// The ring quest: the player takes one of the offered errands, and its reward brings the next offer. Every change raises RingTask_RefreshInfo.
/// </summary>
public class ModRingTask : ClientModule
{
    /// <summary>A journey of so many seconds leads on to the next map.</summary>
    public const int ChangeMapTime = 1800;

    private const int NoPlace = int.MinValue;

    private Dictionary<string, RingTaskData> taskDataItems = [];
    private List<RingTaskRewardData> taskRewards = [];

    /// <summary>The offer; null before the first has come.</summary>
    public List<RingTaskData>? CurTaskList { get; private set; }

    /// <summary>Null while the player chooses.</summary>
    public RingTaskInfo? CurTaskInfo { get; private set; }

    /// <summary>The week's number of the ring that runs, or is to be chosen.</summary>
    public int RingCount { get; private set; }
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>What the server has promised for each task, also for those of earlier offers.</summary>
    public Dictionary<string, List<ItemAmount>> Rewards { get; } = [];
    public RingTaskTalkManager CurTalkManager { get; } = new();

    /// <summary>The places of all maps, in their order.</summary>
    public List<(string Name, SpriteData Icon)> Places { get; private set; } = [];

    public int MaxDailyCount => Client.System.GetMiscValue<int>("RingTask.MaxDailyCount");
    public int MaxWeekCount => Client.System.GetMiscValue<int>("RingTask.MaxWeekCount");

    /// <summary>Gems for each minute of a journey that is cut short.</summary>
    public int FinishNowCost => Client.System.GetMiscValue<int>("RingTask.FinishNowCost");

    public int RingTodayCount { get => Today["RingTodayCount"].OptInt(); set => Today["RingTodayCount"] = value; }
    public int TodayRefreshedTimes { get => Today["RingTask_Refreshed"].OptInt(); set => Today["RingTask_Refreshed"] = value; }
    public int TodayResetRefreshTimes { get => Today["RingTask_Reset"].OptInt(); set => Today["RingTask_Reset"] = value; }
    public int TodayCanRefreshTimes => Client.Me.VIPLevel.Data.RingTaskRefreshTimes;
    public int TodayResetCost => Client.System.GetMiscValue<int>("RingTask.RefreshCost") * (TodayResetRefreshTimes + 1);

    /// <summary>Why no task can be begun now; null when one can.</summary>
    public string? LimitReached => RingTodayCount >= MaxDailyCount ? "今日环任务次数已达上限" : RingCount > MaxWeekCount ? "本周环任务次数已达上限" : null;

    private static JObject Today => Client.System.DailyValue;

    public bool IsInRingTask => CurTaskInfo is { State: RingTaskState.Doing } && GetFunc() is { Unlocked: true };

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("RingTask");
    public RingTaskData? Item(string id) => taskDataItems.GetValueOrDefault(id);
    public List<RingTaskRewardData> GetAllRewardsList() => taskRewards;
    public List<ItemAmount> RewardOf(RingTaskData task) => Rewards.GetValueOrDefault(task.ID, []);

    /// <summary>Where the hero stands, where he goes, and on which map.</summary>
    public static void SavePosData(int start, int end, int map)
    {
        Preferences.SetInt(RingPlace.Key("StartPosIndex"), start);
        Preferences.SetInt(RingPlace.Key("EndPosIndex"), end);
        Preferences.SetInt(RingPlace.Key("MapIndex"), map);
    }

    /// <summary>The same three; the fourth is always 0.</summary>
    public static int[] ReadPosData()
    {
        int start = Preferences.GetInt(RingPlace.Key("StartPosIndex"), NoPlace);
        int end = Preferences.GetInt(RingPlace.Key("EndPosIndex"), start == NoPlace ? 1 : 0);
        return [Math.Max(0, start), end, Preferences.GetInt(RingPlace.Key("MapIndex")), 0];
    }

    public static void SaveIsInCurMap(bool value) => Preferences.SetText(RingPlace.Key("IsIsInCurMap"), $"{value}");
    public static bool ReadIsInCurMap() => bool.Parse(Preferences.GetText(RingPlace.Key("IsIsInCurMap"), "true"));

    public override void InitData(DbAccess db)
    {
        taskDataItems = db.Rows("RingTask", row => new RingTaskData(row)).ToDictionary(task => task.ID);
        taskRewards = [.. db.Rows("RingTaskReward", row => new RingTaskRewardData(row))];
        Places = [.. db.Rows("RingTaskPlace", row => ((string)row.GetValue("Name"), Client.Icon.Item((int)row.GetValue("Icon"))))];
        foreach (var line in db.Rows("RingTaskTalk", row => new RingTaskTalkData(row))) Item(line.TaskID)?.TalkItems.Add(line);
        foreach (var row in db.Rows("RingTaskItem")) Client.Item.Item((int)row.GetValue("ItemID"))?.GetWayInfo.DroppedInRingTasks = true;
        foreach (var reward in taskRewards.SelectMany(row => row.RewardList)) reward.Data!.GetWayInfo.DroppedInRingTasks = true;
    }

    public override void InitInfo(JObject json)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        Client.Timer.AddUpdateTimer(1, () => CurTaskInfo?.CheckReach());
        Listen(OnOverDay, EventEnum.System_OverDay);
        var state = json["RingTask"].OptObject();
        RingCount = state["WeekCount"].OptInt();
        if (state["List"].OptArray().Count > 0) SetOffer(state["List"], RingCount, state["Reward"]);
        else AddRewards(state["Reward"]);
        if (state["Info"].GetObject() is { } info && Item(info["ID"].OptString()) is { } task)
            CurTaskInfo = new RingTaskInfo(task, info["StartTime"].OptLong(), (RingTaskState)info["State"].OptInt(), ReportedTaskStat.Read(state["Stat"]));
    }

    public override void ResetInfo()
    {
        CurTaskInfo?.Drop();
        CurTaskList = null;
        CurTaskInfo = null;
        RingCount = 0;
        Rewards.Clear();
        CurTalkManager.ResetInfo();
        NotifyMark.Reset();
    }

    /// <param name="isPlayerRefreesh">Another offer, for one of the day's refreshes; else the one that stands.</param>
    public void RefreshInfo(bool isPlayerRefreesh, Action<bool>? onDone) => Client.DataPack.Request("RingTask", "RefreshInfo", [isPlayerRefreesh], reply =>
    {
        if (reply[0] is not JArray offer) return;
        Rewards.Clear();
        SetOffer(offer, reply[1].AsInt(), reply[2]);
        if (isPlayerRefreesh) TodayRefreshedTimes++;
        TellChange();
    }, onDone);

    /// <summary>Buys the day's refreshes back.</summary>
    public void ResetRefresh(Action<bool>? onDone) => Client.DataPack.Request("RingTask", "ResetRefresh", [], reply =>
    {
        Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
        TodayRefreshedTimes = 0;
        TodayResetRefreshTimes++;
        TellChange();
    }, onDone);

    public void StartTask(string taskId, Action<bool>? onDone)
    {
        if (LimitReached is not null || Item(taskId) is not { } task) onDone?.Invoke(false);
        else
            Client.DataPack.Request("RingTask", "StartTask", [taskId], reply =>
            {
                Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
                CurTaskInfo = new RingTaskInfo(task, reply[2].AsLong(), RingTaskState.Doing, []);
                TellChange();
            }, onDone);
    }

    /// <summary>An offer ends the task before it.</summary>
    internal void SetOffer(JToken ids, int ring, JToken rewards)
    {
        CurTaskInfo?.Drop();
        CurTaskInfo = null;
        RingCount = ring;
        CurTaskList = [.. ids.OptArray().Select(id => Item(id.AsString())).OfType<RingTaskData>()];
        AddRewards(rewards);
    }

    private void AddRewards(JToken rewards)
    {
        foreach (var promise in rewards.OptArray())
            Rewards[promise["TaskID"].AsString()] = promise["Rewards"].OptArray().ToList(line => new ItemAmount(line.AsObject()));
    }

    internal static void TellChange() => Client.EventMgr.SendEvent(EventEnum.RingTask_RefreshInfo);

    /// <summary>With the day a new week may have begun, and the count of rings with it.</summary>
    private void OnOverDay()
    {
        if (CurTaskList is not null && CurTaskInfo is null && Client.System.NowTime.DayOfWeek == DayOfWeek.Monday) RefreshInfo(false, null);
        else TellChange();
    }
}
