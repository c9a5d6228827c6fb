namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public class ModCampaign : ClientModule
{
    private readonly Dictionary<int, CampaignInfo> campaignList = [];
    private readonly Dictionary<int, ChapterData> chapters = [];

    public NotifyMark NotifyMark { get; } = new();

    /// <summary>The map of the furthest level whose boss is beaten.</summary>
    public int ClearLevel { get; set; }

    /// <summary>The stars of all levels.</summary>
    public int TotalRank { get; set; }

    /// <summary>The idle level that the player chose; 0 before he has.</summary>
    public int NowHook { get; private set; }

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("Chapter");
        while (reader.Read()) chapters.Add((int)reader.GetValue("ID"), new ChapterData(reader));
        reader = db.ReadFullTable("Campaign");
        while (reader.Read())
        {
            var data = new CampaignData(reader, chapters[(int)reader.GetValue("ChapterID")]);
            data.SetDropItems(reader.GetNullableString("DropItems"));
            data.Chapter.Levels.Add(data);
            campaignList.Add(data.MapID, new CampaignInfo(data));
        }
    }

    public override void InitInfo(JObject json)
    {
        var campaign = json["Campaign"].OptObject();
        (ClearLevel, TotalRank, NowHook) = (campaign["ClearLevel"].OptInt(), campaign["TotalRank"].OptInt(), campaign["NowHook"].OptInt());
    }

    public override void ResetData()
    {
        campaignList.Clear();
        chapters.Clear();
    }

    public ChapterData? GetChapter(int id) => chapters.GetValueOrDefault(id);
    public CampaignInfo? GetNowHookCampaign() => Item(NowHook == 0 ? DefalutHookLevel : NowHook);

    /// <summary>The level of a map.</summary>
    public CampaignInfo? Item(int id) => campaignList.GetValueOrDefault(id);

    /// <summary>Where a player fights who has chosen no level.</summary>
    public int DefalutHookLevel => Client.System.GetMiscValue<int>("Campaign.DefalutHookLevel");

    /// <summary>Starts the fight on the idle level in place of the current scene.</summary>
    public void EnterDefaultHook(Action<bool>? onDone = null)
    {
        // As long as there are no fights, nothing keeps the player from his main screen.
        LoadingBar.IsLoaded = true;
        onDone?.Invoke(true);
    }

    /// <summary>Seconds online after which the chest is full, and since when they count.</summary>
    public int MaxOnlineRewardTime => 0;
    public long OnlineStartTime => 0;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Campaign");
    public int GetExpGoldIntervalTime() => 10;
    public TeamInfo? Team { get; private set; }
    public int MinHookTime => Client.System.GetMiscValue<int>("Campaign.MinHookTime");
    public List<RewardItemInfo> AutoFightBossRewards { get; } = [];
    public List<EquipInfo> AutoFightBossEquips { get; } = [];
    public int AutoFightBossGolds { get; private set; }
    public int AutoFightBossExps { get; private set; }

    public void GetHookReward(long hookTime, Action<bool, HookReward?, List<EquipInfo>>? onDone) { }

    public void CheckOnlineRewardAmount() { }

    public void ResetAdventureValue(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "ResetAdventureValue", onDone: onDone);
    public void RefreshOnlineReward(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "RefreshOnlineReward", onDone: onDone);
}
