/*
 * Keeps the client's state of the mine mode and carries its requests to the server. InitData fills
 * the two tables, InitEnd asks for the own spot once the mode is unlocked, and InitInfo with a
 * band and an area fetches a page and refreshes the own spot with it. Replies about the own spot
 * pass through ReadOwn or GetOccupyReward, which end in NoticeCheck so that the mark follows
 * MyMine. The views read MyMine, CurrentMine and Team from here, and ResetInfo drops them together
 * with the timer.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The spots that players take, rob and shield. They lie in five bands of levels with five areas each.</summary>
public class ModMine : ClientModule
{
    public const int MinePageMin = 1, MinePageMax = 5;
    /// <summary>
    /// Adding and removing the timer both pass this interval with NoticeCheck, so the two calls
    /// must keep matching.
    /// </summary>
    private const float CheckSeconds = 60;

    /// <summary>
    /// Keyed by MineID, the kind of spot, while MineMapDatas is keyed by the ID of the place
    /// itself.
    /// </summary>
    public Dictionary<int, MineData> MineDatas { get; } = [];
    public Dictionary<int, MineMapData> MineMapDatas { get; } = [];

    /// <summary>The own occupation is over, and its pile waits.</summary>
    public NotifyMark NotifyMark { get; } = new();
    /// <summary>
    /// Null while the player holds no spot. It stays set after the occupation has run out, until
    /// the pile is collected.
    /// </summary>
    public MineInfo? MyMine { get; internal set; }

    /// <summary>The spot that was looked at last, and that the next fight is for.</summary>
    public MineInfo? CurrentMine { get; set; }

    /// <summary>The defence; null until it is loaded.</summary>
    public TeamInfo? Team { get; private set; }
    public TeamInfo BattleTeam { get; private set; } = new();

    public ItemData ProtectSign => Client.Item.FindItemByType(ItemType.ProtectSign)!;
    public int MaxUseProtectCount => Client.System.GetMiscValue<int>("Mine.MaxUseProtectCount");
    public int DailyAttackTimes => Client.Me.VIPLevel.Data.MineAttackTimes;
    public int DailyOccupyTimes => Client.Me.VIPLevel.Data.MineOccupyTimes;
    /// <summary>
    /// The limit comes from the VIP level and the server's daily value counts what is used: a limit
    /// of 5 with 2 used leaves 3.
    /// </summary>
    public int RemainAttackTimes => DailyAttackTimes - Client.System.DailyValue["MineAttackTimes"].OptInt();
    public int RemainOccupyTimes => DailyOccupyTimes - Client.System.DailyValue["MineOccupyTimes"].OptInt();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Mine");
    /// <summary>
    /// The band number ends the key, so band 2 reads "Mine.RequireLevelMin_2". Both limits belong
    /// to the band.
    /// </summary>
    public int GetRequireLevelMin(int minePage) => Client.System.GetMiscValue<int>("Mine.RequireLevelMin_" + minePage);
    public int GetRequireLevelMax(int minePage) => Client.System.GetMiscValue<int>("Mine.RequireLevelMax_" + minePage);

    /// <summary>-1 when no band fits.</summary>
    public int GetRequireMinePage(int playerLevel) => Enumerable.Range(MinePageMin, MinePageMax)
        .FirstOrDefault(page => GetRequireLevelMin(page) <= playerLevel && playerLevel <= GetRequireLevelMax(page), -1);

    public List<int> GetPageIDs(int page0, int page1) =>
        [.. MineMapDatas.Values.Where(place => place.Page0 == page0 && place.Page1 == page1).Select(place => place.ID)];

    public void SetBattleTeam(TeamInfo team) => team.ApplyTo(BattleTeam);
    /// <summary>
    /// An occupation runs out without any message from the server, so the timer calls this as well
    /// as the replies that change MyMine.
    /// </summary>
    public void NoticeCheck() => NotifyMark.ChangeNotify(MyMine is { IsOutDate: true });

    public override void InitData(DbAccess db)
    {
        // Building a MineData marks its output items as dropped in the mine, so the item data has
        // to be loaded before this runs.
        db.Read("Mine", "MineID", MineDatas, row => new(row));
        db.Read("MineMap", "ID", MineMapDatas, row => new((int)row.GetValue("ID"), (int)row.GetValue("Page0"), (int)row.GetValue("Page1")));
    }

    public override void InitInfo(JObject json) => Client.Timer.AddUpdateTimer(CheckSeconds, NoticeCheck);

    public override void InitEnd()
    {
        NotifyMark.SetParentNotify(Client.Home.NotifyMark);
        // The reply comes later, so MyMine is still null when this method returns.
        if (GetFunc() is { Unlocked: true }) Client.DataPack.Request("Mine", "GetMyMine", null, reply => ReadOwn(reply[0]));
    }

    public override void ResetInfo()
    {
        MyMine = null;
        CurrentMine = null;
        Team = null;
        BattleTeam = new();
        Client.Timer.RemoveUpdateTimer(CheckSeconds, NoticeCheck);
    }

    public override void ResetData()
    {
        MineDatas.Clear();
        MineMapDatas.Clear();
        NotifyMark.Reset();
    }

    private void ReadOwn(JToken json)
    {
        // Anything but an object with a numeric ID means that the player holds no spot, and clears
        // MyMine.
        MyMine = json is JObject spot && spot["ID"].IsNumber ? new MineInfo(spot, isOwn: true) : null;
        NoticeCheck();
    }

    /// <summary>The spots of an area of a band, and the own one wherever it lies.</summary>
    public void InitInfo(int page0, int page1, Action<bool, List<MineInfo>?> onDone)
    {
        var ids = JArray.From(GetPageIDs(page0, page1), id => id);
        Client.DataPack.RequestValue("Mine", "InitInfo", [ids], reply =>
        {
            // The reply holds the page's spots at 0, the own spot at 1 and the defence's power as
            // the server knows it at 2. The own spot is read first, so onDone already sees the new
            // MyMine.
            ReadOwn(reply[1]);
            // The power is compared only with a loaded team: 12000 here against 11500 there sends
            // a sync, equal values send nothing.
            if (Team is null) RefreshDefenceTeam();
            else if (Team.TotalBattlePoint != reply[2].OptInt()) SyncInfo(Team);
            return reply[0].OptObject().Where(spot => spot.IsObject).Select(spot => new MineInfo(spot)).ToList();
        }, onDone);
    }

    public void RefreshDefenceTeam(Action<bool>? onDone = null)
    {
        // Once Team is set no request goes out, and onDone runs only for a request.
        if (Team is null) Client.DataPack.Request("Mine", "GetTeam", null, reply => Adopt(TeamInfo.ReadOwn(reply[0])), onDone, showWaiting: false);
    }

    public void SaveTeam(TeamInfo team, Action<bool>? onDone) => Client.DataPack.Request("Mine", "SetTeam", [team.ToIDArray(), team.TotalBattlePoint], _ =>
    {
        // Team changes only after the server has answered, and gets a new TeamInfo instead of the
        // caller's object.
        Adopt(new TeamInfo(team));
        SyncInfo(team);
    }, onDone);

    /// <summary>Tells the server a team's power, which only the client works out in full. It sets no team.</summary>
    public void SyncInfo(TeamInfo team) => Client.DataPack.AddPack("Mine", "SyncInfo", [team.ToIDArray(), team.TotalBattlePoint]);

    private void Adopt(TeamInfo team)
    {
        // The hero marks are checked again after Team is set, since they are to follow the new
        // defence.
        Team = team;
        Client.Hero.CheckNotify();
    }

    /// <summary>The newest first.</summary>
    public void GetLog(Action<bool, List<MineLog>?> onDone) =>
        Client.DataPack.RequestValue("Mine", "GetLog", null,
            reply => reply[0].OptArray().Select(log => new MineLog(log)).OrderByDescending(log => log.Time).ToList(), onDone);

    /// <summary>Collects the pile; after the end of the occupation this frees the spot.</summary>
    public void GetOccupyReward(Action<bool, List<RewardItemInfo>?> onDone) => Client.DataPack.RequestValue("Mine", "GetOccupyReward", null, reply =>
    {
        // While the occupation still runs, the pile starts anew from the server's time and robbery
        // count. Otherwise the spot is given up here, and the mark goes out with it.
        if (MyMine is { IsOutDate: false } own)
        {
            own.LastRewardTime = reply[1].AsLong();
            own.RobCount = reply[2].AsInt();
        }
        else MyMine = null;
        NoticeCheck();
        return Client.Bag.TakeIn(reply[3], reply[0]);
    }, onDone);
}
