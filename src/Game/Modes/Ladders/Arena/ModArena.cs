/*
 * Keeps the player's arena standing, opponents, defence team and daily counts, and sends the
 * arena's requests. InitData reads the grounds and rewards, and RefreshInfo fetches what changes
 * on the server. For a fight, SetBattleTeam comes first, then StartGame checks the limits and
 * leaves the rest to ArenaInfo, which calls back CountFight at the start and MoveTo after a win.
 * Balances and bought counts are taken from the replies, not worked out here. The daily counts
 * live in Client.System.DailyValue, the rest in this object.
 */
namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// Limited means no fights left, but a ticket can still be bought; BuyTicketLimited means that the
/// tickets are used up as well.
/// </summary>
public enum ArenaEnterState { BuyTicketLimited, Limited, InCD, CanEnter }

public enum BuyArenaTicketState { HasRemainPlayTimes, Limited, NoGem, CanReset }

public enum ResetArenaCDState { NotInCD, NoGem, CanReset }

/// <summary>The ranked ladder: who beats a better place takes it. It shows no texts; its screens do.</summary>
public class ModArena : ClientModule
{
    /// <summary>The last place that can be worshipped.</summary>
    public const int WorshipRank = 3;

    /// <summary>
    /// Keyed by the time of the fight, which is also what the server is asked with.
    /// </summary>
    private readonly Dictionary<long, ArenaFullBattleLog> fullLogCache = [];
    private List<ArenaData> arenaList = [];

    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark RankingNotify { get; } = new();
    public ArenaInfo ArenaInfo { get; private set; } = new();
    public List<RankingReward> RewardList { get; private set; } = [];

    /// <summary>Fights for the player while he is away; null until it is loaded.</summary>
    public TeamInfo? DefenceTeam { get; private set; }

    /// <summary>The present and the best place; 0 for none yet.</summary>
    public int Ranking { get; private set; }
    public int HistroyRanking { get; private set; }

    /// <summary>When the running cool-down began; 0 without one.</summary>
    public long LastTime { get; private set; }
    public List<ArenaEnemy> EnemyPlayers { get; private set; } = [];
    public ArenaEnemy? TopOnePlayer { get; private set; }

    private static JObject Today => Client.System.DailyValue;
    public int TodayPlayedTimes { get => Today["Arena_Played"].OptInt(); private set => Today["Arena_Played"] = value; }
    /// <summary>
    /// Goes on counting when a ticket sets TodayPlayedTimes back to 0.
    /// </summary>
    public int TodayTotalPlayedTimes { get => Today["Arena_TotalPlayed"].OptInt(); private set => Today["Arena_TotalPlayed"] = value; }
    public int TodayBuyTicket { get => Today["Arena_BuyTicket"].OptInt(); private set => Today["Arena_BuyTicket"] = value; }
    public int TodayResetCD { get => Today["Arena_ResetCD"].OptInt(); private set => Today["Arena_ResetCD"] = value; }

    public int PlayLimit => Client.System.GetMiscValue<int>("Arena.PlayLimit");
    public int TimeLimit => Client.System.GetMiscValue<int>("Arena.TimeLimit");
    public int NoCDAtVIPLevel => Client.System.GetMiscValue<int>("Arena.NoCDAtVIPLevel");
    public int BuyTicketGemCost => Client.System.GetMiscValue<int>("Arena.BuyTicketGemCost");
    public int RefreshEnemyCost => Client.System.GetMiscValue<int>("Arena.RefreshEnemyCost");
    public int LogPay => Client.System.GetMiscValue<int>("Arena.LogPay");
    /// <summary>
    /// Free from the given VIP level on. A cost of 0 also switches the cool-down off, in
    /// GetArenaEnterState and in CountFight.
    /// </summary>
    public int ResetCDGemCost => Client.Me.VIPLevel < NoCDAtVIPLevel ? Client.System.GetMiscValue<int>("Arena.ResetCDGemCost") : 0;
    public int LimitBuyTicket => Client.Me.VIPLevel.Data.LimitBuyArenaTicket;
    /// <summary>
    /// Stops at 0: 7 fights played under a limit of 5 leave 0, not -2.
    /// </summary>
    public int RemainPlayTimes => Math.Max(0, PlayLimit - TodayPlayedTimes);
    /// <summary>
    /// Seconds still to wait. A start at 1000 with an interval of 600 leaves 350 at 1250, and 0
    /// from 1600 on.
    /// </summary>
    public long PlayCDTime => LastTime == 0 ? 0 : Math.Max(0, LastTime + Client.System.GetMiscValue<int>("Arena.PlayInterval") - Client.System.NowTimeStamp);
    public bool CanEnter => GetArenaEnterState() == ArenaEnterState.CanEnter;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Arena");
    public SystemFunc? GetLogFunc() => Client.FuncMgr.GetFunc("Arena.Log");
    public SystemFunc? GetResetCDFunc() => Client.FuncMgr.GetFunc("Arena.ResetCD");
    public int GetDefenceBattlePower() => DefenceTeam?.TotalBattlePoint ?? 0;
    public RankingReward? GetNowArenaReward() => RankingReward.Of(RewardList, Ranking);
    public RankingReward? GetHigherArenaReward() => RankingReward.Above(RewardList, Ranking);
    /// <summary>
    /// Before the first fight ArenaInfo holds a plain MapData, so the cast gives null and the first
    /// ground stands in; null if there are no grounds.
    /// </summary>
    public ArenaData? ArenaData => ArenaInfo.Data as ArenaData ?? arenaList.FirstOrDefault();
    /// <summary>
    /// Null without grounds, which makes ArenaInfo.StartGame answer false.
    /// </summary>
    public ArenaData? GetRandomArena() => arenaList.Count == 0 ? null : arenaList[Dice.Range(0, arenaList.Count)];
    /// <summary>
    /// BattleTeam has no setter, so the choice is applied to the object that ArenaInfo already
    /// holds. It must have a leader before StartGame.
    /// </summary>
    public void SetBattleTeam(TeamInfo team) => team.ApplyTo(ArenaInfo.BattleTeam);

    /// <summary>
    /// The day's fights are checked before the cool-down, as waiting doesn't help when none are
    /// left. With none left and a limit of 2 tickets, 1 bought gives Limited and 2 give
    /// BuyTicketLimited.
    /// </summary>
    public ArenaEnterState GetArenaEnterState() =>
        RemainPlayTimes == 0 ? TodayBuyTicket < LimitBuyTicket ? ArenaEnterState.Limited : ArenaEnterState.BuyTicketLimited
        : PlayCDTime > 0 && ResetCDGemCost > 0 ? ArenaEnterState.InCD
        : ArenaEnterState.CanEnter;

    /// <summary>
    /// The first obstacle in this order is the one reported. Gems equal to the cost are enough.
    /// </summary>
    public BuyArenaTicketState GetBuyTicketState() =>
        RemainPlayTimes > 0 ? BuyArenaTicketState.HasRemainPlayTimes
        : TodayBuyTicket >= LimitBuyTicket ? BuyArenaTicketState.Limited
        : Client.Me.Gem.Amount < BuyTicketGemCost ? BuyArenaTicketState.NoGem
        : BuyArenaTicketState.CanReset;

    public ResetArenaCDState GetResetCDState() =>
        PlayCDTime < 1 ? ResetArenaCDState.NotInCD : Client.Me.Gem.Amount < ResetCDGemCost ? ResetArenaCDState.NoGem : ResetArenaCDState.CanReset;

    public override void InitData(DbAccess db)
    {
        // Chained, so that a mark on the ranking also shows on the arena and on the main screen.
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        RankingNotify.SetParentNotify(NotifyMark);
        arenaList = [.. db.Rows("Arena", row => new ArenaData(row))];
        RewardList = [.. db.Rows("ArenaReward", row => new RankingReward((int)row.GetValue("Ranking"),
        [
            new(Client.Item.FindItemByType(ItemType.Gem), (int)row.GetValue("Gem")),
            new(Client.Item.FindItemByType(ItemType.RewardGold), (int)row.GetValue("Gold")),
            new(Client.Item.FindItemByType(ItemType.ArenaCoin), (int)row.GetValue("ArenaCoin")),
            .. RankingReward.ReadItems(row, 2),
        ]))];
    }

    /// <summary>
    /// Drops what belongs to one player, so that the next doesn't see it. The grounds and rewards
    /// come from the database and stay.
    /// </summary>
    public override void ResetInfo()
    {
        DefenceTeam = null;
        TopOnePlayer = null;
        EnemyPlayers = [];
        Ranking = 0;
        HistroyRanking = 0;
        LastTime = 0;
        ArenaInfo = new ArenaInfo();
        fullLogCache.Clear();
    }

    public override void ResetData()
    {
        RankingNotify.Reset();
        NotifyMark.Reset();
    }

    /// <summary>The own place and the opponents, whose places move while the player is away.</summary>
    public void RefreshInfo(Action<bool>? onDone)
    {
        Client.DataPack.Request("Arena", "GetArenaState", null, reply =>
        {
            Ranking = reply[0].AsInt();
            HistroyRanking = reply[1].AsInt();
            TodayPlayedTimes = reply[2].AsInt();
            LastTime = reply[3].AsLong();
            UIInfo.IsFirstArena = reply[5].AsBool();
        });
        // A newcomer is given his campaign team as he enters the ladder.
        if (DefenceTeam?.Leader is null) LoadDefenceTeam(null);
        GetEnemy(null);
        // Handed over after the requests above have been made, so it belongs to the whole refresh
        // and not to one of them.
        Client.DataPack.AddCallBack(onDone);
    }

    public void GetEnemy(Action<bool>? onDone) => Client.DataPack.Request("Arena", "GetEnemy", [], reply => EnemyPlayers = Players(reply[0]), onDone);

    public void RefreshEnemy(Action<bool>? onDone) => Client.DataPack.Request("Arena", "RefreshEnemy", null, reply =>
    {
        // Unlike GetEnemy this may cost gems, so the reply brings the new balance along with the
        // opponents.
        EnemyPlayers = Players(reply[0]);
        Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
    }, onDone);

    private static List<ArenaEnemy> Players(JToken rows) => rows.AsArray().ToList(PlayerInfo.Read<ArenaEnemy>);

    public void RefreshDefenceTeam(Action<bool>? onDone = null)
    {
        // Does nothing once a team is known, and then onDone isn't called either. RefreshInfo goes
        // further and also asks again for a team without a leader.
        if (DefenceTeam is null) LoadDefenceTeam(onDone);
    }

    private void LoadDefenceTeam(Action<bool>? onDone) => Client.DataPack.Request("Arena", "GetTeam", null, reply =>
    {
        DefenceTeam = TeamInfo.ReadOwn(reply[0]);
        Client.Hero.CheckNotify();
    }, onDone, showWaiting: false);

    public void SaveDefenceTeam(TeamInfo team, Action<bool>? onDone) =>
        Client.DataPack.Request("Arena", "SetTeam", [team.ToIDArray(), team.TotalBattlePoint], _ =>
        {
            // A new object, so DefenceTeam isn't the very team that the caller may go on editing.
            // Until the reply the old one stays in force.
            DefenceTeam = new TeamInfo(team);
            Client.EventMgr.SendEvent(EventEnum.Task_SetArenaTeam);
            Client.Hero.CheckNotify();
        }, onDone);

    /// <summary>
    /// Sends 0 while no defence team has been loaded.
    /// </summary>
    public void SyncTotalBattlePower(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Arena", "SyncDefencePower", args: [GetDefenceBattlePower()], onDone: onDone, showWaiting: false);

    public void GetTopOnePlayerInfo(Action<bool>? onDone) => Client.DataPack.Request("Arena", "GetTopOneInfo", null,
        reply =>
        {
            // With no place, 0 < 1 holds and the flag is cleared; at place 5 the server's flag
            // stands. Without a first player the comparison with null is false, so nothing is
            // touched.
            TopOnePlayer = reply[0].IsObject ? PlayerInfo.Read<ArenaEnemy>(reply[0]) : null;
            // Whoever has no place yet, and so the rank 0, can't worship him.
            if (Ranking < TopOnePlayer?.Ranking) TopOnePlayer.CanBeWorship = false;
        }, onDone);

    public void ResetCD(Action<bool>? onDone)
    {
        // The cost is 0 for a high enough VIP level, so the lack of gems can't stop him.
        if (Client.Me.Gem.Amount < ResetCDGemCost) onDone?.Invoke(false);
        else Client.DataPack.Request("Arena", "ResetCD", null, reply =>
        {
            LastTime = 0;
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            TodayResetCD = reply[1].AsInt();
            Client.EventMgr.SendEvent(EventEnum.Game_Arena_ResetCD);
        }, onDone);
    }

    /// <summary>A ticket gives all of the day's fights back.</summary>
    public void BuyTicket(Action<bool>? onDone)
    {
        // The server isn't asked while fights are left, at the ticket limit or without the gems;
        // the caller gets false at once.
        if (GetBuyTicketState() != BuyArenaTicketState.CanReset) onDone?.Invoke(false);
        else Client.DataPack.Request("Arena", "BuyTicket", null, reply =>
        {
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            TodayPlayedTimes = 0;
            // A ticket ends a running cool-down too, so the next fight can start at once.
            LastTime = 0;
            TodayBuyTicket = reply[1].AsInt();
            Client.EventMgr.SendEvent(EventEnum.Game_Arena_BuyTicket);
        }, onDone);
    }

    /// <param name="onDone">With the gold, and only on success.</param>
    public void WorshipPlayer(ArenaEnemy enemyWorship, Action<int>? onDone) => Client.DataPack.Request("Arena", "Worship", [enemyWorship.PlayerID], reply =>
    {
        enemyWorship.CanBeWorship = false;
        Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
        // Passes on the configured reward, while the balance itself has been set from the reply.
        onDone?.Invoke(Client.System.GetMiscValue<int>("Arena.WorshipReward"));
        Client.EventMgr.SendEvent(EventEnum.Achieve_Worship);
    });

    /// <summary>Collects what the worship of others has brought.</summary>
    /// <param name="onDone">With the gold, and only on success.</param>
    public void BeWorshipGetMoney(Action<bool, int>? onDone) => Client.DataPack.Request("Arena", "BeWorshipGetMoney", null, reply =>
    {
        Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
        onDone?.Invoke(true, reply[2].AsInt());
    });

    public void GetBattleLog(Action<bool, List<ArenaBattleLog>?> onDone) =>
        Client.DataPack.RequestValue("Arena", "GetBattleLog", null, reply => reply[0].AsArray().ToList(log => new ArenaBattleLog(log)), onDone);

    public void GetFullBattleLog(ArenaBattleLog log, Action<bool, ArenaFullBattleLog?> onDone)
    {
        // A known log is answered at once, before this method returns; otherwise onDone runs when
        // the reply has come.
        if (fullLogCache.TryGetValue(log.Time, out var known)) onDone(true, known);
        else Client.DataPack.RequestValue("Arena", "GetFullBattleLog", [log.Time], reply => Keep(log, reply[0]), onDone);
    }

    public void PayFullBattleLog(ArenaBattleLog log, Action<bool, ArenaFullBattleLog?> onDone) =>
        Client.DataPack.RequestValue("Arena", "PayFullBattleLog", [log.Time], reply =>
        {
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            // Kept like a free log, so opening it again through GetFullBattleLog neither asks nor
            // pays.
            return Keep(log, reply[1]);
        }, onDone);

    private ArenaFullBattleLog Keep(ArenaBattleLog log, JToken json)
    {
        // Marks the entry in the caller's list, so its CanGet turns true without another fetch of
        // the logs.
        log.IsWatched = true;
        return fullLogCache[log.Time] = new ArenaFullBattleLog(json);
    }

    public void GetLeaderBoard(Action<bool, List<ArenaEnemy>?>? onDone = null) =>
        Client.DataPack.RequestValue("Arena", "GetLeaderBoard", [GetDefenceBattlePower()], reply =>
        {
            // Looking at the ladder also corrects the player's own place, but leaves the best
            // place alone.
            Ranking = reply[0].AsInt();
            var rows = Players(reply[1]);
            // Only the player's own row can have a new title, so one match sets the mark, and a
            // list without one clears it.
            RankingNotify.ChangeNotify(rows.Exists(row => row.HasNewTitle));
            return rows;
        }, onDone);

    public void GetPlayerDetail(PlayerInfo player, Action<bool, TeamInfo?> onDone) =>
        Client.DataPack.RequestValue("Arena", "GetPlayerDetail", [player.PlayerID], reply => Opponent.ReadTeam(reply[0]), onDone);

    public void StartGame(ArenaEnemy enemy, Action<bool>? onDone = null)
    {
        // Set before the check, as ArenaInfo.StartGame fails without an opponent. It stays set
        // even if the limits forbid the fight.
        ArenaInfo.EnemyPlayer = enemy;
        if (CanEnter) ArenaInfo.StartGame(onDone);
        else onDone?.Invoke(false);
    }

    internal void CountFight()
    {
        TodayPlayedTimes++;
        TodayTotalPlayedTimes++;
        // Reads the cost, not the interval: whoever resets for free gets no cool-down at all.
        LastTime = ResetCDGemCost > 0 ? Client.System.NowTimeStamp : 0;
    }

    internal void MoveTo(int place)
    {
        Ranking = place;
        // The best place is the smallest number, with 0 for none. From a best of 40, place 25
        // gives 25 and place 60 keeps 40; from 0 any place is taken, where the minimum alone would
        // stay at 0.
        HistroyRanking = HistroyRanking < 1 ? place : Math.Min(HistroyRanking, place);
    }
}
