/*
 * Runs the tower floor by floor. The floor a player may try next is the MazeID in his state, read
 * through FloorOf, while MazeFloor keeps the chests and monsters done on it. Start enters the
 * floor, chests and monsters are then booked one by one, FightBoss begins the fight, and GameWin
 * or GameFail closes it. A win pays, clears the floor's records and moves MazeID up by one. Floors
 * below MazeID can be swept for their normal reward, at the cost of a free turn, a ticket or gems.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The maze tower. The way over the cards is the client's; what was opened and beaten on a floor is kept until that floor is won.</summary>
internal sealed class Maze : Module
{
    private const int FirstFloor = 1, MonsterCode = 3, ChestCode = 4, ItemsInAChest = 3;

    private sealed class MazeFloor
    {
        public bool IsEntered { get; set; }
        public HashSet<int> Chests { get; set; } = [];
        public HashSet<int> Monsters { get; set; } = [];
    }

    private sealed record MazeBossFight(int Floor);

    /// <summary>He has passed two floors in every three levels since the tower opened to him, a few less than he could.</summary>
    public override void Furnish(Player me)
    {
        const int OpensAt = 20;
        // At level 50 this is 30 * 2 / 3 = 20 floors passed, so MazeID becomes 21. The clamp gives
        // nothing below level 20 and stops one past the number of rows.
        if (me.IsOpen("Maze")) me.State.Object("Maze")["MazeID"] = FirstFloor + Math.Clamp((me.Level - OpensAt) * 2 / 3, 0, Tables["Maze"].Length);
    }

    /// <summary>Those who have passed no floor are on no board.</summary>
    public override void AddToCard(Player me, Card card) => card.Scores["Maze"] = FloorOf(me) > FirstFloor ? FloorOf(me) : 0;

    public override long? Measure(Player me, string kind, string parameter) => kind == "MazeTower" ? FloorOf(me) : null;

    public JsonArray GetLeaderBoard(Player me) => [null, World.Board(card => card.Score("Maze"), "Maze.MazeID")];

    [Needs("Maze")]
    public void SaveTeam(Player me, JsonArray team) => me.State.Object("Maze")["Team"] = me.TeamAtHome(team);

    [Needs("Maze")]
    public void Start(Player me, int floor)
    {
        Check.That(Tables.Get("Maze", floor).Id == FloorOf(me), "当前层数不可进入");
        me.Fighters(me.State.Object("Maze").Array("Team"));
        me.DropFight<MazeBossFight>();
        // Chests and monsters aren't cleared here, so entering the same floor again finds them as
        // they were.
        me.Part<MazeFloor>().IsEntered = true;
    }

    public JsonArray GetMazeBoxInfo(Player me, int floor, int box) => [Entered(me, floor).Chests.Contains(box)];

    public JsonArray GetMazeReward(Player me, int floor, int box)
    {
        var chests = Entered(me, floor).Chests;
        var row = Tables.Get("Maze", floor);
        // Boxes count from 0, and there are as many as the floor's path has chest cells.
        Check.Range(box, 0, Cells(row).Count(code => code == ChestCode) - 1);
        // Add is false for a number already in the set, so the refusal comes before anything is
        // given.
        Check.That(chests.Add(box), "宝箱已经领取过啦！");
        Receipt receipt = new(me);
        // Rewards stand in the row in threes: box 0 has Reward1 to Reward3, box 2 has Reward7 to
        // Reward9.
        foreach (var number in Enumerable.Range(box * ItemsInAChest + 1, ItemsInAChest))
            receipt.Give(row.Int($"Reward{number}_ID"), row.Int($"Reward{number}_Amount"));
        return [receipt.Lines, receipt.Amounts()];
    }

    /// <param name="cell">Counted from 1, line by line.</param>
    public JsonArray GetMazeMonsterInfo(Player me, int floor, int cell) => [Entered(me, floor).Monsters.Contains(cell)];

    public void SetMazeMonsterInfo(Player me, int floor, int cell)
    {
        var monsters = Entered(me, floor).Monsters;
        Check.That(Check.At(Cells(Tables.Get("Maze", floor)), cell - 1) == MonsterCode, "这里没有小妖！");
        monsters.Add(cell);
    }

    public void FightBoss(Player me, int floor)
    {
        Entered(me, floor);
        me.BeginFight(new MazeBossFight(floor));
    }

    public JsonArray GameWin(Player me, int floor)
    {
        Check.That(me.EndFight<MazeBossFight>().Floor == floor, "战斗尚未开始！");
        var (row, done) = (Tables.Get("Maze", floor), Entered(me, floor));
        Strength.CheckWin(me, Tables.Get("Campaign", row.Int("CampaignID")).Int("BattlePoint"));
        // The sets hold bare numbers without their floor. Were they not emptied, chests of the
        // next floor would count as opened. With IsEntered off, that floor needs a Start of its
        // own.
        done.IsEntered = false;
        done.Chests = [];
        done.Monsters = [];
        me.State.Object("Maze")["MazeID"] = floor + 1;
        var receipt = new Receipt(me).Give(row.Int("FirstReward_ID"), row.Int("FirstReward_Amount")).Give(row.Pairs("NormalReward"));
        return [receipt.Lines, receipt.Amounts(), floor + 1];
    }

    /// <summary>
    /// The floor stays entered and keeps its records, so FightBoss can follow again without a
    /// Start.
    /// </summary>
    public void GameFail(Player me, int floor) => Check.That(me.EndFight<MazeBossFight>().Floor == floor, "战斗尚未开始！");

    /// <summary>The day's free sweeps come first, then tickets.</summary>
    [Needs("Maze")]
    public JsonArray Sweep(Player me, int floor)
    {
        Receipt receipt = new(me);
        if (me.Today.Int("MazeUseSweepTimes") < me.VipRow.Int("MazeUseSweepTimes")) me.Today.Increase("MazeUseSweepTimes", 1);
        else receipt.Take(ItemType.MazeTowerTicket, 1);
        return [.. PaySweep(me, floor, receipt), me.Amount(ItemType.MazeTowerTicket)];
    }

    /// <summary>
    /// Buy's receipt is passed on, so the gems spent and the reward stand on one receipt.
    /// </summary>
    [Needs("Maze")]
    public JsonArray BuyAndSweep(Player me, int floor) => [.. PaySweep(me, floor, Buy(me)), me.Amount(ItemType.Gem)];

    [Needs("Maze")]
    public JsonArray BuySweep(Player me)
    {
        Buy(me).Give(ItemType.MazeTowerTicket, 1);
        return [me.Amount(ItemType.Gem), me.Amount(ItemType.MazeTowerTicket)];
    }

    public void GM_UnlockMaze(Player me, int floor) => throw new Refusal("没有权限！");

    /// <summary>
    /// A player without a Maze entry, or without a MazeID in it, stands on the first floor.
    /// </summary>
    private static int FloorOf(Player me) => (me.State["Maze"] as JsonObject)?.Int("MazeID", FirstFloor) ?? FirstFloor;

    /// <summary>What each card is, whichever way it lies.</summary>
    private static int[] Cells(Row floor) => Array.ConvertAll(floor.Text("Path").Split(',', '|'), code => Math.Abs(int.Parse(code)));

    private static MazeFloor Entered(Player me, int floor)
    {
        var done = me.Part<MazeFloor>();
        Check.That(done.IsEntered && floor == FloorOf(me), "请先进入镇妖塔！");
        return done;
    }

    /// <summary>Each purchase of a day costs as much again as the first.</summary>
    private Receipt Buy(Player me) =>
        new Receipt(me).Take(ItemType.Gem, Misc.Int("Maze.BuySweepCost") * me.CountToday("MazeUseBuySweepTimes", me.VipRow.Int("MazeBuySweepTimes")));

    /// <summary>
    /// Expects a receipt on which the sweep has already been charged. The floor must lie below the
    /// current one, and the reward for a first win isn't paid again.
    /// </summary>
    private JsonNode[] PaySweep(Player me, int floor, Receipt receipt)
    {
        Check.That(floor < FloorOf(me), "请先通关这一层！");
        receipt.Give(Tables.Get("Maze", floor).Pairs("NormalReward"));
        return [receipt.Lines, receipt.Amounts()];
    }
}
