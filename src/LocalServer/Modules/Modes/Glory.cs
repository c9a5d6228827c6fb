/*
 * Runs a ladder of duels in repeating seasons, with daily chests and a closing payout.
 * RefreshEnemy stores a match, Start uses it up and opens a fight, and Win or Fail settle that
 * fight through End, which moves the score, counts wins and writes both logs. GetState and Start
 * first settle a fight still open as a loss. Season numbers and ends are computed from the clock,
 * while scores live in each player's GloryStanding and chest progress in his Today record. Plan
 * schedules CloseSeason, which mails rewards by place and clears the standings.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// Seasons of two weeks, counted from the world's first day. Only the attacker's score moves. The day's first, second and third win each
/// unlock a chest of the grade.
/// </summary>
internal sealed class Glory : Module
{
    private const int SeasonDays = 14, WinPoints = 30, LossPoints = 10, Candidates = 8, LogsKept = 20, Slots = 3;

    /// <summary>How strong rivals are beside the player's best team: a little weaker, since a few percent decide a duel.</summary>
    private const double RivalShare = 0.9;

    private enum ChestState { Locked, UnLocked, Rewarded }

    private sealed class GloryStanding
    {
        public int Score { get; set; }
        public int Best { get; set; }
        public int Wins { get; set; }
        /// <summary>
        /// Id of the rival drawn last; empty once a fight has begun with him, so each fight needs a
        /// new draw.
        /// </summary>
        public string Matched { get; set; } = "";
        public List<GloryLog> Logs { get; set; } = [];
    }

    private sealed record GloryLog(string Enemy, bool Win, long Time, int Change);

    /// <summary>
    /// Keeps the season in which the fight began, since End judges by that one and not by the
    /// season running when the result arrives.
    /// </summary>
    private sealed record GloryFight(string Enemy, int Season);

    /// <summary>
    /// Playing days plus the break: with a Glory.CDTime of 1, a cycle is 15 days.
    /// </summary>
    private long Cycle => (SeasonDays + Misc.Int("Glory.CDTime")) * Calendar.Day;
    private int Season => SeasonAt(Now);

    /// <summary>
    /// Seasons count from 1, and a time before the founding falls into the first. The break still
    /// carries the number of the season just played: with a cycle of 15 days, day 14 after the
    /// founding gives 14 / 15 + 1 = 1.
    /// </summary>
    private int SeasonAt(long time) => (int)(Math.Max(0, time - Calendar.Midnight(World.Founded)) / Cycle) + 1;
    private long EndOf(int season) => Calendar.Midnight(World.Founded) + (season - 1) * Cycle + SeasonDays * Calendar.Day;
    /// <summary>
    /// The number alone isn't enough, because it stays the same through the break; the end must
    /// also lie ahead.
    /// </summary>
    private void RequireRunning(int season) => Check.That(season == Season && Now < EndOf(season), "赛季未开启");
    /// <summary>
    /// Takes the last row whose score is reached, so the table must be sorted by rising Score and
    /// begin at or below the lowest score. The grade follows the score at the moment of asking, not
    /// at the time of the win.
    /// </summary>
    private int ChestIn(Player me, int slot) => Tables["Glory"].Last(row => row.Int("Score") <= me.Part<GloryStanding>().Score).Int($"ChestID_{slot + 1}");

    /// <summary>
    /// Slots count from 0, the stored keys from 1. After two wins today, slots 0 and 1 are unlocked
    /// and slot 2 is locked.
    /// </summary>
    private static ChestState StateOf(Player me, int slot) =>
        me.Today.Bool($"GloryChest_{slot + 1}") ? ChestState.Rewarded : me.Today.Int("Glory_Won") > slot ? ChestState.UnLocked : ChestState.Locked;

    [Needs("Glory")]
    public JsonArray GetState(Player me)
    {
        // Who looks at the season isn't fighting.
        Concede(me);
        var standing = me.Part<GloryStanding>();
        return [Season, EndOf(Season), standing.Score, standing.Best, standing.Wins, Enumerable.Range(0, Slots).ToJson(slot => (int)StateOf(me, slot))];
    }

    public JsonArray GetTeam(Player me) => [me.TeamOf("Glory")];

    [Needs("Glory")]
    public void SetTeam(Player me, JsonArray ids) => me.SetLedTeam("Glory", ids);

    [Needs("Glory.BuyTicket")]
    public JsonArray BuyTicket(Player me, int season)
    {
        RequireRunning(season);
        return me.BuyLadderTicket("Glory_Played", Misc.Int("Glory.PlayLimit"),
            "Glory_BuyTicket", me.VipRow.Int("LimitBuyGloryTicket"), Misc.Int("Glory.BuyTicketGemCost"));
    }

    /// <summary>One of those whose team is nearest to his in strength. Heroes on the bench don't count, or collecting would be punished.</summary>
    [Needs("Glory")]
    public JsonArray RefreshEnemy(Player me, int season)
    {
        RequireRunning(season);
        var power = Strength.OfBestTeam(me) * RivalShare;
        var near = World.Cards.Where(card => card.Id != me.Id && card.Score("GloryOpen") > 0).OrderBy(card => Math.Abs(card.TeamPower - power)).ToList();
        Check.That(near.Count > 0, "暂时没有合适的对手！");
        // Picks by chance among the nearest eight, so repeated draws can bring different rivals.
        var enemy = Dice.Pick(near.Take(Candidates));
        me.Part<GloryStanding>().Matched = enemy.Id;
        var opponent = World.Look(enemy.Id)!.AsOpponent("Glory");
        opponent["Score"] = enemy.Score("Glory");
        opponent["WinCount"] = enemy.Score("GloryWins");
        return [opponent];
    }

    /// <summary>
    /// FindIndex gives -1 for a player who isn't ranked, so his place is reported as 0.
    /// </summary>
    public JsonArray GetLeaderBoard(Player me, int season) =>
    [
        World.Ranking(card => card.Score("Glory")).FindIndex(card => card.Id == me.Id) + 1,
        World.Board(card => card.Score("Glory"), (card, row) =>
        {
            row["Score"] = card.Score("Glory");
            row["WinCount"] = card.Score("GloryWins");
        }),
    ];

    public JsonArray GetBattleLog(Player me, int season) => [me.Part<GloryStanding>().Logs.ToJson(log =>
    {
        var row = World.Card(log.Enemy)!.ToJson();
        row["Time"] = log.Time;
        row["Win"] = log.Win;
        row["ScoreChange"] = log.Change;
        return row;
    })];

    [Needs("Glory")]
    public JsonArray Start(Player me, int season, Player enemy)
    {
        Concede(me);
        RequireRunning(season);
        Check.That(me.Part<GloryStanding>().Matched == enemy.Id, "请重新匹配对手！");
        Check.That(me.TeamOf("Glory").Any(id => id is not null), "请先设置出战队伍哦！");
        me.Part<GloryStanding>().Matched = "";
        me.BeginFight(new GloryFight(enemy.Id, season));
        return [me.CountToday("Glory_Played", Misc.Int("Glory.PlayLimit"))];
    }

    /// <summary>A fight that was left without a report is lost.</summary>
    private void Concede(Player me)
    {
        // Passes the rival stored in the fight, so the check in End holds, and End removes the
        // fight, so it is lost only once.
        if (me.RunningFight<GloryFight>() is { } fight) End(me, World.Find(fight.Enemy)!, isWon: false);
    }

    public JsonArray Win(Player me, int season, Player enemy, int grade)
    {
        // Must come before End, which closes the fight and books the win.
        Strength.CheckWin(me, Strength.OfTeam(enemy.AsOpponent("Glory"), Tables));
        return [End(me, enemy, isWon: true), enemy.Part<GloryStanding>().Score];
    }

    public JsonArray Fail(Player me, int season, Player enemy, int grade) => [End(me, enemy, isWon: false)];

    private int End(Player me, Player enemy, bool isWon)
    {
        var (fight, standing) = (me.EndFight<GloryFight>(), me.Part<GloryStanding>());
        // The rival named in the report must be the one the fight was begun against.
        Check.That(fight.Enemy == enemy.Id, "战斗尚未开始！");
        // The season has closed during the fight, and its places are paid.
        if (Now >= EndOf(fight.Season)) return standing.Score;
        // A loss takes no more than there is: a score of 7 drops by 7 to 0, and the log shows -7.
        var change = isWon ? WinPoints : -Math.Min(LossPoints, standing.Score);
        standing.Score += change;
        standing.Best = Math.Max(standing.Best, standing.Score);
        if (isWon)
        {
            standing.Wins++;
            me.Today.Increase("Glory_Won", 1);
        }
        AddLog(me, new(enemy.Id, isWon, Now, change));
        // The defender sees the result reversed and a change of 0, as his score stays put.
        AddLog(enemy, new(me.Id, !isWon, Now, 0));
        return standing.Score;
    }

    private static void AddLog(Player player, GloryLog log)
    {
        var standing = player.Part<GloryStanding>();
        // Newest first; the oldest entry falls out once twenty are kept. Residents get no log.
        if (!player.IsResident) standing.Logs = [log, .. standing.Logs.Take(LogsKept - 1)];
    }

    [Needs("Glory")]
    public JsonArray GetReward(Player me, int season, int slot)
    {
        RequireRunning(season);
        // The slot's range is tested first, since the other two tests build keys from it. A chest
        // id of 0 means the grade has none there.
        Check.That(slot is >= 0 and < Slots && ChestIn(me, slot) > 0 && StateOf(me, slot) == ChestState.UnLocked, "当前宝箱未解锁");
        me.Today[$"GloryChest_{slot + 1}"] = true;
        var receipt = new Receipt(me).Give(Tables.Get("GloryChest", ChestIn(me, slot)).Pairs());
        return [receipt.Lines, receipt.Amounts()];
    }

    public override void AddToCard(Player me, Card card)
    {
        // Without GloryOpen on his card, a player is neither drawn as a rival nor handled by
        // CloseSeason.
        if (!me.IsOpen("Glory")) return;
        var standing = me.Part<GloryStanding>();
        card.Scores["GloryOpen"] = 1;
        card.Scores["Glory"] = standing.Score;
        card.Scores["GloryWins"] = standing.Wins;
    }

    public override void Furnish(Player me)
    {
        if (!me.IsOpen("Glory")) return;
        var standing = me.Part<GloryStanding>();
        // Level 50 gives 10 * 21 = 210 plus the roll, and 210 points make 9 wins. Up to level 40
        // only the roll counts.
        standing.Best = standing.Score = Math.Max(0, me.Level - 40) * 21 + Dice.Next(40);
        standing.Wins = standing.Score / 22;
    }

    /// <summary>
    /// The next closing must lie strictly after the given time. During the break, or exactly at the
    /// end, this season's end no longer does, so the following one is taken.
    /// </summary>
    public override void Plan(Agenda agenda) =>
        agenda.Repeat(after => EndOf(SeasonAt(after)) is var end && end > after ? end : end + Cycle, CloseSeason);

    /// <summary>Residents keep their scores, so that a new season's board isn't empty.</summary>
    private void CloseSeason()
    {
        // Ranked once, before any standing is cleared, so that places rest on the final scores.
        var ranking = World.Ranking(card => card.Score("Glory"));
        foreach (var card in World.Cards.Where(card => !card.IsResident && card.Score("GloryOpen") > 0).ToList())
        {
            var (player, place) = (World.Find(card.Id)!, ranking.FindIndex(ranked => ranked.Id == card.Id) + 1);
            var standing = player.Part<GloryStanding>();
            standing.Score = 0;
            standing.Best = 0;
            standing.Wins = 0;
            standing.Logs = [];
            // The first tier that reaches the place wins, so the tiers must be sorted by rising
            // Ranking: with tiers 1, 3 and 10, place 2 gets tier 3. Places beyond the last tier
            // get no mail.
            if (place > 0 && Tables["GloryReward"].FirstOrDefault(row => row.Int("Ranking") >= place) is { } tier)
                player.SendMail("封神台赛季奖励", $"第{Season}赛季已结束，侠士位列第{place}名，特此奉上奖励。", [.. tier.Pairs("Item")]);
        }
    }
}
