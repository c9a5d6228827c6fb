namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The story: a chain of tasks of which the player stands at one, and side tasks that open along it.</summary>
public class ModMainTask : ClientModule
{
    /// <summary>Stands in wherever the server names no task.</summary>
    public const string FirstTaskID = "0-1";

    private readonly OrderedDictionary<string, MainTaskInfo> branchTaskList = [];

    public OrderedDictionary<string, MainTaskData> TaskDataItems { get; } = [];

    /// <summary>Replaced at every step. Null when the server names a task that the table lacks.</summary>
    public MainTaskInfo? CurTaskInfo { get; private set; }
    public TaskTalkManager CurTalkManager { get; } = new();

    /// <summary>The counters of each task.</summary>
    public Dictionary<string, Dictionary<string, long>> StatValue { get; private set; } = [];

    public string CurTaskID => CurTaskInfo?.mTaskData.ID ?? FirstTaskID;
    internal IEnumerable<MainTaskInfo> Branches => branchTaskList.Values;

    public MainTaskData? Item(string taskId) => TaskDataItems.GetValueOrDefault(taskId);

    /// <summary>Without the row that marks the end.</summary>
    public List<MainTaskData> GetAllTaskData() => [.. TaskDataItems.Values.SkipLast(1)];
    public List<MainTaskData> GetAllMainTaskData() => [.. TaskDataItems.Values.Where(data => data.IsMainTask).SkipLast(1)];

    /// <summary>What the player can work on: the step of the story, then the open branches.</summary>
    public List<MainTaskInfo> NowTaskList() =>
        [.. Branches.Where(branch => branch.IsUnlocked).Prepend(CurTaskInfo).OfType<MainTaskInfo>().Where(task => task.State != TaskState.Rewarded)];

    public override void InitData(DbAccess db)
    {
        MainTaskData? last = null;
        foreach (var data in db.Rows("MainTask", row => new MainTaskData(row)))
        {
            TaskDataItems.Add(data.ID, data);
            last?.NextData = data;
            last = data;
        }
        foreach (var line in db.Rows("MainTaskTalk", row => new MainTaskTalkData(row))) Item(line.TaskID)?.AddTalkData(line);
    }

    public override void InitInfo(JObject json)
    {
        Listen(OnRewardSeen, EventEnum.Task_MainTaskGetReward);
        Listen(CheckAll, EventEnum.System_ClientInited, EventEnum.Hero_Defuse, EventEnum.Hero_UpgradeRank, EventEnum.Friend_OnDelete);
        var story = json["MainTask"].OptObject();
        StatValue = ReportedTaskStat.ReadAll(story["Stat"]);
        foreach (var data in TaskDataItems.Values.Where(data => data.IsBranchTask))
        {
            var branch = branchTaskList[data.ID] = new MainTaskInfo(data);
            if (story["Reward"].Get(data.ID).OptBool()) branch.SetState(TaskState.Rewarded);
        }
        StandAt(story["TaskId"].OptString(FirstTaskID), isFinished: false);
    }

    public override void ResetInfo()
    {
        foreach (var branch in Branches) branch.ResetInfo();
        branchTaskList.Clear();
        CurTaskInfo?.ResetInfo();
        CurTaskInfo = null;
        CurTalkManager.ResetInfo();
        StatValue.Clear();
    }

    public override void ResetData() => TaskDataItems.Clear();

    public void RefreshBranchList()
    {
        foreach (var branch in Branches)
            if (branch.IsUnlocked) branch.Enabled = true;
    }

    internal void OnClaimed(MainTaskData claimed, string nextId)
    {
        if (claimed.IsMainTask) StandAt(nextId, isFinished: nextId == claimed.ID);
        else branchTaskList.Remove(claimed.ID);
        Client.EventMgr.SendEvent(EventEnum.Task_CompleteMainTask, claimed.IsMainTask, claimed.ID);
    }

    private void StandAt(string taskId, bool isFinished)
    {
        var data = Item(taskId);
        if (data is null) Log.Error($"MainTask {taskId} not found!");
        CurTaskInfo = data is null ? null : new MainTaskInfo(data, isFinished || data.NextData is null);
        if (CurTaskInfo is { State: not TaskState.Rewarded }) CurTaskInfo.Enabled = true;
        RefreshBranchList();
    }

    /// <summary>
    /// The rewards of a step were shown, on whichever screen it was claimed: the next step opens with its talk. Where a new level or a new hero
    /// is still to be seen, the talk waits for the end of that.
    /// </summary>
    private void OnRewardSeen(EventEnum type, object?[] args)
    {
        if (args is [true, ..]) UI.Dialog.AfterNews(CurTalkManager.StartTalk);
    }

    /// <summary>Some conditions read modules that take their part of the snapshot after this one, and aren't told of heroes and friends who go.</summary>
    private void CheckAll()
    {
        foreach (var task in NowTaskList()) task.TaskChecker?.Check();
    }
}
