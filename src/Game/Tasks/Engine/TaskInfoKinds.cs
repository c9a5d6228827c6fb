namespace GameClient;

using GameUI;

/// <summary>A task that is done once, and that no list shows.</summary>
public class NormalTaskInfo : TaskInfo
{
    public NormalTaskInfo(TaskData data) : base(data) => CreateChecker();

    protected override ITaskStat Stat => NormalTaskStat.Create();
    protected override void OnClaimed() => Client.EventMgr.SendEvent(EventEnum.Task_GetTaskReward, Data.ID);
}

/// <summary>Counts today's play only, and begins anew at the day change.</summary>
public class DailyTaskInfo : TaskInfo
{
    public DailyTaskInfo(TaskData data) : base(data) => CreateChecker();

    protected override ITaskStat Stat => DailyTaskStat.Create();
    protected override NotifyMark ParentMark => Client.Task.DailyTaskNotifyMark;

    /// <summary>A reward that waits is called to mind at every check, so also at each new level.</summary>
    public override void CheckState()
    {
        base.CheckState();
        if (NotifyMark.IsNotify && UI.Load.CurrentLoad == UIType.None) TaskTip.Show("有日常任务已完成： " + Data.Name, () => CanGetReward);
    }

    protected override void OnClaimed()
    {
        if (TaskChecker is AtVIPLevelChecker) TaskChecker.SetStat(AtVIPLevelChecker.ClaimedKey, 1);
        Client.EventMgr.SendEvent(EventEnum.Task_GetDailyTaskReward, Data.ID);
    }
}

/// <summary>A goal for the long run, mostly one of a chain.</summary>
public class AchieveTaskInfo : TaskInfo
{
    public class AchieveTaskStat() : ReportedTaskStat("Achieve", "SetAchieveStat")
    {
        private static AchieveTaskStat? shared;

        public static AchieveTaskStat Create() => shared ??= new();
        public override Dictionary<string, long> Root => Client.Task.AchieveStatValue;
    }

    public AchieveTaskInfo(TaskData data) : base(data) => CreateChecker();

    protected override ITaskStat Stat => AchieveTaskStat.Create();
    protected override NotifyMark ParentMark => Client.Task.AchieveTaskNotifyMark;

    /// <summary>It is announced once for good.</summary>
    public override void CheckState()
    {
        base.CheckState();
        if (!CanGetReward || UI.Load.CurrentLoad != UIType.None) return;
        var told = $"Achieve_{Data.ID}";
        if (Client.Setting.GetBool(told, false)) return;
        TaskTip.Show($"有成就任务已完成： {Data.Name}", () => CanGetReward);
        Client.Setting.SetBool(told, true);
    }

    public override void GetReward(Action<bool, List<RewardItemInfo>?>? onDone) => Claim("Achieve", "GetAchieveReward", [Data.ID], onDone);
    protected override void OnClaimed() => Client.EventMgr.SendEvent(EventEnum.Task_GetAchieveTaskReward, Data.ID);
}
