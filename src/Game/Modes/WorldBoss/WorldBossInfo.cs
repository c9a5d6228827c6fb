/*
 * Holds the state of one weekly field and carries its calls to the server. Times are seconds since
 * the week began, so whether it is open and how long remains are worked out from the clock on each
 * read. Enter loads the totals and the player's standing and keeps them alive across reconnects;
 * StartGame begins a fight, BattleOver brings back the new figures, and Leave ends the listening.
 * Pushes from the server change single values, and events then tell the boards to redraw.
 */
namespace GameClient;

using System.Globalization;
using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>One weekly appointment with a world boss. It opens and closes on the same day.</summary>
public class WorldBossInfo : BossInfo
{
    private const int Minute = 60, Hour = 3600, Day = 86400;

    /// <summary>When the last fight ended.</summary>
    public long LeaveGameTime { get; private set; }
    public WorldBossInfo? PrevField { get; set; }
    public WorldBossInfo? NextField { get; set; }

    public WorldBossInfo(DbReader row) : base(Client.WorldBoss.GetBoss((int)row.GetValue("BossID"))!)
    {
        ID = (int)row.GetValue("ID");
        OpenTime = TimeOf("OpenTime");
        CloseTime = TimeOf("CloseTime");

        long TimeOf(string column)
        {
            var clock = Array.ConvertAll(((string)row.GetValue(column)).Split(':'), part => int.Parse(part, CultureInfo.InvariantCulture));
            // Both times are built on OpenDate. Day 3 at 20:30 gives 2 * 86400 + 20 * 3600 + 30 *
            // 60 = 246600.
            return ((int)row.GetValue("OpenDate") - 1) * Day + clock[0] * Hour + clock[1] * Minute;
        }
    }

    private static long Now => Client.System.TicksSiceWeek;

    /// <summary>1 for Monday.</summary>
    public int OpenDate => (int)(OpenTime / Day) + 1;
    /// <summary>
    /// Undoes the sum made in the constructor: 246600 % 86400 = 73800 gives hour 20, and 246600 %
    /// 3600 = 1800 gives minute 30.
    /// </summary>
    public int OpenHour => (int)(OpenTime % Day / Hour);
    public int OpenMin => (int)(OpenTime % Hour / Minute);
    public int CloseHour => (int)(CloseTime % Day / Hour);
    public int CloseMin => (int)(CloseTime % Hour / Minute);
    public int Floor => CurrentDamageLevel;

    /// <summary>
    /// The opening second counts as open, the closing second as closed.
    /// </summary>
    public override bool IsOpening => Now is var now && now >= OpenTime && now < CloseTime;
    /// <summary>
    /// Falls below 0 once this week's field has closed. WorldBossBoard adds a week and takes the
    /// remainder to get the wait for the next opening: -53400 becomes 551400.
    /// </summary>
    public override int TimeBeforeOpen => IsOpening ? 0 : (int)(OpenTime - Now);
    /// <summary>
    /// The clamp gives 0 before the opening and the full length after the close.
    /// </summary>
    public override int TimeSinceOpen => (int)(Math.Clamp(Now, OpenTime, CloseTime) - OpenTime);
    public override int TimeBeforeClose => IsOpening ? (int)(CloseTime - Now) : 0;
    public override int TeamReviveCD => SecondsToWait(DeadTime);

    /// <summary>
    /// The price rises by a fixed step with each revive: with a = 10 and b = 5, the third one,
    /// after two revives, costs 20.
    /// </summary>
    public override int GemReviveCost =>
        Client.System.GetMiscValue<int>("WorldBoss.TeamReviveGemCost_a") + Client.System.GetMiscValue<int>("WorldBoss.TeamReviveGemCost_b") * GemReviveTimes;

    /// <summary>
    /// Counts from the moment of the fall and stops at 0. With a wait of 60, a fall at 1000 and the
    /// clock at 1045, 15 seconds remain.
    /// </summary>
    private static int SecondsToWait(long fall) => (int)Math.Max(0, Client.WorldBoss.TeamReviveCD + fall - Client.System.NowTimeStamp);

    /// <summary>
    /// Callers count on apply having run before onDone: the boards read Leader in their callbacks.
    /// </summary>
    private static void Request(string action, JArray args, Action<Reply> apply, Action<bool>? onDone, bool showWaiting = true) =>
        Client.DataPack.Request("WorldBoss", action, args, apply, onDone, showWaiting);

    public void GetTotalDamage(Action<bool>? onDone) => Request("GetTotalDamage", [ID], reply => TotalDamage = reply[0].AsLong(), onDone);

    /// <summary>
    /// Without a team no request is sent and the caller gets false.
    /// </summary>
    public override void Enter(Action<bool>? onDone) => Client.WorldBoss.GetTeam(hasTeam =>
    {
        if (hasTeam) Request("Enter", [ID], OnEntered, onDone);
        else onDone?.Invoke(false);
    });

    private void OnEntered(Reply reply)
    {
        IsEnter = true;
        TotalDamage = reply[0].AsLong();
        LeaderUpdated = reply[1].AsLong();
        // The reply may hold no standing for the player; his own figures then keep their values.
        if (reply[2].GetObject() is { } standing)
        {
            MyDamage = standing["TotalDamage"].OptLong();
            DeadTime = standing["DeadCD"].OptLong();
            PlayedTimes = standing["PlayedTimes"].OptInt();
            GemReviveTimes = standing["GemRevive"].OptInt();
            Ranking = standing["Ranking"].OptInt();
            if (Client.Config.IsLogEnable) Log.Info("WS伤害值enter发生改变：" + MyDamage);
        }
        // Enter may run many times, also from the reconnect handler itself. Removing first keeps
        // the handler registered only once.
        Client.EventMgr.RemoveListener(EventEnum.System_WsClientConnected, OnWsClientConnected);
        Client.EventMgr.AddListener(EventEnum.System_WsClientConnected, OnWsClientConnected);
    }

    /// <summary>The server forgets with the connection who listens, and what it told meanwhile is lost.</summary>
    private void OnWsClientConnected(EventEnum type, object?[] args) => Enter(success =>
    {
        if (!success) return;
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnDamageChange, this, TotalDamage);
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnRankingChange, this, Ranking);
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnLeaderChange, this);
    });

    /// <summary>
    /// The listening stops when the server's reply is applied, not when the request is sent.
    /// </summary>
    public override void Leave(Action<bool>? onDone) => Request("Leave", [ID], _ => StopListening(), onDone);

    private void StopListening()
    {
        IsEnter = false;
        Leader = [];
        LeaderUpdated = 0;
        _LeaderUpdated = 0;
        Client.EventMgr.RemoveListener(EventEnum.System_WsClientConnected, OnWsClientConnected);
    }

    /// <summary>
    /// Clears the field on the client only; the server isn't told.
    /// </summary>
    public void ResetInfo()
    {
        StopListening();
        TotalDamage = 0;
        MyDamage = 0;
        DeadTime = 0;
        PlayedTimes = 0;
        GemReviveTimes = 0;
        Ranking = 0;
        ActiveBuffList = [];
    }

    public override void Start(Action<bool>? onDone)
    {
        ActiveBuffList = Client.WorldBoss.GetActiveBuffList();
        foreach (var buff in ActiveBuffList) buff.IsActive = true;
        Request("Start", [ID, JArray.From(ActiveBuffList, buff => buff.ID)], reply =>
        {
            // The server sends the item amounts after the start, so the pills used aren't counted
            // down here.
            Client.Bag.ApplyItemAmount(reply[0].GetArray(), null);
            Client.EventMgr.SendEvent(EventEnum.Task_ChallengeWorldBoss);
        }, onDone);
    }

    /// <summary>A refused start doesn't call back.</summary>
    public override void StartGame(Action<bool>? onDone = null) => Start(success =>
    {
        if (!success)
        {
            if (SecondsToWait(LeaveGameTime) is > 0 and var seconds) TextTip.Show($"队伍阵亡复活时间 {seconds}秒");
            return;
        }
        LeaveGameTime = 0;
        Data.MapID = ID;
        InitEnemy();
        // This is the inherited Enter that takes a mode and a team, not the request to the server
        // above.
        Enter(GameMode.WorldBoss, Client.WorldBoss.Team);
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_Enter, ID);
        onDone?.Invoke(true);
    });

    public override void BattleOver(long thisDamage, Action<bool>? onDone) => Request("BattleOver", [ID, thisDamage], reply =>
    {
        TotalDamage = reply[0].AsLong();
        MyDamage = reply[1].AsLong();
        PlayedTimes = reply[3].AsInt();
        // The two stamps start out equal but are cleared apart: a gem revive clears DeadTime, a
        // successful start LeaveGameTime.
        DeadTime = LeaveGameTime = reply[2].AsLong();
        // Goes through the whole list of pills, not just those taken into this fight. The flag is
        // cleared before the pill is told to update its amount.
        foreach (var buff in Client.WorldBoss.GetBuffList())
        {
            buff.IsActive = false;
            buff.OnNowAmountChange();
        }
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_Update, this);
    }, onDone);

    public override void GemRevive(Action<bool>? onDone)
    {
        // Having exactly the price is enough. With less, the caller gets false and no request is
        // sent.
        if (Client.Me.Gem.Amount < GemReviveCost)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("GemRevive", [ID], reply =>
        {
            DeadTime = 0;
            GemReviveTimes = reply[1].AsInt();
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_GemRevive, this);
        }, onDone);
    }

    public override void UpdateLeader(Action<bool>? onDone) => Request("GetLeader", [ID], reply =>
    {
        Leader = [.. reply[0].AsArray().Select(PlayerInfo.Read<BossLeaderPlayer>)];
        // Both stamps are set together here, while Enter and OnLeaderChange move only
        // LeaderUpdated. The two can thus differ until the list is fetched again.
        LeaderUpdated = _LeaderUpdated = reply[1].AsLong();
    }, onDone, showWaiting: false);

    /// <summary>
    /// Renews only the damage of the leaders already listed. Their order and places stay, and an
    /// answer for somebody not in the list is ignored.
    /// </summary>
    public override void UpdateLeaderDamage(Action<bool>? onDone) => Request("GetLeaderDamage", [ID, JArray.From(Leader, leader => leader.PlayerID)], reply =>
    {
        foreach (var pair in reply[0].AsArray()) Leader.Find(leader => leader.PlayerID == pair[0].OptString())?.TotalDamage = pair[1].AsLong();
    }, onDone, showWaiting: false);

    public override void OnDamageChange(JArray args)
    {
        TotalDamage = args[1].AsLong();
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnDamageChange, this, TotalDamage);
    }

    public override void OnRankingChange(JArray args)
    {
        Ranking = args[1].AsInt();
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnRankingChange, this, Ranking);
    }

    /// <summary>
    /// The push brings only a new stamp, not the list; fetching the leaders is left to
    /// UpdateLeader.
    /// </summary>
    public override void OnLeaderChange(JArray args)
    {
        LeaderUpdated = args[1].AsLong();
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_OnLeaderChange, this);
    }
}
