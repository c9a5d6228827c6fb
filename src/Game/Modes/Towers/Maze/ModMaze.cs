/*
 * Keeps the client's view of the maze tower and sends its requests. InitData reads the floors from
 * the database, and InitInfo then sets the team and the current floor from the server's data, so
 * it needs the floors to be there. StandAt is the one place where the current floor changes. The
 * sweep methods update counts, tickets or gems from the reply and then call CheckNotify, which
 * lights or clears the mark.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The maze tower: the floor that the player has reached, his team, and the sweeps of the floors below.</summary>
public class ModMaze : ClientModule
{
    /// <summary>
    /// A child of NotifyMark, so that sweeps can be switched off here without touching what the
    /// tasks have lit.
    /// </summary>
    private readonly NotifyMark sweepMark = new();

    /// <summary>Lit by a sweep that is possible, and by the tower's tasks.</summary>
    public NotifyMark NotifyMark { get; } = new();

    public OrderedDictionary<int, MazeData> MazeDatas { get; } = [];
    /// <summary>
    /// Throws while no floors are loaded, and StandAt depends on it.
    /// </summary>
    public int MinMazeID => MazeDatas.Keys.Min();
    public int MaxMazeID => MazeDatas.Keys.Max();

    /// <summary>The lowest floor that isn't passed yet; one above the top when all are.</summary>
    public int CurMazeID { get; private set; }

    public int PassMazeID => CurMazeID - 1;
    public MazeData? CurMazeData => GetMazeData(CurMazeID);
    /// <summary>
    /// Null until InitInfo has run, and a new object after each StandAt, so read it afresh instead
    /// of keeping it.
    /// </summary>
    public MazeInfo CurMazeInfo { get; private set; } = null!;
    public TeamInfo Team { get; private set; } = null!;

    /// <summary>The free sweeps that he has used.</summary>
    public int TodaySweepTimes { get => Today["MazeUseSweepTimes"].OptInt(); set => Today["MazeUseSweepTimes"] = value; }

    /// <summary>
    /// Raised by BuyAndSweep and BuySweep alike, so both share one daily limit and one rising
    /// price.
    /// </summary>
    public int TodayUseBuyTimes { get => Today["MazeUseBuySweepTimes"].OptInt(); set => Today["MazeUseBuySweepTimes"] = value; }
    public int DailyCanSweepTimes => Client.Me.VIPLevel.Data.MazeUseSweepTimes;
    public int DailyBuySweepTimes => Client.Me.VIPLevel.Data.MazeBuySweepTimes;
    /// <summary>
    /// The price grows with each purchase of the day: with a base of 50, the first costs 50 and the
    /// third, after two purchases, 150.
    /// </summary>
    public int BuySweepGemCost => Client.System.GetMiscValue<int>("Maze.BuySweepCost") * (TodayUseBuyTimes + 1);

    public int Tickets => Ticket.NowAmount;

    /// <summary>The free ones and the tickets.</summary>
    public int LeftSweepTimes => Tickets + Math.Max(0, DailyCanSweepTimes - TodaySweepTimes);

    public int LeftBuySweepTimes => DailyBuySweepTimes - TodayUseBuyTimes;
    /// <summary>
    /// Also true when no sweep is left but one can still be bought; the player's gems play no part
    /// in it.
    /// </summary>
    public bool CanSweep => LeftSweepTimes > 0 || LeftBuySweepTimes > 0;

    private static JObject Today => Client.System.DailyValue;
    private static ItemData Ticket => Client.Item.FindItemByType(ItemType.MazeTowerTicket)!;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Maze");
    /// <summary>
    /// Null for an unknown ID. MazeInfo relies on this to tell that the player is above the top
    /// floor.
    /// </summary>
    public MazeData? GetMazeData(int id) => MazeDatas.GetValueOrDefault(id);

    public override void InitData(DbAccess db)
    {
        sweepMark.SetParentNotify(NotifyMark);
        db.Read("Maze", "ID", MazeDatas, row => new(row));
    }

    public override void InitInfo(JObject json)
    {
        var state = json["Maze"].OptObject();
        Team = TeamInfo.ReadOwn(state["Team"]);
        // A player without a saved floor starts at the lowest.
        StandAt(state["MazeID"].OptInt(MinMazeID));
    }

    public override void ResetData()
    {
        sweepMark.Reset();
        NotifyMark.Reset();
        MazeDatas.Clear();
    }

    /// <summary>
    /// Has to be called after whatever changes the sweeps left, since the mark doesn't follow them
    /// by itself.
    /// </summary>
    public void CheckNotify() => sweepMark.ChangeNotify(GetFunc() is { Unlocked: true } && CanSweep);

    internal void StandAt(int floor)
    {
        // Raised to the lowest floor but not capped at the top: with floors 1 to 50, 0 becomes 1,
        // while 51 stays and means that all are passed.
        CurMazeID = Math.Max(floor, MinMazeID);
        CurMazeInfo = new MazeInfo(CurMazeID);
        CheckNotify();
    }

    public void SaveTeam(TeamInfo teamInfo, Action<bool>? onDone)
    {
        // An unchanged team needs no request, so onDone then runs before this method returns.
        // Otherwise Team is replaced only in the reply's handler, by an object separate from the
        // caller's.
        if (teamInfo.IsSame(Team)) onDone?.Invoke(true);
        else Client.DataPack.Request("Maze", "SaveTeam", [teamInfo.ToIDArray()], _ => Team = new TeamInfo(teamInfo), onDone);
    }

    public void GetMazeReward(int boxId, Action<bool, List<RewardItemInfo>?>? onDone) =>
        Client.DataPack.RequestValue("Maze", "GetMazeReward", [CurMazeID, boxId], reply =>
        {
            var lines = Client.Bag.TakeIn(reply[0], reply[1]);
            Client.EventMgr.SendEvent(EventEnum.Game_Maze_GetBox, CurMazeID);
            return lines;
        }, onDone);

    /// <param name="onDone">Success, and whether the chest was opened before.</param>
    public void GetMazeBoxInfo(int boxId, Action<bool, bool>? onDone) =>
        Client.DataPack.RequestValue("Maze", "GetMazeBoxInfo", [CurMazeID, boxId], reply => reply[0].OptBool(), onDone);

    /// <param name="onDone">Success, and whether the monster was beaten before.</param>
    public void GetMazeMonsterInfo(int currentWaveId, Action<bool, bool>? onDone) =>
        Client.DataPack.RequestValue("Maze", "GetMazeMonsterInfo", [CurMazeID, currentWaveId], reply => reply[0].OptBool(), onDone);

    /// <summary>
    /// Nothing is noted locally; GetMazeMonsterInfo asks the server again.
    /// </summary>
    public void SetMazeMonsterInfo(int currentWaveId, Action<bool>? onDone) =>
        Client.DataPack.AddPack("Maze", "SetMazeMonsterInfo", [CurMazeID, currentWaveId], onDone);

    /// <summary>With a free sweep while there is one, else with a ticket.</summary>
    public void Sweep(int mazeId, Action<bool, List<RewardItemInfo>?>? onDone) => Client.DataPack.RequestValue("Maze", "Sweep", [mazeId], reply =>
    {
        // The free count is kept up here, while the ticket amount comes from the reply. With 2
        // free sweeps a day, the first two raise the count to 2, and a third leaves it there.
        if (TodaySweepTimes < DailyCanSweepTimes) TodaySweepTimes++;
        Ticket.SetAmount(reply[2].AsInt(), null);
        return TakeSweep(mazeId, reply);
    }, onDone);

    public void BuyAndSweep(int mazeId, Action<bool, List<RewardItemInfo>?>? onDone) => Client.DataPack.RequestValue("Maze", "BuyAndSweep", [mazeId], reply =>
    {
        // Counted before TakeSweep, whose CheckNotify reads it.
        TodayUseBuyTimes++;
        Client.Me.Gem.SetAmount(reply[2].AsInt(), null);
        return TakeSweep(mazeId, reply);
    }, onDone);

    /// <summary>
    /// Shared end of both kinds of sweep. The reply holds the items at 1, and the callers have
    /// already taken the new balance at 2. The floor must exist, or the lookup throws.
    /// </summary>
    private List<RewardItemInfo> TakeSweep(int mazeId, Reply reply)
    {
        var lines = MazeDatas[mazeId].NormalRewardList.ConvertAll(reward => new RewardItemInfo(reward));
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
        CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Sweep, mazeId);
        return lines;
    }

    /// <summary>Buys one ticket.</summary>
    public void BuySweep(Action<bool>? onDone) => Client.DataPack.Request("Maze", "BuySweep", null, reply =>
    {
        // Here the reply holds the gems at 0 and the tickets at 1, unlike those of the sweeps.
        TodayUseBuyTimes++;
        Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
        Ticket.SetAmount(reply[1].AsInt(), null);
        CheckNotify();
    }, onDone);

    /// <summary>For debugging, on a server that allows it.</summary>
    public void GM_UnlockMaze(int mazeID, Action<bool>? onDone) => Client.DataPack.Request("Maze", "GM_UnlockMaze", [mazeID], _ =>
    {
        StandAt(mazeID);
        // Sent so that listeners react as to a victory, but with the floor now reached, where
        // GameWin names the one just won.
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Win, mazeID);
    }, onDone);
}
