namespace GameClient;

using System.Globalization;
using GameUI;

/// <summary>A task of the timed challenge as this player has it.</summary>
public class LimitTimeTaskInfo
{
    /// <summary>Stored when the goal is reached in time, whatever the kind of condition.</summary>
    private const string DoneKey = "TaskCampaign";

    /// <summary>Levels are counted from the map after this number.</summary>
    private const int MapBase = 1000;

    private bool enabled;

    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.LimitTimeTask.NotifyMark);
    public string ID => Data.ID;

    /// <summary>When the goal was reached, on which the next window opens; 0 until then.</summary>
    public long EndTime { get; private set; }
    public bool Rewarded { get; private set; }
    public LimitTimeTaskData Data { get; }
    public TaskChecker TaskChecker { get; }
    public LimitTimeTaskStat TaskStat { get; }

    /// <summary>The player has looked at it once, on this device.</summary>
    public bool IsRead { get; private set; }

    public LimitTimeTaskInfo(LimitTimeTaskData data, long endTime, bool rewarded)
    {
        Data = data;
        EndTime = endTime;
        Rewarded = rewarded;
        string? mark = null;
        IsRead = CacheFile.Read(ReadFile, ref mark) && mark == bool.TrueString;
        TaskStat = new LimitTimeTaskStat(this);
        TaskChecker = TaskChecker.CreateChecker(data.TaskType, data.TaskParam, data.TaskGoal, TaskStat);
        TaskChecker.OnTaskComplete += CheckState;
    }

    /// <summary>Reached within the window. A level that is cleared later doesn't bring a failed task back.</summary>
    public bool IsCompleted => TaskChecker.Completed && (EndTime != 0 || TaskStat.GetStat(DoneKey) > 0);
    public bool CanGetReward => IsCompleted && !Rewarded;
    public bool IsTimeUp => RemainTime < 0;

    public long RemainTime => CloseOf(Data) - Client.System.NowTimeStamp;

    /// <summary>A window opens when the task before it has ended, or when that one's time is over.</summary>
    private static long CloseOf(LimitTimeTaskData data)
    {
        if (data.PrvData is not { } before) return Client.LimitTimeTask.StartTime + data.Time;
        var end = Client.LimitTimeTask.TaskInfoDic.GetValueOrDefault(before.ID)?.EndTime ?? 0;
        return (end != 0 ? end : CloseOf(before)) + data.Time;
    }

    /// <summary>The map of the level to clear.</summary>
    public int Goal => int.TryParse(Data.TaskParam, CultureInfo.InvariantCulture, out int map) ? map : 0;
    public float Progress => Level is null ? 0 : (float)ClearedLevels / (Goal - MapBase);
    public string ProgressStr => Level is null ? "" : $"{ClearedLevels}/{Goal - MapBase}";

    public string Desc
    {
        get
        {
            if (Level is not { } level) return "";
            string goal = $"{UIData.StrColorSkyBlue}{level.FullName}{UIData.StrColorEnd}，{Data.Description}";
            if (IsCompleted) return $"已通关\n{goal}";
            return IsTimeUp ? "任务完成失败" : $"{UIData.StrColorGreen}{CommonUtil.GetDayOrTime(RemainTime)}{UIData.StrColorEnd}内限时通关\n{goal}";
        }
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            TaskChecker.Enabled = value;
            CheckState();
        }
    }

    private static int ClearedLevels => Math.Max(0, Client.Campaign.ClearLevel - MapBase);
    private CampaignData? Level => (TaskChecker as TaskCampaignChecker)?.Level?.Data;
    private string ReadFile => "LimitTimeTaskReadPoint_" + ID;

    public void CheckState()
    {
        if (!enabled) return;
        var wasCompleted = IsCompleted;
        if (TaskChecker.Check()) TaskStat.SetStat(DoneKey, 1);
        if (IsCompleted && !wasCompleted) EndTime = Client.System.NowTimeStamp;
        Client.LimitTimeTask.CheckNotify();
    }

    public void CheckNotify() => NotifyMark.ChangeNotify(Client.LimitTimeTask.GetShowTask() == this && (!IsRead || CanGetReward));

    public void Read()
    {
        if (IsRead) return;
        IsRead = true;
        CacheFile.Save(ReadFile, bool.TrueString);
        CheckNotify();
    }

    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone) => Client.DataPack.RequestValue("LimitTimeTask", "GetReward", [ID], reply =>
    {
        var lines = Data.RewardList.ConvertAll(reward => new RewardItemInfo(reward));
        Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
        Rewarded = true;
        Client.LimitTimeTask.CheckNotify();
        return lines;
    }, onDone);
}

/// <summary>The counters of one task of the challenge. They stand still once it is over.</summary>
public class LimitTimeTaskStat(LimitTimeTaskInfo info) : ReportedTaskStat("LimitTimeTask", "SetLimitTimeTaskStat", info.ID)
{
    public LimitTimeTaskInfo Info { get; } = info;

    public override Dictionary<string, long> Root => Of(Client.LimitTimeTask.StatValue, Info.ID);

    public override void SetStat(string key, long value)
    {
        if (Info is { IsTimeUp: false, Rewarded: false, EndTime: 0 }) base.SetStat(key, value);
    }
}
