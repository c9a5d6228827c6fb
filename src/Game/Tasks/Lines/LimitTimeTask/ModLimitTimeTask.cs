namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A chain of goals for a new player, each to be reached within its own window of time.</summary>
public class ModLimitTimeTask : ClientModule
{
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>When the first window opened.</summary>
    public long StartTime { get; private set; }
    public Dictionary<string, LimitTimeTaskData> LimitTimeTaskDatas { get; } = [];
    public List<LimitTimeTaskInfo> TaskInfoList { get; } = [];
    public Dictionary<string, LimitTimeTaskInfo> TaskInfoDic { get; } = [];

    /// <summary>The counters of each task.</summary>
    public Dictionary<string, Dictionary<string, long>> StatValue { get; private set; } = [];

    /// <summary>The server has sent its list since the login; until then no dot is lit.</summary>
    public bool IsLimitTaskInited { get; private set; }

    public bool IsShow => GetShowTask() is not null;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("LimitTimeTask");
    public LimitTimeTaskData? GetTaskData(string id) => LimitTimeTaskDatas.GetValueOrDefault(id);

    /// <summary>The first task whose reward waits, else the first that is still open.</summary>
    public LimitTimeTaskInfo? GetShowTask() =>
        TaskInfoList.Find(task => task.CanGetReward) ?? TaskInfoList.Find(task => task is { IsCompleted: false, Rewarded: false, IsTimeUp: false });

    public override void InitData(DbAccess db)
    {
        LimitTimeTaskData? last = null;
        foreach (var row in db.Rows("LimitTime"))
        {
            last = new LimitTimeTaskData(row, last);
            LimitTimeTaskDatas.Add(last.ID, last);
        }
    }

    public override void InitInfo(JObject json)
    {
        var state = json["LimitTimeTask"].OptObject();
        StartTime = state["StartTime"].OptLong();
        if (StatValue.Count == 0) StatValue = ReportedTaskStat.ReadAll(state["Stat"]);
        SetTasks(state["Task"].OptObject(), state["Reward"].GetObject());
        Listen(OnFuncUnlocked, EventEnum.System_NewFuncUnlocked);
    }

    public override void ResetInfo()
    {
        IsLimitTaskInited = false;
        DropTasks();
        NotifyMark.Reset();
    }

    public override void ResetData()
    {
        LimitTimeTaskDatas.Clear();
        StatValue.Clear();
    }

    /// <summary>The first window opens with the function.</summary>
    private void OnFuncUnlocked(EventEnum type, object?[] args)
    {
        if (StartTime == 0 && args[0] == GetFunc()) UpdateInfo();
    }

    public void UpdateInfo(Action<bool>? onDone = null) => Client.DataPack.Request("LimitTimeTask", "UpdateInfo", null, reply =>
    {
        // First, since every window counts from it.
        if (!reply[1].IsNone) StartTime = reply[1].OptLong();
        if (reply[0].IsNone) return;
        if (reply[0].GetArray() is { } tasks)
        {
            SetTasks(tasks, null);
            IsLimitTaskInited = true;
            CheckNotify();
        }
        Client.EventMgr.SendEvent(EventEnum.System_LimitTimeTaskInited);
    }, onDone);

    /// <summary>Only the task that is shown has a dot, so a change of one concerns all.</summary>
    public void CheckNotify()
    {
        if (!IsLimitTaskInited) return;
        foreach (var task in TaskInfoList) task.CheckNotify();
    }

    /// <summary>Each is listed before the next is made, whose window depends on it.</summary>
    private void SetTasks(IEnumerable<JToken> tasks, JObject? claimed)
    {
        DropTasks();
        foreach (var json in tasks)
        {
            if (GetTaskData(json["ID"].AsString()) is not { } data) continue;
            var task = new LimitTimeTaskInfo(data, json["EndTime"].OptLong(), (claimed?[data.ID] ?? json["Rewarded"]).OptBool());
            TaskInfoList.Add(task);
            TaskInfoDic[task.ID] = task;
            task.Enabled = true;
        }
    }

    private void DropTasks()
    {
        foreach (var task in TaskInfoList)
        {
            task.Enabled = false;
            task.NotifyMark.Reset();
        }
        TaskInfoList.Clear();
        TaskInfoDic.Clear();
    }
}
