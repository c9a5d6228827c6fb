namespace GameClient;

using GameUI;

/// <summary>A task of the story as this player has it.</summary>
public class MainTaskInfo
{
    private bool enabled;

    public NotifyMark NotifyMark { get; } = new();
    public TaskState State { get; private set; }

    /// <summary>Null at the end of the story.</summary>
    public TaskChecker? TaskChecker { get; private set; }
    public MainTaskData mTaskData { get; }

    /// <param name="isFinished">The story ends with this entry, so there is nothing left to do or to claim.</param>
    public MainTaskInfo(MainTaskData data, bool isFinished = false)
    {
        mTaskData = data;
        if (isFinished) State = TaskState.Rewarded;
        else CreateChecker();
    }

    public MainTaskData CurTaskData => mTaskData;
    public List<MainTaskTalkData>? CurTaskTalkData => mTaskData.TalkItems;
    public int Progress => TaskChecker?.TaskProgress ?? 0;
    public int Goal => TaskChecker?.TaskGoal ?? 0;
    public string ProgressStr => TaskChecker?.ProgressStr ?? "";
    public bool IsCompleted => State == TaskState.Completed;
    public bool IsTalkTask => TaskChecker is TaskTalkChecker;
    public bool IsCampaignTask => TaskChecker is TaskCampaignChecker;
    public bool IsPlayerLevelTask => TaskChecker is PlayerLevelChecker;

    /// <summary>
    /// Chapter and step are compared each by itself: a branch of "2-5" is shut again from "3-1" to "3-4". So the table hangs branches on
    /// the first step of a chapter.
    /// </summary>
    public bool IsUnlocked
    {
        get
        {
            if (mTaskData.IsMainTask) return true;
            int parentChapter = 0, parentStep = 0, chapter = 0, step = 0;
            CommonUtil.SplitTaskId(mTaskData.ParentID!, ref parentChapter, ref parentStep);
            CommonUtil.SplitTaskId(Client.MainTask.CurTaskID, ref chapter, ref step);
            return chapter >= parentChapter && step >= parentStep;
        }
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (value) Enable();
            else Disable();
        }
    }

    public void CreateChecker() => TaskChecker = TaskChecker.CreateChecker(mTaskData.GoalType, mTaskData.GoalParam, mTaskData.GoalNum, new MainTaskStat(this));
    public List<ItemAmount> GetTaskReward() => mTaskData.RewardList;
    public void ResetInfo() => Enabled = false;

    public void SetState(TaskState state)
    {
        if (state == State) return;
        State = state;
        CheckState();
    }

    /// <summary>For conditions that no event tells of. What is claimed stays so.</summary>
    public void CheckProgress()
    {
        if (State != TaskState.Rewarded && Progress >= Goal) SetState(TaskState.Completed);
    }

    /// <summary>Runs again from within itself when the condition completes or fails.</summary>
    public void CheckState()
    {
        if (!enabled || TaskChecker is not { } checker) return;
        if (State == TaskState.Rewarded)
        {
            NotifyMark.ChangeNotify(false);
            checker.Enabled = false;
            if (!checker.Completed) checker.SetAsCompleted();
            return;
        }
        State = checker.Check() ? TaskState.Completed : TaskState.Doing;
        NotifyMark.ChangeNotify(IsCompleted);
        checker.Enabled = true;
        if (IsCompleted && checker is TaskOperateChecker or TaskCampaignChecker && !LoadingBar.IsShowing && Client.Inited)
            TaskTip.Show("有主线任务已完成： " + mTaskData.Name, () => IsCompleted);
    }

    /// <summary>Claims the reward. A step of the story then makes room for the next.</summary>
    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (!IsCompleted)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue("MainTask", "GetTaskReward", [mTaskData.ID], reply =>
        {
            var lines = mTaskData.RewardList.ConvertAll(reward => new RewardItemInfo(reward));
            Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
            SetState(TaskState.Rewarded);
            Client.MainTask.OnClaimed(mTaskData, reply[1].OptString(ModMainTask.FirstTaskID));
            return lines;
        }, onDone);
    }

    private void Enable()
    {
        NotifyMark.SetParentNotify(Client.Task.MainTaskNotifyMark);
        TaskChecker?.OnTaskComplete += CheckState;
        TaskChecker?.OnTaskFail += CheckState;
        CheckState();
    }

    private void Disable()
    {
        TaskChecker?.OnTaskComplete -= CheckState;
        TaskChecker?.OnTaskFail -= CheckState;
        State = TaskState.Locked;
        TaskChecker?.Enabled = false;
        NotifyMark.Reset();
    }
}

/// <summary>The counters of one task of the story.</summary>
public class MainTaskStat(MainTaskInfo info) : ReportedTaskStat("MainTask", "SetTaskStat", info.mTaskData.ID)
{
    public override Dictionary<string, long> Root => Of(Client.MainTask.StatValue, info.mTaskData.ID);
}
