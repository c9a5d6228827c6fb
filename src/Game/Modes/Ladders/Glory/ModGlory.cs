/*
 * Holds the player's state in the glory ladder and makes the server calls that change it. InitData
 * reads grades, chests and reward bands from the database; RefreshInfo then loads season, score
 * and chest states, and with them the defence team if there is none yet. Grade, remaining fights
 * and season times are worked out on each read from the score, the daily values and the clock, so
 * they need no updating of their own. Ranking is filled by GetLeaderBoard, not by RefreshInfo.
 * ResetInfo clears the player's state but keeps the tables.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// Limited means that the fights are used up but a ticket can still be bought; BuyTicketLimited
/// means that the tickets are used up too.
/// </summary>
public enum GloryEnterState { BuyTicketLimited, Limited, CanEnter }

public enum BuyGloryTicketState { HasRemainPlayTimes, Limited, NoGem, CanReset }

/// <summary>The ladder of the seasons: a matched opponent, a score, and grades with their chests.</summary>
public class ModGlory : ClientModule
{
    /// <summary>
    /// In seconds, the unit of EndTime and the server clock.
    /// </summary>
    private const int Day = 86400;

    public GloryInfo GloryInfo { get; private set; } = new();
    public List<GloryData> GloryList { get; private set; } = [];
    public List<RankingReward> RewardList { get; private set; } = [];

    /// <summary>It attacks and defends; null until it is loaded.</summary>
    public TeamInfo? Team { get; private set; }
    public int season { get; private set; } = 1;
    public long EndTime { get; private set; }
    public int Score { get; private set; }
    public int HistoryScore { get; private set; }
    public int WinCount { get; private set; }

    /// <summary>As of the last look at the board; 0 for none.</summary>
    public int Ranking { get; private set; }

    /// <summary>By slot; null where the grade has none.</summary>
    public List<GloryChestInfo?> GloryChests { get; private set; } = [];

    /// <summary>Counted from 1.</summary>
    public int Grade => GetGrade(Score);
    /// <summary>
    /// Grades count from 1 and the list from 0. The list must have been filled by InitData, as
    /// Grade is at least 1 even when it is empty.
    /// </summary>
    public GloryData CurrentGloryData => GloryList[Grade - 1];

    /// <summary>Points to the next grade; 0 at the top.</summary>
    public int ScoreTip => Grade < GloryList.Count ? GloryList[Grade].Score - Score : 0;

    /// <summary>
    /// Both counters live in the system's daily values, not in this module, so ResetInfo leaves
    /// them alone.
    /// </summary>
    private static JObject Today => Client.System.DailyValue;
    public int TodayPlayedTimes { get => Today["Glory_Played"].OptInt(); set => Today["Glory_Played"] = value; }
    public int TodayBuyTicket { get => Today["Glory_BuyTicket"].OptInt(); private set => Today["Glory_BuyTicket"] = value; }

    public int PlayLimit => Client.System.GetMiscValue<int>("Glory.PlayLimit");
    public int TimeLimit => Client.System.GetMiscValue<int>("Glory.TimeLimit");
    public int FrontHeroLimit => Client.System.GetMiscValue<int>("Glory.FrontHeroLimit");
    public int PlayHeroCount => Client.System.GetMiscValue<int>("Glory.PlayHeroCount");
    public int PlayInterval => Client.System.GetMiscValue<int>("Glory.PlayInterval");
    public int BuyTicketGemCost => Client.System.GetMiscValue<int>("Glory.BuyTicketGemCost");
    public int LimitBuyTicket => Client.Me.VIPLevel.Data.LimitBuyGloryTicket;
    public int RemainPlayTimes => Math.Max(0, PlayLimit - TodayPlayedTimes);
    public bool IsOpen => TimeBoforeClose > 0;
    public long TimeBoforeClose => Math.Max(0, EndTime - Client.System.NowTimeStamp);
    public int SeasonCD => Client.System.GetMiscValue<int>("Glory.CDTime") * Day;
    /// <summary>
    /// The break is counted from the end of the season. With a break of 2 days, 172800 seconds, and
    /// a season that ended 100 seconds ago, 172700 are left. An open season gives 0, and so does a
    /// break that is over.
    /// </summary>
    public long TimeBeforeOpen => IsOpen ? 0 : Math.Max(0, EndTime + SeasonCD - Client.System.NowTimeStamp);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Glory");
    public SystemFunc? GetBuyTicketFunc() => Client.FuncMgr.GetFunc("Glory.BuyTicket");
    /// <summary>
    /// Counts the grades whose starting score is reached. With starts at 0, 100 and 300, a score of
    /// 150 reaches two and gives grade 2. A score below the first start still gives 1.
    /// </summary>
    public int GetGrade(int score) => Math.Max(1, GloryList.Count(grade => grade.Score <= score));
    public RankingReward? GetNowGloryReward() => RankingReward.Of(RewardList, Ranking);
    public RankingReward? GetHigherGloryReward() => RankingReward.Above(RewardList, Ranking);

    public GloryEnterState GetGloryEnterState() =>
        RemainPlayTimes > 0 ? GloryEnterState.CanEnter : TodayBuyTicket < LimitBuyTicket ? GloryEnterState.Limited : GloryEnterState.BuyTicketLimited;

    /// <summary>
    /// The order decides which reason is given: remaining fights come before the ticket limit, and
    /// the limit before the price.
    /// </summary>
    public BuyGloryTicketState GetBuyTicketState() =>
        RemainPlayTimes > 0 ? BuyGloryTicketState.HasRemainPlayTimes
        : TodayBuyTicket >= LimitBuyTicket ? BuyGloryTicketState.Limited
        : Client.Me.Gem.Amount < BuyTicketGemCost ? BuyGloryTicketState.NoGem
        : BuyGloryTicketState.CanReset;

    public override void InitData(DbAccess db)
    {
        var chests = db.Rows("GloryChest", row => new GloryChestData((int)row.GetValue("ID"), row.OptValue("Name", ""), row.OptValue("Prefab", "")))
            .ToDictionary(chest => chest.ID);
        // The rows must come in rising order of Score, because GetGrade counts the reached grades
        // and the count is then used as a position in this list.
        GloryList = [.. db.Rows("Glory", row => new GloryData(row, chests))];
        RewardList = [.. db.Rows("GloryReward", row => new RankingReward((int)row.GetValue("Ranking"), RankingReward.ReadItems(row, 6)))];
    }

    public override void ResetInfo()
    {
        // Without a team, the next RefreshDefenceTeam asks the server again.
        Team = null;
        GloryInfo = new();
        GloryChests = [];
        Score = 0;
        HistoryScore = 0;
        WinCount = 0;
        Ranking = 0;
        EndTime = 0;
    }

    /// <summary>
    /// For the result of a fight. The score may fall, while the best score only rises here.
    /// </summary>
    internal void SetScore(int score)
    {
        Score = score;
        HistoryScore = Math.Max(HistoryScore, score);
    }

    public void RefreshInfo(Action<bool>? onDone) => Client.DataPack.Request("Glory", "GetState", null, reply =>
    {
        season = reply[0].AsInt();
        EndTime = reply[1].AsLong();
        // Score has to be set before the chests are built below, since CurrentGloryData follows
        // from it.
        Score = reply[2].AsInt();
        HistoryScore = reply[3].AsInt();
        WinCount = reply[4].AsInt();
        // One state per slot, in slot order. A slot beyond the end of this list counts as Locked,
        // the enum's zero value.
        var states = reply[5].AsArray().ToList(state => (GloryChestState)state.AsInt());
        GloryChests =
            [.. CurrentGloryData.Chests.Select((chest, slot) => chest is null ? null : new GloryChestInfo(chest, slot + 1, states.ElementAtOrDefault(slot)))];
        RefreshDefenceTeam();
    }, onDone);

    public void RefreshDefenceTeam(Action<bool>? onDone = null)
    {
        if (Team is null) Client.DataPack.Request("Glory", "GetTeam", null, reply => Adopt(TeamInfo.ReadOwn(reply[0])), onDone, showWaiting: false);
    }

    public void SaveDefenceTeam(TeamInfo team, Action<bool>? onDone)
    {
        // An unchanged team reports success at once, without a request.
        if (Team?.IsSame(team) == true) onDone?.Invoke(true);
        else Client.DataPack.Request("Glory", "SetTeam", [team.ToIDArray()], _ => Adopt(new TeamInfo(team)), onDone);
    }

    private void Adopt(TeamInfo team)
    {
        // Set before the heroes' marks are checked, so that the check can see the new team.
        Team = team;
        Client.Hero.CheckNotify();
    }

    /// <summary>A ticket gives all of the day's fights back.</summary>
    public void BuyTicket(Action<bool>? onDone)
    {
        // Checked here as well as in the board. A refusal reports false and sends nothing.
        if (GetBuyTicketState() != BuyGloryTicketState.CanReset) onDone?.Invoke(false);
        else Client.DataPack.Request("Glory", "BuyTicket", [season], reply =>
        {
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            // RemainPlayTimes goes back to the full PlayLimit through this.
            TodayPlayedTimes = 0;
            TodayBuyTicket = reply[1].AsInt();
            Client.EventMgr.SendEvent(EventEnum.Glory_BuyTicket);
        }, onDone);
    }

    public void RefreshEnemy(Action<bool>? onDone) =>
        Client.DataPack.Request("Glory", "RefreshEnemy", [season], reply => GloryInfo.EnemyPlayer = PlayerInfo.Read<GloryEnemy>(reply[0]), onDone);

    public void GetLeaderBoard(Action<bool, List<GloryEnemy>?> onDone) => Client.DataPack.RequestValue("Glory", "GetLeaderBoard", [season], reply =>
    {
        // The own place comes beside the rows, so it is known even if the player isn't among them.
        Ranking = reply[0].AsInt();
        return reply[1].AsArray().ToList(PlayerInfo.Read<GloryEnemy>);
    }, onDone);

    public void GetBattleLog(Action<bool, List<GloryBattleLog>?> onDone) =>
        Client.DataPack.RequestValue("Glory", "GetBattleLog", [season], reply => reply[0].AsArray().ToList(log => new GloryBattleLog(log)), onDone);
}
