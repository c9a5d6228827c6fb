/*
 * Keeps a player's office: ranks bought with honour, timed stamps, a daily salary and the best
 * judging streak. Level, stamp and streak live in the player's "Officer" state, and the rows of
 * the tables "Officer" and "Stamp" set the costs and limits. A salary comes first, and then one
 * streak report may follow it. Measure gives tasks the level and the honour earned, while
 * AddToCard puts the same figures on the card by which the boards rank.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Ranks of office, their stamps and the day's salary.</summary>
internal sealed class Officer : Module
{
    /// <summary>More cases than anybody can judge in a game. Within that, the salary and the streak are the client's word.</summary>
    private const int MostVerdicts = 80;
    /// <summary>
    /// SalaryDue is a key of the day's record and StreakDue one of the private record; what counts
    /// is that the key exists, not its value.
    /// </summary>
    private const string SalaryDue = "IsGetSalaryAble", StreakDue = "JudgeComboDue";

    private static JsonObject State(Player me) => me.State.Object("Officer");
    private static int LevelOf(Player me) => State(me).Int("OfficerLevel");
    private Row RankOf(Player me) => Tables.Find("Officer", "Level", LevelOf(me)) ?? throw new Refusal("当前没有官职");

    public override long? Measure(Player me, string kind, string parameter) => kind switch
    {
        "Office" => LevelOf(me),
        "TotalImmortalHonour" => AllHonour(me),
        _ => null,
    };

    /// <summary>What he holds, and what his ranks have cost.</summary>
    private long AllHonour(Player me) => me.Profile.Int("Honour") + Tables["Officer"].Take(LevelOf(me)).Sum(rank => rank.Int("Honour"));

    /// <summary>
    /// The office score puts the level in the upper 32 bits, so honour only decides between equal
    /// levels: level 3 with 500 honour gives 3 * 4294967296 + 500 = 12884902388.
    /// </summary>
    public override void AddToCard(Player me, Card card)
    {
        card.Scores["Honour"] = AllHonour(me);
        card.Scores["Office"] = LevelOf(me) == 0 ? 0 : ((long)LevelOf(me) << 32) + me.Profile.Int("Honour");
        card.Scores["JudgeCombo"] = State(me).Int("JudgeCombo");
    }

    /// <summary>
    /// Level 45 gives (45 - 16) / 10 = rank 2. The clamp stops one short of the table's length,
    /// because the row of the next rank is read right after.
    /// </summary>
    public override void Furnish(Player me)
    {
        if (!me.IsOpen("Official")) return;
        Appoint(me, Math.Clamp((me.Level - 16) / 10, 1, Tables["Officer"].Length - 1));
        int next = Tables.Find("Officer", "Level", LevelOf(me) + 1)!.Int("Honour");
        me.Profile["Honour"] = me.IsResident ? Dice.Next(next) : next;
        if (me.IsResident) State(me)["JudgeCombo"] = Dice.Next(3, 8 + me.Level / 3);
    }

    /// <summary>
    /// The level is kept in both the state and the profile, so change it only here or the two drift
    /// apart.
    /// </summary>
    private static void Appoint(Player me, int level)
    {
        State(me)["OfficerLevel"] = level;
        me.Profile["OfficerLevel"] = level;
    }

    /// <summary>It takes honour. The gold need only be there.</summary>
    [Needs("Official")]
    public void Promotion(Player me)
    {
        var next = Tables.Find("Officer", "Level", LevelOf(me) + 1) ?? throw new Refusal("达到最高官职啦！");
        Check.That(me.Balance("Gold", secondsAhead: 1) >= next.Int("Gold"), "不满足晋升条件");
        new Receipt(me).Take(ItemType.Honour, next.Int("Honour"));
        Appoint(me, next.Int("Level"));
        World.Raise(Announcement.About(me, $"晋升为{next.Text("Name")}"));
    }

    /// <summary>The stamp that strengthens his team now; -1 for none.</summary>
    internal int ActiveStamp(Player me) =>
        Tables.Find("Stamp", State(me).Int("NowStampID")) is { } stamp && Now < State(me).Long("StampActivateTime") + stamp.Int("Time") * Calendar.Day
            ? stamp.Id
            : -1;

    /// <summary>
    /// Another stamp replaces a running one at once, but the same stamp must first run out.
    /// </summary>
    public JsonArray ActivateStamp(Player me, int id)
    {
        var (stamp, state) = (Tables.Get("Stamp", id), State(me));
        Check.That(RankOf(me).Int("Level") >= stamp.Int("OfficerLevel"), "当前官职等级不足");
        Check.That(state.Int("NowStampID") != id || state.Long("StampActivateTime") + stamp.Int("Time") * Calendar.Day <= Now, "该官印已激活");
        me.Change("Gold", -stamp.Int("Gold"));
        state["NowStampID"] = id;
        state["StampActivateTime"] = Now;
        return [Now];
    }

    /// <summary>The client adds the amount that it named, so it is paid whole or refused.</summary>
    public void ReceiverSalary(Player me, int amount)
    {
        var rank = RankOf(me);
        Check.That(!me.Today.ContainsKey(SalaryDue), "今天已经判过案了！");
        me.Change("Gold", Check.Range(amount, rank.Int("Salary"), rank.Int("Salary") + MostVerdicts * rank.Int("Increase")));
        me.Today[SalaryDue] = false;
        me.Private[StreakDue] = true;
    }

    /// <summary>
    /// Remove succeeds only after a salary has set the mark, so each salary admits one report. A
    /// lower count leaves the record as it was.
    /// </summary>
    public void SyncComboCount(Player me, int count)
    {
        Check.That(me.Private.Remove(StreakDue));
        State(me)["JudgeCombo"] = Math.Max(State(me).Int("JudgeCombo"), Check.Range(count, 0, MostVerdicts));
    }

    public JsonArray GetOfficerBoard(Player me) => [World.Board(card => card.Score("Office"))];
    public JsonArray GetJudgeComboRank(Player me) => [World.Board(card => card.Score("JudgeCombo"), "JudgeCombo")];
}
