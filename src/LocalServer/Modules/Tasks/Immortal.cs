/*
 * Runs a board of timed errands for guild members, on which heroes outside the campaign's team are
 * sent. UpdateInfo deals the board at set hours and RefreshInfo on request; Start sends a team,
 * and GiveUp, GetReward or FinishNow ends the errand. A paid errand is replaced in its place on
 * the board. Requests reach the board through BoardOf, which requires a guild, whereas IsAway and
 * the snapshot read it directly and so must cope without one.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The guild's tasks for idle heroes. Times and amounts are rounded in single precision, as the client shows them.</summary>
internal sealed class Immortal : Module
{
    private const int RewardsEach = 3;

    /// <summary>By all the honour that was ever earned, so that a promotion costs nobody his place.</summary>
    public JsonArray GetHonourBoard(Player me) => [World.Board(card => card.Score("Honour"), "Honour")];

    private sealed class Errand
    {
        /// <summary>Its row, by which requests name it; no two of a player have the same.</summary>
        public int Id { get; set; }
        /// <summary>
        /// A mask of bits that a hero must have; 0 admits every hero.
        /// </summary>
        public int HeroType { get; set; }
        public int[] Rewards { get; set; } = [];
        /// <summary>
        /// Zero means not begun, and Running, Deal and RefreshInfo all rely on that.
        /// </summary>
        public long Start { get; set; }
        public JsonArray Team { get; set; } = [];
    }

    private sealed class Board
    {
        public List<Errand> Errands { get; set; } = [];
        /// <summary>
        /// Zero on a new board, which makes the first UpdateInfo deal it.
        /// </summary>
        public long Dealt { get; set; }
    }

    [Needs("ImmortalTask")]
    public JsonArray UpdateInfo(Player me)
    {
        var board = BoardOf(me);
        // The next occurrence of an hour less one day is its latest one. With hour 12, at 15:00
        // that is today's noon, so a board dealt at 11:00 is dealt again.
        if (Misc.Ints("Immortal.AutoRefresh").Any(hour => board.Dealt < Calendar.Next(Now, hour) - Calendar.Day)) Deal(me);
        return [board.Errands.ToJson(errand => Json(board, errand))];
    }

    [Needs("ImmortalTask")]
    public JsonArray RefreshInfo(Player me)
    {
        // Checked before the refresh is counted, so a board on which everything runs doesn't use
        // one up.
        Check.That(BoardOf(me).Errands.Any(errand => errand.Start == 0), "没有可以刷新的任务！");
        me.CountToday("ImmortalTask_Refreshed", GuildLevel(me)!.Int("ImmortalRefresh"));
        Deal(me);
        return UpdateInfo(me);
    }

    public JsonArray Start(Player me, int id, JsonArray team)
    {
        var errand = Find(me, id);
        Check.That(errand.Start == 0, "任务已经开始！");
        var heroes = me.Fighters(team);
        foreach (var hero in heroes)
        {
            Check.That(Fits(me.Hero(hero), errand.HeroType), "英雄不符合任务要求！");
            Check.That(!Has(me.IdleTeam, hero), "英雄当前在主线战斗中");
            Check.That(!Home.IsTraining(me, hero), "英雄正在修炼中");
        }
        errand.Start = Now;
        errand.Team = heroes.ToJson(hero => hero);
        return [Now];
    }

    internal void CheckAtHome(Player me, long hero) => Check.That(!IsAway(me, hero), "英雄当前在勤务殿任务中");

    /// <summary>
    /// The errand stays on the board and can be started again or dealt away. Emptying the team is
    /// what frees its heroes for IsAway.
    /// </summary>
    public void GiveUp(Player me, int id)
    {
        var errand = Running(me, id);
        errand.Start = 0;
        errand.Team = [];
    }

    public JsonArray GetReward(Player me, int id)
    {
        var errand = Running(me, id);
        // The client's clock may be a second ahead.
        Check.That(SecondsLeft(me, errand) <= 1, "任务尚未完成！");
        var receipt = Pay(me, errand);
        // Replace comes after Pay because Pay still reads the errand. The paid errand is also
        // still on the board when Draw picks, so the same task can't follow itself.
        return [receipt.Lines, receipt.Amounts(), Replace(me, errand)];
    }

    public JsonArray FinishNow(Player me, int id)
    {
        var errand = Running(me, id);
        // The remaining time counts in fractions of a minute and only the product is rounded up:
        // 90 seconds at 0.5 a minute cost 0.75, so 1 gem.
        new Receipt(me).Take(ItemType.Gem, (int)MathF.Ceiling(Math.Max(0, SecondsLeft(me, errand)) / 60f * Misc.Float("Immortal.FinishNowCostPerMin")));
        var receipt = Pay(me, errand);
        return [receipt.Lines, receipt.Amounts(), me.Amount(ItemType.Gem), Replace(me, errand)];
    }

    /// <summary>Whether a hero is on a task whose time isn't over.</summary>
    internal bool IsAway(Player me, long hero) => me.Part<Board>().Errands.Any(errand => Has(errand.Team, hero) && SecondsLeft(me, errand) > 1);

    public override void AddToSnapshot(Player me, JsonObject snapshot)
    {
        var board = me.Part<Board>();
        snapshot["Immortal"] = new JsonObject(board.Errands.Select(errand => KeyValuePair.Create<string, JsonNode?>($"{errand.Id}", Json(board, errand))));
    }

    private Board BoardOf(Player me)
    {
        World.Get<Guild>().Require(me);
        return me.Part<Board>();
    }

    /// <summary>
    /// Null for a player without a guild. Callers that use "!" must have passed BoardOf first.
    /// </summary>
    private Row? GuildLevel(Player me) => World.Get<Guild>().Of(me) is { } guild ? World.Get<Guild>().LevelRow(guild) : null;
    private Errand Find(Player me, int id) => BoardOf(me).Errands.Find(errand => errand.Id == id) ?? throw new Refusal("任务不存在！");
    private Errand Running(Player me, int id) => Find(me, id) is { Start: not 0 } errand ? errand : throw new Refusal("任务尚未开始！");

    /// <summary>Those that have begun stay.</summary>
    private void Deal(Player me)
    {
        // Errands are added one by one, since each Draw leaves out the IDs already on the board.
        var board = me.Part<Board>();
        board.Dealt = Now;
        board.Errands.RemoveAll(errand => errand.Start == 0);
        while (board.Errands.Count < GuildLevel(me)!.Int("ImmortalCount")) board.Errands.Add(Draw(me));
    }

    /// <summary>It asks only for a type of which he has a hero outside the campaign's team.</summary>
    private Errand Draw(Player me)
    {
        var spare = me.Heroes.Where(hero => !Has(me.IdleTeam, hero.Long("ID"))).ToList();
        return new Errand
        {
            Id = Dice.Pick(Tables["ImmortalTask"].Select(row => row.Id).Except(me.Part<Board>().Errands.Select(errand => errand.Id))),
            HeroType = Dice.Pick(Tables["ImmortalTaskHeroType"].Select(row => row.Id).Where(type => type == 0 || spare.Any(hero => Fits(hero, type)))),
            Rewards = [.. Dice.Some(Tables["ImmortalTaskReward"], RewardsEach).Select(row => row.Id).Order()],
        };
    }

    private JsonObject Replace(Player me, Errand paid)
    {
        var (board, next) = (me.Part<Board>(), Draw(me));
        board.Errands[board.Errands.IndexOf(paid)] = next;
        return Json(board, next);
    }

    private Receipt Pay(Player me, Errand errand)
    {
        var task = Tables.Get("ImmortalTask", errand.Id);
        var receipt = new Receipt(me, Overflow.Refuse);
        // Each amount is rounded up by itself: a multiple of 1.5 on 5 items gives 7.5, so 8.
        foreach (var reward in errand.Rewards.Select(id => Tables.Get("ImmortalTaskReward", id)))
            receipt.Give(reward.Int("ItemID"), (int)MathF.Ceiling(task.Float("Multiple") * reward.Int("ItemAmount")));
        var bonus = Tables.Find("ImmortalTaskHeroType", errand.HeroType)!.Int("Honour");
        return receipt.Give(ItemType.Honour, (int)MathF.Ceiling(Misc.Float("Immortal.HonourPerMin") * task.Int("Duration") + bonus));
    }

    /// <summary>
    /// Each hero after the first saves 5% and the guild's boost adds its own percentage. Three
    /// heroes with a boost of 10 save 20%, so 121 minutes become 96.8, cut to 96. The result is
    /// negative once the time is over.
    /// </summary>
    private long SecondsLeft(Player me, Errand errand)
    {
        var saved = (errand.Team.Count - 1) * 0.05f + (GuildLevel(me)?.Float("ImmortalBoost") ?? 0) * 0.01f;
        return errand.Start + (int)MathF.Floor((1 - saved) * Tables.Get("ImmortalTask", errand.Id).Int("Duration")) * Calendar.Minute - Now;
    }

    /// <summary>
    /// The hero's ID divided by 1000 names its row in HeroData, so 12001 reads row 12. Type 5 needs
    /// both bit 4 and bit 1.
    /// </summary>
    private bool Fits(JsonObject hero, int type) => (Tables.Get("HeroData", hero.Int("ID") / 1000).Int("HeroType") & type) == type;
    private static bool Has(JsonArray team, long hero) => team.Any(id => id.AsLong() == hero);

    /// <summary>
    /// The team is copied because a JSON node can have only one parent, and the board keeps its
    /// own.
    /// </summary>
    private static JsonObject Json(Board board, Errand errand) => new()
    {
        ["ID"] = errand.Id,
        ["StartTime"] = errand.Start,
        ["Reward"] = errand.Rewards.ToJson(id => id),
        ["Require"] = new JsonArray(errand.HeroType),
        ["Team"] = errand.Team.Copy(),
        ["LastRefreshTime"] = board.Dealt,
    };
}
