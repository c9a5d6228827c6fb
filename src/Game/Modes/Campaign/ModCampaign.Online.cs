namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What grows while the player is online: a bar that time and kills fill into boxes of spoils, and a cycle of gifts.</summary>
public partial class ModCampaign
{
    private const int StepsPerBox = 100, SaveSeconds = 120;

    /// <summary>The bar is saved whenever it has grown by this share.</summary>
    private const double SaveShare = 0.1;

    private readonly NotifyMark boxNotify = new();
    private readonly Dictionary<int, OnlineRewardData> rewardList = [];
    private List<OnlineRewardInfo> rewardInfoList = [];
    private float OneEnemyProgress, EnemyProgressLimit, LastProgressPercentage;

    /// <summary>While boxes are being opened the server's count isn't known, so nothing is saved over it.</summary>
    private bool isOpeningBoxes;

    public NotifyMark OnlineRewardNotify { get; } = new();

    /// <summary>Earned and not yet opened.</summary>
    public int BoxCount { get; private set; }

    /// <summary>What one box takes; as many seconds, without kills.</summary>
    public float BoxProgress { get; private set; }
    public float CumulativeOnlineTimeProgress { get; private set; }
    public float KillEnemyProgress { get; private set; }

    /// <summary>1 is a full box.</summary>
    public float ProgressPercentage => (KillEnemyProgress + CumulativeOnlineTimeProgress) / BoxProgress;

    /// <summary>When the cycle of gifts began.</summary>
    public long OnlineStartTime { get; set; }
    public long AlreadyOnlineTime => Client.System.NowTimeStamp - OnlineStartTime;

    /// <summary>Seconds into the cycle at which its last gift is ready.</summary>
    public int MaxOnlineRewardTime => rewardInfoList.Select(gift => gift.Data.Time).DefaultIfEmpty().Max();
    public bool IsGetAllOnlineRewards => rewardInfoList.TrueForAll(gift => gift.State == RewardState.Rewarded);

    public SystemFunc? GetOnlineRewardFunc() => Client.FuncMgr.GetFunc("Campaign.OnlineReward");
    public OnlineRewardData? GetOnlineRewardData(int id) => rewardList.GetValueOrDefault(id);
    public List<OnlineRewardInfo> GetRewardInfoList() => [.. rewardInfoList];

    private void InitOnline(JObject campaign)
    {
        OnlineStartTime = campaign["OnlineStartTime"].OptLong();
        BoxCount = campaign["BoxCount"].OptInt();
        KillEnemyProgress = campaign["KillEnemyProgress"].OptInt();
        CumulativeOnlineTimeProgress = campaign["CumulativeOnlineTimeProgress"].OptInt();
        BoxProgress = Math.Max(1, Client.System.GetMiscValue<float>("Campaign.BoxProgress"));
        OneEnemyProgress = Client.System.GetMiscValue<float>("Campaign.OneEnemyProgress");
        EnemyProgressLimit = Client.System.GetMiscValue<float>("Campaign.EnemyProgressLimit");
        LastProgressPercentage = 0;
        Client.Timer.AddUpdateTimer(SaveSeconds, SaveOnlineProgress);
        Client.Timer.AddUpdateTimer(BoxProgress / StepsPerBox, () => GmAddProgress(1f / StepsPerBox));
        Client.Timer.AddUpdateTimer(1, () => rewardInfoList.ForEach(static gift => gift.CheckNotify()));
        Listen(HandleKillEnemy, EventEnum.GameScene_KillEnemy);
    }

    private void ResetOnline()
    {
        SetGifts([]);
        BoxCount = 0;
        isOpeningBoxes = false;
        CheckOnlineRewardAmount();
    }

    /// <param name="percent">In boxes.</param>
    public void GmAddProgress(float percent)
    {
        CumulativeOnlineTimeProgress += BoxProgress * percent;
        CheckOnlineProgress();
    }

    private void HandleKillEnemy(EventEnum type, object?[] args)
    {
        if (KillEnemyProgress >= EnemyProgressLimit) return;
        KillEnemyProgress += OneEnemyProgress;
        CheckOnlineProgress();
    }

    /// <summary>Makes at most one box; what is over stays in the bar.</summary>
    private void CheckOnlineProgress()
    {
        if (ProgressPercentage >= 1)
        {
            CumulativeOnlineTimeProgress += KillEnemyProgress - BoxProgress;
            KillEnemyProgress = 0;
            BoxCount++;
            CheckOnlineRewardAmount();
            SaveOnlineProgress();
        }
        else if (ProgressPercentage - LastProgressPercentage >= SaveShare) SaveOnlineProgress();
    }

    public void SaveOnlineProgress()
    {
        if (isOpeningBoxes) return;
        LastProgressPercentage = ProgressPercentage;
        Client.DataPack.Request("Campaign", "SaveOnlineProgress", [BoxCount, CumulativeOnlineTimeProgress, KillEnemyProgress], _ => { }, showWaiting: false);
    }

    public void CheckOnlineRewardAmount() => boxNotify.ChangeNotify(BoxCount > 0);

    /// <summary>Opens all boxes. Those that the server refuses are kept.</summary>
    public void UseOnlineProgressBox(Action<bool, List<RewardItemInfo>, List<EquipInfo>>? onDone)
    {
        if (isOpeningBoxes) return;
        // A save that was lost must not cost a box.
        SaveOnlineProgress();
        var boxes = BoxCount;
        isOpeningBoxes = true;
        List<RewardItemInfo> rewards = [];
        List<EquipInfo> equips = [];
        Client.DataPack.Request("Campaign", "UseOnlineProgressBox", null, reply =>
        {
            BoxCount -= boxes;
            CheckOnlineRewardAmount();
            equips = TakeInEquips(reply[4], reply[3]);
            rewards = RewardItemInfo.ListOf(reply[0]).FindAll(line => line.Amount > 0);
            Client.Bag.ApplyItemAmount(reply[1].GetArray(), rewards);
        }, success =>
        {
            isOpeningBoxes = false;
            onDone?.Invoke(success, rewards, equips);
        });
    }

    /// <summary>Asks for the gifts of the cycle; when all are taken, that begins the next.</summary>
    public void RefreshOnlineReward(Action<bool>? onDone = null) => Client.DataPack.Request("Campaign", "RefreshOnlineReward", [], reply =>
    {
        OnlineStartTime = reply[1].AsLong();
        List<OnlineRewardInfo> gifts = [];
        foreach (var gift in reply[0].OptArray())
            if (GetOnlineRewardData(gift["BoxID"].OptInt()) is { } row) gifts.Add(new OnlineRewardInfo(gift.AsObject(), row));
        SetGifts(gifts);
    }, onDone);

    public void ClearOnlineRewardState() => rewardInfoList.ForEach(gift => gift.State = RewardState.Doing);

    private void SetGifts(List<OnlineRewardInfo> gifts)
    {
        foreach (var gift in rewardInfoList) gift.NotifyMark.Reset();
        rewardInfoList = gifts;
        foreach (var gift in gifts) gift.CheckNotify();
    }
}
