namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The tasks of the table "Task", their counters and their red dots. Activities keep their own tasks.</summary>
public class ModTask : ClientModule
{
    private readonly OrderedDictionary<int, TaskData> taskDataList = [];
    private readonly OrderedDictionary<int, TaskInfo> taskInfoList = [];

    /// <summary>For the entry on the main screen: daily tasks and achievements.</summary>
    public NotifyMark TaskNotifyMark { get; } = new();
    public NotifyMark MainTaskNotifyMark { get; } = new();
    public NotifyMark DailyTaskNotifyMark { get; } = new();
    public NotifyMark AchieveTaskNotifyMark { get; } = new();
    public NotifyMark MazeTowerNotifyMark { get; } = new();

    /// <summary>How many daily tasks were claimed today, and the activity score that they brought.</summary>
    public int FinishedDailyTask { get; private set; }
    public int DailyScoreGet { get; private set; }

    public Dictionary<string, long> StatValue { get; private set; } = [];
    public Dictionary<string, long> DailyStatValue { get; private set; } = [];
    public Dictionary<string, long> AchieveStatValue { get; private set; } = [];

    /// <summary>What all achievements are worth together, reached or not.</summary>
    public int AchieveTotalScore => GetTask(TaskMode.AchieveTask).Sum(task => task.Data.ScoreGet);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Task");
    public TaskInfo? Item(int taskID) => taskInfoList.GetValueOrDefault(taskID);
    public TaskData? GetTaskData(int taskID) => taskDataList.GetValueOrDefault(taskID);

    /// <summary>In the order of the table.</summary>
    public IEnumerable<TaskInfo> Tasks => taskInfoList.Values;
    public IEnumerator<TaskInfo> GetEnumerator() => Tasks.GetEnumerator();

    public override void InitData(DbAccess db)
    {
        TaskNotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        MainTaskNotifyMark.SetParentNotify(Client.Campaign.NotifyMark);
        DailyTaskNotifyMark.SetParentNotify(TaskNotifyMark);
        AchieveTaskNotifyMark.SetParentNotify(TaskNotifyMark);
        MazeTowerNotifyMark.SetParentNotify(Client.Maze.NotifyMark);
        db.Read("Task", "ID", taskDataList, row => new(row));
    }

    public override void InitInfo(JObject json)
    {
        foreach (var data in taskDataList.Values)
            if (CreateTask(data) is { } task) taskInfoList.Add(data.ID, task);
        var today = Client.System.DailyValue["DailyTask"];
        StatValue = ReportedTaskStat.Read(json["Task"].Get("Stat"));
        DailyStatValue = ReportedTaskStat.Read(today["Stat"]);
        AchieveStatValue = ReportedTaskStat.Read(json["Achieve"].Get("Stat"));
        foreach (var part in new[] { json["Task"], today, json["Achieve"], json["MazeTower"] })
            foreach (var task in Claimed(part)) task.SetState(TaskState.Rewarded);
        foreach (var task in Claimed(today)) CountDailyTask(task.Data);

        // Some conditions read modules that take their part of the snapshot after this one.
        Listen(CheckAll, EventEnum.Player_LevelUp, EventEnum.System_ClientInited);
        Listen(OnOverDay, EventEnum.System_OverDay);
        foreach (var task in Tasks) task.Enable();
        Listen(WithdrawGifts, EventEnum.Hero_Defuse, EventEnum.Hero_UpgradeRank, EventEnum.Friend_OnDelete);
        Client.Timer.AddUpdateTimer(DailyTimeChecker.PollTime, WithdrawGifts);
    }

    /// <summary>A condition that is met isn't watched any more, but hours pass, and heroes and friends go.</summary>
    private void WithdrawGifts()
    {
        foreach (var task in Tasks)
            if (task.CanGetReward) task.TaskChecker.Check();
    }

    public override void ResetInfo()
    {
        foreach (var task in Tasks) task.Disable();
        taskInfoList.Clear();
        FinishedDailyTask = DailyScoreGet = 0;
        StatValue = [];
        DailyStatValue = [];
        AchieveStatValue = [];
    }

    public override void ResetData()
    {
        foreach (var mark in new[] { DailyTaskNotifyMark, AchieveTaskNotifyMark, TaskNotifyMark, MainTaskNotifyMark, MazeTowerNotifyMark }) mark.Reset();
        taskDataList.Clear();
        TaskChecker.ClearRegistedChecker();
    }

    /// <summary>The tasks of a mode as a list shows them: those that can be claimed first, the others by their place.</summary>
    public List<TaskInfo> GetDisplayTask(TaskMode mode)
    {
        var shown = Checked(Tasks.Where(task => task.Data.TaskMode == mode && task.ShouldDisplay));
        return [.. shown.Where(task => task.CanGetReward), .. shown.Where(task => !task.CanGetReward).OrderBy(task => task.Data.Sort)];
    }

    /// <summary>All tasks of a mode, whatever their state.</summary>
    public List<TaskInfo> GetTask(TaskMode mode) => Checked(Tasks.Where(task => task.Data.TaskMode == mode));

    internal void CountDailyTask(TaskData claimed)
    {
        FinishedDailyTask++;
        DailyScoreGet += claimed.ScoreGet;
    }

    private static TaskInfo? CreateTask(TaskData data) => data.TaskMode switch
    {
        TaskMode.NormalTask => new NormalTaskInfo(data),
        TaskMode.DailyTask => new DailyTaskInfo(data),
        TaskMode.AchieveTask => new AchieveTaskInfo(data),
        TaskMode.MazeTower => new MazeTaskInfo(data),
        _ => null,
    };

    private IEnumerable<TaskInfo> Claimed(JToken part)
    {
        var claims = part.Get("Reward").OptObject();
        foreach (var id in claims.Keys)
            if (Item(int.Parse(id, CultureInfo.InvariantCulture)) is { } task && claims[id].AsBool()) yield return task;
    }

    /// <summary>Takes them one by one, since checking a task may unlock the next.</summary>
    private static List<TaskInfo> Checked(IEnumerable<TaskInfo> tasks)
    {
        List<TaskInfo> list = [];
        foreach (var task in tasks)
        {
            task.TaskChecker.Check();
            list.Add(task);
        }
        return list;
    }

    private void CheckAll()
    {
        foreach (var task in Tasks) task.CheckState();
    }

    private void OnOverDay()
    {
        FinishedDailyTask = DailyScoreGet = 0;
        DailyStatValue.Clear();
        foreach (var task in Tasks.Where(task => task.Data.TaskMode == TaskMode.DailyTask))
        {
            task.Disable();
            task.Enable();
        }
    }
}
