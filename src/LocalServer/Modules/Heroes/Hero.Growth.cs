/*
 * Raises what a hero grows in besides his own level, and gives a new account plausible values for
 * it. Each request fetches the hero's live JSON, checks the limit set by rank, level or table,
 * changes the state in place and answers with the new standing and what is left of the price. A
 * meridian takes two calls in turn: PutStone fills the points of a rank, then UpMeridianRank moves
 * on to the next. For mantras, MantraIntensify raises the level that bounds UpgradeMantraBuff.
 * Furnish writes the same fields directly, without any payment.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The levels of talents, meridians, mantras and histories.</summary>
internal sealed partial class Hero
{
    private const int Histories = 6;

    [Needs("Hero.UpgradeTalent")]
    public JsonArray UpgradeTalent(Player me, int hero, int place)
    {
        var state = me.Hero(hero);
        // A place that holds no talent object is refused just as one out of range.
        var talent = Check.At(state.Array("Talent"), place) as JsonObject ?? throw Refusal.BadRequest;
        var level = talent.Int("Level");
        Check.That(level < MaxTalentLevel(state), "当前天赋已是最高级！");
        // The row of the present level holds the price of leaving it.
        var cost = Tables.Where("TalentLevel", "Rating", talent.Int("Rating")).First(row => row.Int("Level") == level).Int("Upgrade");
        talent["Level"] = level + 1;
        return [level + 1, me.ChangeStack(Dust, -cost)];
    }

    private int MaxTalentLevel(JsonObject hero) => Tables.Find("HeroRank", "Rank", hero.Int("Rank"))!.Int("TalentMaxLevel");

    /// <summary>
    /// Takes as many of the stones as he has and the rank has room for. It tells how things stand rather than refuse, since a refused batch
    /// comes again.
    /// </summary>
    [Needs("Hero.UpgradeMeridian")]
    public JsonArray PutStone(Player me, int hero, int count)
    {
        var meridian = MeridianOf(me.Hero(hero));
        // Without any stones this is 0; the loop then feeds nothing and the answer merely reports
        // the standing.
        var offered = Math.Min(Check.Range(count, 1, int.MaxValue), me.Amount(ItemType.MeridianStone));
        var left = offered;
        // The points of this rank that are already full are skipped, which needs the rows in order
        // of level, from 1 on without gaps.
        foreach (var point in PointsOf(meridian).Skip(meridian.Int("Level")))
        {
            // With 10 stones, points of 4 and 1 stone already in, 3 fill the first point and 4 the
            // second; the last 3 stay in the third as StoneCount.
            var fed = Math.Min(left, point.Int("UpgradeStone") - meridian.Int("StoneCount"));
            left -= fed;
            if (meridian.Increase("StoneCount", fed) < point.Int("UpgradeStone")) break;
            meridian["Level"] = point.Int("Level");
            meridian["StoneCount"] = 0;
        }
        // The difference is minus what was used. Stones left over when the rank is full are not
        // taken.
        var stones = me.ChangeStack(Tables.Item(ItemType.MeridianStone), left - offered);
        return [meridian.Int("Level"), meridian.Int("StoneCount"), stones, meridian.Int("MeridianRank")];
    }

    [Needs("Hero.UpgradeMeridian")]
    public JsonArray UpMeridianRank(Player me, int hero)
    {
        var meridian = MeridianOf(me.Hero(hero));
        // After the last rank the number points to a rank without rows, so there is no last point
        // and the call ends here.
        var last = PointsOf(meridian).LastOrDefault() ?? throw new Refusal("经脉已达到最大层数！");
        Check.That(meridian.Int("Level") >= last.Int("Level"), "经脉尚未注满！");
        me.Change("Gold", -last.Int("BreakGold"));
        meridian["Level"] = 0;
        return [meridian.Increase("MeridianRank", 1), .. me.Settled("Gold")];
    }

    private JsonObject MeridianOf(JsonObject hero)
    {
        Check.That(Base(hero).Int("MeridianType") != 0, "该英雄没有经脉！");
        var meridian = hero.Object("Meridian");
        // A meridian touched for the first time starts at rank 1; an existing rank is kept.
        meridian["MeridianRank"] ??= 1;
        return meridian;
    }

    /// <summary>None for whoever has been through all ranks.</summary>
    private IEnumerable<Row> PointsOf(JsonObject meridian) => Tables.Where("Meridian", "Rank", meridian.Int("MeridianRank"));

    /// <summary>Potions raise a mantra; each level that it leaves behind costs gems.</summary>
    [Needs("Hero.Mantra")]
    public JsonArray MantraIntensify(Player me, int hero, int mantra, Pair[] potions)
    {
        var state = MantraOf(me.Hero(hero), mantra);
        var levels = Tables["MantraLevel"];
        var old = state.Int("Level");
        // Rows are indexed by level, so the last index is the top level.
        Check.That(old < levels.Length - 1, "已经到达最大等级！");
        Check.That(potions.Length > 0);
        var receipt = new Receipt(me).Take(potions);
        var gained = potions.Sum(potion => (long)potion.Amount * Tables.Item(potion.Id, ItemType.ExpPotion).Int("ItemParam"));
        // Exp stops at what the step to the top level needs, which the last row but one holds.
        // Potions beyond that are used up all the same.
        var exp = Math.Min(state.Int("Exp") + gained, levels[^2].Int("MantraExp"));
        // Each row tells the Exp at which its level is left. With 100, 300 and 600, an Exp of 350
        // passes two rows and gives level 2.
        var level = levels[..^1].Count(row => row.Int("MantraExp") <= exp);
        state["Level"] = level;
        state["Exp"] = exp;
        // The range covers the levels left behind: from 0 to 2 it adds up rows 0 and 1. If no
        // level was gained it is empty and costs nothing.
        return [exp, me.ChangeStack(Tables.Item(ItemType.Gem), -levels[old..level].Sum(row => row.Int("GemCost"))), receipt.Amounts()];
    }

    /// <summary>The hero's own soul stones go first, common ones make up the rest.</summary>
    [Needs("Hero.Mantra")]
    public JsonArray UpgradeMantraBuff(Player me, int hero, int mantra, int skill)
    {
        var state = MantraOf(me.Hero(hero), mantra);
        Check.That(Tables.Get("Mantra", mantra).Ints("Buffs").Contains(skill));
        var level = state.Object("Buff").Int($"{skill}");
        // A buff may reach the mantra's level but not pass it.
        Check.That(level < state.Int("Level"), "请先参悟真言并破境！");
        state.Object("Buff")[$"{skill}"] = level + 1;
        var stone = Tables.Item(Base(me.Hero(hero)).Int("SoulStoneID"));
        var cost = Tables["MantraLevel"][level].Int("BuffLevel");
        // At a cost of 5 with 3 own stones, those 3 go and 3 - 5 = -2 is the change in common
        // ones.
        var own = Math.Min(cost, me.Amount(stone.Id));
        return [level + 1, me.ChangeStack(stone, -own), me.ChangeStack(Tables.Item(ItemType.CommonStone), own - cost)];
    }

    private JsonObject MantraOf(JsonObject hero, int mantra)
    {
        // Writing the three fields back gives a new mantra explicit zeros, while an old one keeps
        // its values.
        var state = hero.Object("Mantra").Object(Tables.Get("Mantra", mantra).Text("ID"));
        state["ID"] = mantra;
        state["Level"] = state.Int("Level");
        state["Exp"] = state.Int("Exp");
        return state;
    }

    [Needs("Hero.UpgradeSkill")]
    public JsonArray ActiveHistory(Player me, int hero, int place)
    {
        var state = me.Hero(hero);
        // Places count from 0 but the columns from 1, so place 0 reads History1_ID.
        var row = Tables.Get("History", Base(state).Int($"History{Check.Range(place, 0, Histories - 1) + 1}_ID"));
        // The list may be short or empty; it is filled up with false so that the place can be read
        // and set.
        var open = state.Array("History");
        while (open.Count < Histories) open.Add(false);
        Check.That(!(bool)open[place]!, "此残卷已激活！");
        open[place] = true;
        return [new Receipt(me).Take(row.Int("ItemID"), row.Int("ItemAmount")).Amounts()];
    }

    /// <summary>Those who fight for him have walked each path as far as the levels since its opening allow.</summary>
    public override void Furnish(Player me)
    {
        var dice = new Random(int.Parse(me.Id));
        foreach (var hero in me.Heroes.Where(hero => me.State.Object("Campaign").Array("Team").Any(id => id.AsLong() == hero.Int("ID"))))
        {
            if (Progress("Hero.UpgradeTalent", 12) is > 0 and var talents)
                foreach (var talent in hero.Array("Talent").Objects())
                {
                    // The upper bound is exclusive: with 3 steps the rating is 1 to 4, and it
                    // can't pass 5. The level is likewise 1 to 4, unless the rank allows less.
                    talent["Rating"] = dice.Next(1, 2 + Math.Min(talents, 4));
                    talent["Level"] = Math.Min(dice.Next(1, talents + 2), MaxTalentLevel(hero));
                }
            if (Progress("Hero.UpgradeMeridian", 2.5) is > 0 and var points && Base(hero).Int("MeridianType") != 0)
            {
                // The table is walked across ranks in its own order. More points than it has rows
                // end at its last row.
                var last = Tables["Meridian"].Take(points).Last();
                hero["Meridian"] = new JsonObject { ["MeridianRank"] = last.Int("Rank"), ["Level"] = last.Int("Level"), ["StoneCount"] = 0 };
            }
            // Each further mantra lags two steps behind: rolls of 5 would give levels 5, 3 and 1.
            // The progress is rolled anew for each row.
            foreach (var (index, row) in Tables["Mantra"].Index())
                if (Progress("Hero.Mantra", 4) - 2 * index is > 0 and var level)
                    Comprehend(MantraOf(hero, row.Id), row, Math.Min(level, Tables["MantraLevel"].Length - 1));
            if (Progress("Hero.UpgradeSkill", 20) is > 0 and var histories)
                hero["History"] = Enumerable.Range(0, Histories).ToJson(place => place < histories);
        }

        // The levels are scaled by 0.8 to 1.2 and cut down to whole steps: 36 levels at 12 a step
        // give 2 or 3. Each call uses up a throw, so changing the order of calls changes what a
        // given id gets.
        int Progress(string function, double levelsPerStep) => (int)(me.LevelsSince(function) * (0.8 + 0.4 * dice.NextDouble()) / levelsPerStep);

        // Needs a level of at least 1, as it reads the row before. The buffs stay below the
        // mantra's level: at 5 they are 2 to 4, at 1 they are 0.
        void Comprehend(JsonObject mantra, Row row, int level)
        {
            mantra["Level"] = level;
            mantra["Exp"] = Tables["MantraLevel"][level - 1].Int("MantraExp");
            foreach (var skill in row.Ints("Buffs")) mantra.Object("Buff")[$"{skill}"] = dice.Next(level / 2, level);
        }
    }
}
