/*
 * Runs rounds in which gems buy weighted draws for prizes. Call_1 and Call_10 share DrawForHero,
 * which also adds 10 points per draw to the round's scores. The score opens chests that
 * GetLimitHeroReward hands out, and PayHeroRanks mails rewards by rank when the round ends. Scores
 * belong to the world and are stored by round id; single draws and claimed chests stand in the
 * player's own book for that round.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The limited hero: draws for gems, chests for their score, and mail for the first places when the round ends.</summary>
internal sealed partial class Mall
{
    private const string LimitHero = "LimitHero";
    private const int ScoreEach = 10, RivalDraws = 40;

    /// <summary>
    /// The order matters: ChestStates sends these as numbers, 0 to 2.
    /// </summary>
    private enum ChestState { Doing, Completed, Rewarded }

    /// <summary>
    /// One table holds both kinds of reward: rows with a "Score" are chests, rows with a "Ranking"
    /// are tiers for the final places.
    /// </summary>
    private IEnumerable<Row> ScoreChests => Tables["LimitHeroReward"].Where(row => row.Int("Score") > 0);
    private IEnumerable<Row> RankTiers => Tables["LimitHeroReward"].Where(row => row.Int("Ranking") > 0);

    public JsonArray InitLimitHero(Player me, int held = 0, int version = 0)
    {
        if (Offer.Running(World, LimitHero) is not [var round, ..]) return [null, 0, new JsonArray()];
        var json = DescribeLimitHero(round);
        // Added after the description has its version, so a single draw does not make the client's
        // copy outdated.
        json["OneCostCount"] = HeroBook(me, round).Int("Singles");
        return [held == round.Id && version == json.Int("Version") ? null : json, HeroScore(me, round), ChestStates(me, round)];
    }

    [Needs(LimitHero)]
    public JsonArray Call_1(Player me, int id)
    {
        var round = Offer.Get(World, LimitHero, id);
        var reply = DrawForHero(me, round, 1, round.Row.Int("OnceCost"));
        reply.Add(HeroBook(me, round).Increase("Singles", 1));
        return reply;
    }

    [Needs(LimitHero)]
    public JsonArray Call_10(Player me, int id)
    {
        var round = Offer.Get(World, LimitHero, id);
        return DrawForHero(me, round, 10, round.Row.Int("TenCost"));
    }

    public JsonArray GetLimitHeroRank(Player me, int id)
    {
        var scores = HeroScores(Offer.Get(World, LimitHero, id));
        return [World.Board(card => scores.Of(card.Id), "Score"), scores.Of(me.Id)];
    }

    public JsonArray GetPackageRewardState(Player me, int id) => [ChestStates(me, Offer.Get(World, LimitHero, id))];

    public JsonArray GetLimitHeroReward(Player me, int id, int chestId)
    {
        var (round, chest) = (Offer.Get(World, LimitHero, id), Tables.Get("LimitHeroReward", chestId));
        // The score test refuses rows that are rank tiers. Requiring Completed also refuses a
        // chest already taken, since that one is Rewarded.
        Check.That(chest.Int("Score") > 0 && StateOf(me, round, chest) == ChestState.Completed, "当前无奖励可以领取");
        HeroBook(me, round)[$"Chest_{chestId}"] = true;
        return [new Receipt(me).Give(chest.Pairs()).Amounts()];
    }

    /// <summary>The last of ten draws is one of the prizes marked "Sure".</summary>
    private JsonArray DrawForHero(Player me, Offer round, int count, int cost)
    {
        var prizes = Tables["LimitHeroItem"];
        // Checked against the whole prize table before gems are taken, as the draw is not yet
        // known.
        me.CheckRoomForAny(prizes.Select(prize => prize.Goods()));
        new Receipt(me).Take(ItemType.Gem, cost);
        // Draws are numbered from 1, and only number 10 is confined to the "Sure" prizes. A single
        // call has just draw 1, so it picks from the whole table.
        var drawn = Enumerable.Range(1, count)
            .Select(draw => Dice.Pick(prizes.Where(prize => draw < 10 || prize.Bool("Sure")).ToList(), prize => prize.Int("Weight")).Goods()).ToList();
        var amounts = new Receipt(me).Give(drawn).Amounts();
        return [me.Amount(ItemType.Gem), drawn.ToJson(goods => goods.ToJson()), amounts, null, HeroScores(round).Add(me, count * ScoreEach)];
    }

    private RoundScores HeroScores(Offer round) => RoundScores.Open(World, LimitHero, round, ScoreEach, RivalDraws, () =>
    {
        // A round without an end gets no entry on the agenda, so its ranks are not paid.
        if (round.End > 0) World.Agenda.At(round.End, PayHeroRanks, round.Id);
    });

    /// <summary>
    /// Places are counted from 0, and the first tier whose "Ranking" exceeds the place wins, so
    /// tiers must stand in the table from best to worst. With tiers 1, 3 and 10, place 0 gets the
    /// first, places 1 and 2 the second, and places 3 to 9 the third. Residents keep their places
    /// in the ranking but get no mail.
    /// </summary>
    private void PayHeroRanks(int id)
    {
        var scores = World.Change<RoundScores>($"{LimitHero}.{id}");
        foreach (var (index, card) in World.Ranking(card => scores.Of(card.Id)).Index().ToList())
            if (!card.IsResident && RankTiers.FirstOrDefault(tier => tier.Int("Ranking") > index) is { } tier)
                World.Find(card.Id)!.SendMail("限时英雄排名奖励", $"侠士在本期限时英雄中位列第{index + 1}名，特此奉上奖励。", [.. tier.Pairs()]);
    }

    /// <summary>
    /// Only reads, where HeroScores opens the round's scores. The key must stay the one that
    /// PayHeroRanks uses; a round without scores counts as 0.
    /// </summary>
    private long HeroScore(Player me, Offer round) => World.Read<RoundScores>($"{LimitHero}.{round.Id}")?.Of(me.Id) ?? 0;
    private static JsonObject HeroBook(Player me, Offer round) => me.Private.Object(LimitHero).Object($"{round.Id}");
    private JsonArray ChestStates(Player me, Offer round) => ScoreChests.ToJson(chest => new JsonArray(chest.Id, (int)StateOf(me, round, chest)));

    /// <summary>
    /// The claim is tested first, because the score still meets the chest's goal after it was
    /// taken.
    /// </summary>
    private ChestState StateOf(Player me, Offer round, Row chest) =>
        HeroBook(me, round).Bool($"Chest_{chest.Id}") ? ChestState.Rewarded : HeroScore(me, round) >= chest.Int("Score")
            ? ChestState.Completed
            : ChestState.Doing;

    private JsonObject DescribeLimitHero(Offer round)
    {
        JsonObject json = new()
        {
            ["Rewards"] = ScoreChests.ToJson(chest => new JsonArray(chest.Id, chest.Int("Score"), 1, chest.Pairs().ToJson(goods => goods.ToJson()))),
            ["RankRewards"] = RankTiers.ToJson(tier => new JsonArray(tier.Text("Label"), tier.Pairs().ToJson(goods => goods.ToJson()))),
            ["TenCostTip"] = round.Row.Text("TenCostTip"),
            ["URL"] = Offer.Poster(round.Row.Text("Picture")),
            ["Desc"] = round.Row.Text("Desc"),
        };
        foreach (var column in (string[])["OnceCost", "TenCost", "HeroID"])
            json[column] = round.Row.Int(column);
        return round.AsActivity(json);
    }
}
