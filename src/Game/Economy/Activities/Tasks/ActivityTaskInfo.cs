namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A task for the whole run of an activity. It is switched on only while that runs.</summary>
public class ActivityTaskInfo : TaskInfo
{
    public ActivityInfo Activity { get; }

    /// <summary>Whom requests about it go to, and what names it there.</summary>
    public virtual string Module => "Activity";
    public virtual JArray Address => [Activity.ID, Data.ID];

    protected override ITaskStat Stat => new ActivityTaskStat(Activity);
    protected override NotifyMark ParentMark => Activity.NotifyMark;

    public ActivityTaskInfo(ActivityInfo activity, TaskData data) : base(data)
    {
        Activity = activity;
        CreateChecker();
    }

    public override void CheckState()
    {
        if (!Activity.AreTasksOpen) Disable();
        else if (!enabled) Enable();
        else base.CheckState();
    }

    public override void GetReward(Action<bool, List<RewardItemInfo>?>? onDone) => Claim(Module, "GetTaskReward", Address, onDone);

    /// <summary>Takes a count that the server keeps itself, and so isn't told of.</summary>
    public virtual void SetCount(string key, long count) => TaskChecker.TaskStat.Root[key] = count;

    /// <summary>What it sells or trades has reached its limit.</summary>
    public virtual void SetSoldOut() => SetState(TaskState.Rewarded);

    protected override TaskInfo? FindTask(int id) => Activity.GetTaskInfo(id);
    protected override void OnClaimed() => Client.EventMgr.SendEvent(EventEnum.Activity_GetTaskReward, Activity.ID, Data.ID, Activity.Type);
}

/// <summary>One that starts again every day. Claim and counters also go into the record of the day, for a new version of the activity.</summary>
public class ActivityDailyTaskInfo(ActivityInfo activity, TaskData data) : ActivityTaskInfo(activity, data)
{
    public bool IsRewarded
    {
        get => Activity.Today("Reward")[$"{Data.ID}"].OptBool();
        set => Activity.Today("Reward")[$"{Data.ID}"] = value;
    }

    protected override ITaskStat Stat => new ActivityDailyTaskStat(Activity);

    public override void Enable()
    {
        if (!enabled) Client.EventMgr.AddListener(EventEnum.System_OverDay, OnOverDay);
        base.Enable();
    }

    public override void Disable()
    {
        if (enabled) Client.EventMgr.RemoveListener(EventEnum.System_OverDay, OnOverDay);
        base.Disable();
    }

    public override void SetState(TaskState state)
    {
        base.SetState(state);
        IsRewarded = state == TaskState.Rewarded;
    }

    public override void SetCount(string key, long count)
    {
        base.SetCount(key, count);
        Activity.Today("Stat")[key] = count;
    }

    private void OnOverDay(EventEnum type, object?[] args)
    {
        Activity.DailyStatValue.Clear();
        SetState(TaskState.Locked);
        CheckState();
    }
}

public class ActivityTaskStat(ActivityInfo activity) : ReportedTaskStat("Activity", "SetTaskStat", activity.ID)
{
    public override Dictionary<string, long> Root => activity.StatValue;
}

public class ActivityDailyTaskStat(ActivityInfo activity) : ReportedTaskStat("Activity", "SetDailyTaskStat", activity.ID)
{
    public override Dictionary<string, long> Root => activity.DailyStatValue;

    public override void SetStat(string key, long value)
    {
        activity.Today("Stat")[key] = value;
        base.SetStat(key, value);
    }
}
