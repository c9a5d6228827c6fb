/*
 * Keeps the chapter and level tables from the database together with the player's progress and
 * team from the server's JSON. InitData must run before InitInfo, which walks the loaded levels to
 * hand each its record and then starts the online bar, the boss wait and the random drops. A fight
 * starts from EnterDefaultHook, which saves a team first if there is none, and ends up in
 * StartGame of the idle level. The reward helpers at the end turn server replies into bag and
 * equipment changes for the other parts of the class.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The campaign: its chapters and levels, how far the player has come, and the team that fights on his idle level behind all menus.</summary>
public partial class ModCampaign : ClientModule
{
    private const string SpeedUpsToday = "CampaignSpeedUp_Used";

    private readonly Dictionary<int, ChapterData> chapterList = [];
    private readonly Dictionary<int, CampaignInfo> campaignList = [];

    public NotifyMark NotifyMark { get; } = new();
    public TeamInfo Team { get; private set; } = new();

    /// <summary>The stars of all levels.</summary>
    public int TotalRank { get; set; }

    /// <summary>The idle level; 0 before the first is entered.</summary>
    public int NowHook { get; set; }

    /// <summary>The furthest level whose boss is beaten.</summary>
    public int ClearLevel { get; set; }

    public int DefalutHookLevel => Client.System.GetMiscValue<int>("Campaign.DefalutHookLevel");
    public bool IsInHook => Item(NowHook) is not null;

    public int UseSpeedUpLimit => Client.Me.VIPLevel.Data.CampaignSpeedUpTimes;
    public int TodayUseSpeedTimes { get => Client.System.DailyValue[SpeedUpsToday].OptInt(); set => Client.System.DailyValue[SpeedUpsToday] = value; }
    /// <summary>
    /// Held at zero when more was used than the limit now allows: limit 3 with 5 used gives 0, not
    /// -2.
    /// </summary>
    public int RemainSpeedUpTimes => Math.Max(0, UseSpeedUpLimit - TodayUseSpeedTimes);

    public override void InitData(DbAccess db)
    {
        db.Read("Chapter", "ID", chapterList, row => new(row));
        db.Read("Campaign", "ID", campaignList, row => new(new CampaignData(row)));
        // Needs the levels already read. A level without a chapter is skipped here, yet stays
        // reachable through Item.
        foreach (var level in campaignList.Values) level.Data.Chapter?.Campaigns.Add(level.Data.Index, level);
        db.Read("OnlineReward", "ID", rewardList, row => new(row));
        OnlineRewardNotify.SetParentNotify(NotifyMark);
        // Chains the marks from boxes to online rewards to the campaign as a whole.
        boxNotify.SetParentNotify(OnlineRewardNotify);
    }

    public override void InitInfo(JObject json)
    {
        var campaign = json["Campaign"].OptObject();
        Team = TeamInfo.ReadOwn(campaign["Team"]);
        var records = campaign["Info"].OptObject();
        // Goes by the loaded levels, not by the records, so a level without a record is
        // initialised too and a record with an unknown ID is ignored.
        foreach (var (id, level) in campaignList) level.Init(records[$"{id}"].OptObject());
        TotalRank = campaign["TotalRank"].OptInt();
        NowHook = campaign["NowHook"].OptInt();
        ClearLevel = campaign["ClearLevel"].OptInt();
        HookTime = campaign["HookTime"].OptLong();
        InitOnline(campaign);
        // Must follow the level records and NowHook, because the boss wait is worked out from the
        // idle level and whether its boss is beaten.
        InitBoss();
        RandomDropReward();
        Listen(RefreshBuff, EventEnum.Game_Hero_RefreshBuff);
        Listen(() => ResetAdventureValue(), EventEnum.System_OverDay);
    }

    /// <summary>
    /// Clears player state but keeps the loaded tables; ResetData empties those.
    /// </summary>
    public override void ResetInfo()
    {
        Team = new TeamInfo();
        foreach (var level in campaignList.Values) level.Reset();
        TotalRank = 0;
        ResetBoss();
        ResetOnline();
    }

    public override void ResetData()
    {
        chapterList.Clear();
        campaignList.Clear();
        rewardList.Clear();
    }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Campaign");
    public CampaignInfo? Item(int campaignId) => campaignList.GetValueOrDefault(campaignId);
    /// <summary>
    /// Falls back to the default level when NowHook is 0 or unknown, so it can return a level while
    /// IsInHook is false. Null only if the default is missing as well.
    /// </summary>
    public CampaignInfo? GetNowHookCampaign() => Item(NowHook) ?? Item(DefalutHookLevel);
    public ChapterData? GetChapter(int chapterID) => chapterList.GetValueOrDefault(chapterID);
    public ChapterData? GetChapter(CampaignType type, int index) => GetAllChapters(type).Find(chapter => chapter.Index == index);
    /// <summary>
    /// Builds a new list on each call, in the dictionary's order. GetNowChapter relies on that
    /// order: it takes the last unlocked entry and doesn't compare Index.
    /// </summary>
    public List<ChapterData> GetAllChapters(CampaignType type) => [.. chapterList.Values.Where(chapter => chapter.CampaignType == type)];

    /// <summary>The furthest that is open.</summary>
    public ChapterData? GetNowChapter(CampaignType typeCamp = CampaignType.Normal) => GetAllChapters(typeCamp).FindLast(chapter => chapter.Unlocked);

    public void SaveTeam(TeamInfo team, Action<bool>? onDone = null) => Client.DataPack.Request("Campaign", "SetTeam", [team.ToIDArray()], _ =>
    {
        // Team changes only once the reply is handled, and before the event, so listeners already
        // find the new line-up in it.
        team.ApplyTo(Team);
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_SaveTeam, team);
        Client.Hero.CheckNotify();
    }, onDone);

    /// <summary>Starts the fight on the idle level in place of the current scene. Without a team the player's own hero sets out alone.</summary>
    public void EnterDefaultHook(Action<bool>? onDone = null)
    {
        if (Team.ActualCount > 0)
        {
            StartGame(onDone);
            return;
        }
        var team = new TeamInfo();
        // Tries the default role, then the first hero owned. A negative slot from SetHero means
        // nobody was placed, and the caller gets false without a request being sent.
        if (team.SetHero(Client.Me.GetMyHero(Client.Me.DefaultRoleID) ?? Client.Me.GetMyHeros().FirstOrDefault()) < 0) onDone?.Invoke(false);
        else SaveTeam(team, success =>
        {
            // Waits for the save, since the fight takes its heroes from Team.
            if (success) StartGame(onDone);
            else onDone?.Invoke(false);
        });
    }

    public void StartGame(Action<bool>? onDone = null)
    {
        if (GetNowHookCampaign() is { } level) level.StartGame(onDone);
        else onDone?.Invoke(false);
    }

    public void ResetAdventureValue(Action<bool>? onDone = null) => Client.DataPack.Request("Campaign", "ResetAdventureValue", null,
        reply => Client.Me.AdventureValue.SetValue(reply[0].AsInt(), reply[1].AsLong()), onDone);

    private void RefreshBuff(EventEnum type, object?[] args)
    {
        // Officer and timed buffs are loaded first so that the refresh below counts them.
        Team.LoadOfficer(Client.Officer.GetNowOfficer(), Client.Officer.GetNowStamp());
        Team.LoadTimeBuff(Client.Me.TimeBuff);
        Team.RefreshTeamBuff();
    }

    /// <summary>Takes in a reply's rewards, and gives one line for each item.</summary>
    internal static List<RewardItemInfo> TakeInSummed(JToken lines, JToken amounts)
    {
        List<RewardItemInfo> rewards = [];
        // Summed before the bag sees them, so the bag and the caller work on the same merged
        // lines.
        AddUp(rewards, RewardItemInfo.ListOf(lines));
        Client.Bag.ApplyItemAmount(amounts.GetArray(), rewards);
        return rewards;
    }

    /// <summary>A line that has grown moves to the end.</summary>
    private static void AddUp(List<RewardItemInfo> sum, List<RewardItemInfo> lines)
    {
        // Lines without item data or with an amount of zero or less are dropped.
        foreach (var line in lines.Where(line => line is { Data: not null, Amount: > 0 }))
        {
            var earlier = sum.Find(other => other.Data == line.Data);
            if (earlier is not null) sum.Remove(earlier);
            // Makes a new line instead of raising the old one, which may still belong to a
            // caller's list. With A 3, B 1 in the sum, adding A 2 gives B 1, A 5.
            sum.Add(earlier is null ? line : new RewardItemInfo(line.Data, earlier.Amount + line.Amount));
        }
    }

    /// <summary>Takes in the pieces that a reply adds, and gives those that it wants shown.</summary>
    internal static List<EquipInfo> TakeInEquips(JToken added, JToken shown)
    {
        foreach (var piece in added.OptArray()) Client.Equip.AddInfo(new EquipInfo(piece.AsArray()));
        // These are separate objects built from the reply, not the ones added to the player's
        // equipment above.
        return shown.OptArray().ToList(piece => new EquipInfo(piece.AsArray()));
    }
}
