namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>
/// A task as the player has it: its condition, its state and its red dot. The constructor of a derived class ends with
/// <see cref="CreateChecker"/>; the owner restores the claimed ones with <see cref="SetState"/>, then enables all in their order.
/// </summary>
public class TaskInfo(TaskData data)
{
    public const string RewardHint = "恭喜你完成任务并获得以下奖励";

    public NotifyMark NotifyMark { get; } = new();
    public TaskData Data { get; } = data;
    public TaskState State { get; private set; }

    /// <summary>The task that this one waits for; known while it is enabled.</summary>
    public TaskInfo? RequireTaskInfo { get; private set; }
    public TaskChecker TaskChecker { get; protected set; } = null!;
    public Action? OnGetReward;
    protected bool enabled;

    public int Progress => TaskChecker.TaskProgress;
    public int Goal => TaskChecker.TaskGoal;
    public string ProgressStr => TaskChecker.ProgressStr;
    public bool CanGetReward => State == TaskState.Completed;
    public bool ShouldDisplay => TaskChecker is not (INotShowInTaskList or INotShowInTaskListButShowRedPoint) && TaskChecker.IsShow(this);

    /// <summary>Where the condition keeps its counters.</summary>
    protected virtual ITaskStat Stat => new NullTaskStat();

    /// <summary>The mark below which the red dot hangs while the task is enabled.</summary>
    protected virtual NotifyMark? ParentMark => null;

    /// <summary>The task of a number among those that this one may wait for.</summary>
    protected virtual TaskInfo? FindTask(int id) =>
        Data.TaskMode is TaskMode.NormalTask or TaskMode.DailyTask or TaskMode.AchieveTask ? Client.Task.Item(id) : null;

    public virtual void CreateChecker() => TaskChecker = TaskChecker.CreateChecker(Data.TaskType, Data.TaskParam, Data.TaskGoal, Stat);

    public virtual void Enable()
    {
        if (enabled) return;
        enabled = true;
        if (ParentMark is { } parent) NotifyMark.SetParentNotify(parent);
        TaskChecker.OnTaskComplete += CheckState;
        TaskChecker.OnTaskFail += CheckState;
        RequireTaskInfo = Data.RequireTaskID is { } id ? FindTask(id) : null;
        RequireTaskInfo?.TaskChecker.OnTaskComplete += CheckState;
        CheckState();
    }

    public virtual void Disable()
    {
        if (!enabled) return;
        enabled = false;
        TaskChecker.OnTaskComplete -= CheckState;
        TaskChecker.OnTaskFail -= CheckState;
        RequireTaskInfo?.TaskChecker.OnTaskComplete -= CheckState;
        RequireTaskInfo = null;
        State = TaskState.Locked;
        TaskChecker.Enabled = false;
        NotifyMark.Reset();
    }

    public virtual void SetState(TaskState state)
    {
        if (state == State) return;
        State = state;
        CheckState();
    }

    /// <summary>Runs again from within itself when the condition completes or fails, so every step bears repeating.</summary>
    public virtual void CheckState()
    {
        if (!enabled) return;
        if (State is TaskState.Fail or TaskState.Rewarded)
        {
            NotifyMark.ChangeNotify(false);
            TaskChecker.Enabled = false;
            // Those who wait for a claimed task hear of it, although its counter may be gone.
            if (State == TaskState.Rewarded && !TaskChecker.Completed) TaskChecker.SetAsCompleted();
            return;
        }
        if (RequireTaskInfo is { State: TaskState.Completed }) RequireTaskInfo.CheckState();
        if (Client.Me.Level.NowLevel < Data.RequireLevel || RequireTaskInfo is { State: < TaskState.Completed }) State = TaskState.Locked;
        else State = TaskChecker.Check() ? TaskState.Completed : TaskState.Doing;
        NotifyMark.ChangeNotify(CanGetReward && (ShouldDisplay || TaskChecker is INotShowInTaskListButShowRedPoint));
        // Last, since switching on checks once more, and a kind may let its task fail then.
        TaskChecker.Enabled = State == TaskState.Doing;
    }

    /// <param name="onDone">With the lines to show; null after a failure.</param>
    public virtual void GetReward(Action<bool, List<RewardItemInfo>?>? onDone) => Claim("Task", "GetTaskReward", [Data.ID], onDone);

    public void GetRewardAndShow() => GetReward((success, lines) =>
    {
        if (success && lines is { Count: > 0 }) GetItemDialog.Show(Data.Name, lines, RewardHint);
    });

    /// <summary>Claims by a route that answers with the new amounts of the row's rewards.</summary>
    protected void Claim(string module, string action, JArray args, Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (!CanGetReward)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue(module, action, args, reply =>
        {
            var lines = Data.RewardList.ConvertAll(reward => new RewardItemInfo(reward));
            SetState(TaskState.Rewarded);
            if (Data.TaskMode == TaskMode.DailyTask) Client.Task.CountDailyTask(Data);
            OnGetReward?.Invoke();
            Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
            OnClaimed();
            return lines;
        }, onDone);
    }

    /// <summary>The rewards are in the bag: the place to tell the game.</summary>
    protected virtual void OnClaimed() { }
}
