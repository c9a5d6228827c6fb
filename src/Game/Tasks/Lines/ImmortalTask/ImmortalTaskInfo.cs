namespace GameClient;

using NorPlugin.Data.Json;

public enum ImmortalTaskState { None, Completed, Rewarded, Doing }

/// <summary>A task that was dealt. When it is paid, the next one takes its place in the same record. The server rounds as these formulas do.</summary>
public class ImmortalTaskInfo
{
    /// <summary>By so many percent each hero after the first shortens a task.</summary>
    public const int BoostPerHero = 5;

    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.ImmortalTask.NotifyMark);
    public ImmortalTaskData Data { get; private set; } = null!;
    public ImmortalHeroType HeroType { get; private set; } = null!;
    public TeamInfo Team { get; private set; } = new();

    /// <summary>0 before it has begun.</summary>
    public long StartTime { get; private set; }
    public List<ItemAmount> RewardList { get; private set; } = [];

    public ImmortalTaskInfo(JObject json) => InitInfo(json);

    public int HeroCount { get; private set; }
    public string RequirementStr => HeroType.Description;
    public int Honour => (int)MathF.Ceiling(Client.ImmortalTask.HonourPerMin * Data.Duration + HeroType.Honour);

    /// <summary>Minutes, with this team and at the guild's present level.</summary>
    public int Duration => HeroCount < 1 ? Data.Duration
        : (int)MathF.Floor((1 - ((HeroCount - 1) * (BoostPerHero / 100f) + (Client.Me.Guild?.LevelData.ImmortalBoost ?? 0) * 0.01f)) * Data.Duration);

    /// <summary>Below 0 when it is over.</summary>
    public long LeftSeconds => Duration * 60 - (StartTime == 0 ? 0 : Client.System.NowTimeStamp - StartTime);
    public string LeftTimeStr => GetState() == ImmortalTaskState.Completed ? "已完成" : $@"{TimeSpan.FromSeconds(LeftSeconds):hh\:mm\:ss}";
    public int FinishNowCost =>
        (int)MathF.Ceiling(Math.Max(0, StartTime + Duration * 60 - Client.System.NowTimeStamp) / 60f * Client.ImmortalTask.FinishNowCostPerMin);
    public bool CanGetReward => StartTime != 0 && LeftSeconds <= 0;

    /// <summary>Whether the tables have what a task object names.</summary>
    public static bool IsKnown(JObject json) =>
        Client.ImmortalTask.GetTaskData(json["ID"].OptInt()) is not null && Client.ImmortalTask.GetHeroType(json["Require"][0].OptInt()) is not null;

    public void InitInfo(JObject json)
    {
        var module = Client.ImmortalTask;
        Data = module.GetTaskData(json["ID"].AsInt())!;
        HeroType = module.GetHeroType(json["Require"][0].OptInt())!;
        RewardList = [.. json["Reward"].OptArray().Select(id => module.GetTaskReward(id.AsInt())).OfType<ItemAmount>()
            .Select(reward => new ItemAmount(reward.Data, (int)MathF.Ceiling(Data.Multiple * reward.Amount)))];
        SetRun(json["StartTime"].OptLong(), TeamInfo.ReadOwn(json["Team"]));
        // Also those who were given up since: they have shortened the task all the same.
        HeroCount = json["Team"].OptArray().Count(hero => hero.IsObject || hero.OptInt() > 0);
        module.SetLastRefreshTime(json["LastRefreshTime"].OptLong());
    }

    public ImmortalTaskState GetState() => StartTime == 0 ? ImmortalTaskState.None : LeftSeconds < 0 ? ImmortalTaskState.Completed : ImmortalTaskState.Doing;

    /// <summary>Heroes are free when the time is over, claimed or not.</summary>
    public bool IsWorkingHero(int heroId) => HeroCount > 0 && !CanGetReward && Team.IsInTeam(heroId);

    /// <summary>Heroes of the wanted type, whether they are free or not.</summary>
    public List<HeroInfo> GetAvailableHeros() => Client.Me.GetMyHeros().FindAll(hero => (hero.Data.Data.HeroType & HeroType.ID) == HeroType.ID);

    /// <summary>Without a guild the reward is out of reach.</summary>
    public void CheckNotify() => NotifyMark.ChangeNotify(CanGetReward && Client.Me.Guild is not null);

    public void Start(TeamInfo team, Action<bool>? onDone) => Client.DataPack.Request("Immortal", "Start", [Data.ID, team.ToIDArray()], reply =>
    {
        SetRun(reply[0].AsLong(), new TeamInfo(team));
        Client.EventMgr.SendEvent(EventEnum.ImmortalTask_Start, Data.ID);
    }, onDone);

    public void GiveUp(Action<bool>? onDone) => Client.DataPack.Request("Immortal", "GiveUp", [Data.ID], _ =>
    {
        SetRun(0, new TeamInfo());
        Client.EventMgr.SendEvent(EventEnum.ImmortalTask_GiveUp, Data.ID);
    }, onDone);

    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (!CanGetReward) onDone?.Invoke(false, null);
        else Client.DataPack.RequestValue("Immortal", "GetReward", [Data.ID], reply => Collect(reply, next: reply[2]), onDone);
    }

    /// <summary>Without enough gems nothing happens.</summary>
    public void FinishNow(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (Client.Me.Gem.Amount < FinishNowCost) return;
        Client.DataPack.RequestValue("Immortal", "FinishNow", [Data.ID], reply =>
        {
            var lines = Collect(reply, next: reply[3]);
            Client.Me.Gem.SetAmount(reply[2].AsInt(), null);
            return lines;
        }, onDone);
    }

    private List<RewardItemInfo> Collect(Reply reply, JToken next)
    {
        var lines = Client.Bag.TakeIn(reply[0], reply[1]);
        InitInfo(next.AsObject());
        CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.ImmortalTask_GetTaskReward, Data.ID, Honour);
        return lines;
    }

    private void SetRun(long startTime, TeamInfo team)
    {
        StartTime = startTime;
        Team = team;
        HeroCount = team.ActualCount;
    }
}
