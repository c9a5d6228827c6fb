namespace GameClient;

public enum RingTaskState { NotStart, Doing, Completed }

/// <summary>The errand that runs. Its condition counts only from the end of the journey on.</summary>
public class RingTaskInfo
{
    /// <summary>Screens claim whenever they draw a completed task; one request is enough.</summary>
    private bool isClaiming;

    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.RingTask.NotifyMark);
    public RingTaskState State { get; private set; }
    public RingTaskData Data { get; }
    public long StartTime { get; }
    public TaskChecker TaskChecker { get; }
    public Dictionary<string, long> StatValue { get; }

    public RingTaskInfo(RingTaskData data, long startTime, RingTaskState state, Dictionary<string, long> counters)
    {
        Data = data;
        StartTime = startTime;
        State = state;
        StatValue = counters;
        TaskChecker = TaskChecker.CreateChecker(data.TaskType, data.TaskParam, data.TaskGoal, new RingTaskStat(this));
        TaskChecker.OnTaskComplete += () => State = RingTaskState.Completed;
        CheckReach();
    }

    /// <summary>What is left of the journey.</summary>
    public long RemainSecs => State == RingTaskState.Doing ? Math.Max(0, StartTime + Data.Time - Client.System.NowTimeStamp) : 0;

    /// <summary>At least a second of the journey has passed.</summary>
    public bool IsRunning => State == RingTaskState.Doing && RemainSecs < Data.Time;
    public int FinishNowCostGem => Data.GemCost + (int)MathF.Ceiling(RemainSecs / 60f * Client.RingTask.FinishNowCost);

    public string RemainTimeDesc() => State == RingTaskState.Completed ? "已完成" : $"倒计时：{RemainSecs / 60 % 60}分{RemainSecs % 60}秒";
    public List<ItemAmount> NowTaskReward() => Client.RingTask.RewardOf(Data);

    /// <summary>At the journey's end the dot lights, and the condition begins to listen.</summary>
    public void CheckReach()
    {
        if (RemainSecs > 0) return;
        TaskChecker.Enabled = State == RingTaskState.Doing;
        NotifyMark.ChangeNotify(true);
    }

    /// <summary>Does nothing before the task is complete, and while a claim is under way.</summary>
    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (State != RingTaskState.Completed || isClaiming) return;
        isClaiming = true;
        Client.DataPack.RequestValue("RingTask", "GetReward", [Data.ID], reply =>
        {
            List<RewardItemInfo> lines = [.. NowTaskReward().Select(reward => new RewardItemInfo(reward))];
            Client.RingTask.RingTodayCount = reply[0].AsInt();
            Client.RingTask.Rewards.Remove(Data.ID);
            Client.RingTask.SetOffer(reply[3], reply[1].AsInt(), reply[4]);
            RingPlace.Stored = RingPlace.Stored.After(Data);
            Client.Bag.ApplyItemAmount(reply[2].GetArray(), lines);
            Client.EventMgr.SendEvent(EventEnum.RingTask_GetTaskReward);
            ModRingTask.TellChange();
            return lines;
        }, (success, lines) =>
        {
            isClaiming = false;
            onDone?.Invoke(success, lines);
        });
    }

    /// <summary>Pays for what is left of journey and condition, and claims.</summary>
    public void FinishNow(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (State == RingTaskState.Completed) GetReward(onDone);
        else
            Client.DataPack.Request("RingTask", "FinishNow", [Data.ID], reply =>
            {
                Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
                State = RingTaskState.Completed;
                GetReward(onDone);
            });
    }

    /// <summary>Hands in what the task asks for.</summary>
    public void Devote(Action<bool>? onDone)
    {
        if (Data.GetDevoteItem is not { Data: { } item } wanted) return;
        Client.DataPack.Request("RingTask", "DevoteItem", [Data.ID, item.ID], reply =>
        {
            if (item.ItemType == ItemType.RewardGold) Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
            else item.MyInfo?.SetAmount(reply[0].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Item_DevoteItem, item.ID, wanted.Amount);
            ModRingTask.TellChange();
        }, onDone);
    }

    internal void Drop()
    {
        TaskChecker.Enabled = false;
        NotifyMark.ChangeNotify(false);
    }

    private sealed class RingTaskStat(RingTaskInfo info) : ReportedTaskStat("RingTask", "SetTaskStat", info.Data.ID)
    {
        public override Dictionary<string, long> Root => info.StatValue;

        public override void SetStat(string key, long value)
        {
            if (info.State == RingTaskState.Doing) base.SetStat(key, value);
        }
    }
}
