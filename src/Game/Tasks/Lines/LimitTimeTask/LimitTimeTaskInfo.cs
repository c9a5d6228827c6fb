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

    /// <summary>When the server saw the goal reached; 0 until it has told.</summary>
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

    /// <summary>The window opens when an earlier task ended; each that is neither ended nor completed puts it off.</summary>
    public long RemainTime
    {
        get
        {
            long start = Client.LimitTimeTask.StartTime;
            for (var data = Data; data.PrvData is not null; data = data.PrvData)
            {
                var before = Client.LimitTimeTask.TaskInfoDic.GetValueOrDefault(data.PrvData.ID);
                if (before is { EndTime: not 0 })
                {
                    start = before.EndTime;
                    break;
                }
                if (before is not { IsCompleted: true }) start += data.Time;
            }
            return start + Data.Time - Client.System.NowTimeStamp;
        }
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
        if (TaskChecker.Check()) TaskStat.SetStat(DoneKey, 1);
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
        // The next window counts from here.
        EndTime = reply[1].OptLong(EndTime);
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
