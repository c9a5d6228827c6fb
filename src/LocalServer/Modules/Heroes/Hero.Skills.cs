/*
 * Unlocks a hero's skills, raises their level and rating, and sells the points that levels cost.
 * The three skill requests start in Skill, which finds the slot and the table row of its present
 * rating; limits and prices come from that row, and the slot is changed in place. Level and rating
 * depend on each other: the rating rises only once the level has reached the row's maximum, and
 * the next row then sets the new limits.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Heroes learn their skills for gold, and raise them with gold and skill points. A slot is [skill, rating, learnt, level].</summary>
internal sealed partial class Hero
{
    [Needs("Hero.UpgradeSkill")]
    public JsonArray UnlockSkill(Player me, int hero, int place, int skill)
    {
        var (state, slot, row) = Skill(me, hero, place, skill);
        Check.That(!(bool)slot[2]!, "技能已解锁！");
        Check.That(state.Int("Rating") >= row.Int("UnlockNeedRating"), "英雄境界不足！");
        me.Change("Gold", -row.Int("UnlockNeedGold"));
        slot[2] = true;
        var (gold, start) = me.Settle("Gold");
        return [gold, start, state.Array("Skill").DeepClone()];
    }

    [Needs("Hero.UpgradeSkill")]
    public JsonArray UpRatingSkill(Player me, int hero, int place, int skill)
    {
        var (state, slot, row) = Skill(me, hero, place, skill);
        CheckLearnt(slot);
        // The highest rating is known by the lack of a row for the next one.
        Check.That(Rated(skill, row.Int("Rating") + 1) is not null, "技能已达最高品质！");
        Check.That((int)slot[3]! >= row.Int("MaxLevel"), "技能等级不足！");
        var item = Tables.Find("Item", row.Int("UpRatingNeedItem")) ?? throw new Refusal("物品不存在！");
        var left = me.ChangeStack(item, -row.Int("UpRatingNeedAmount"));
        // Only the rating changes; the level reached so far is kept.
        slot[1] = row.Int("Rating") + 1;
        return [left, state.Array("Skill").DeepClone()];
    }

    [Needs("Hero.UpgradeSkill")]
    public JsonArray UpgradeSkill(Player me, int hero, int place, int skill)
    {
        var (state, slot, row) = Skill(me, hero, place, skill);
        CheckLearnt(slot);
        var level = (int)slot[3]!;
        // A skill can't pass its hero's level, nor the maximum of its rating.
        Check.That(level < Math.Max(1, state.Int("Level")) && level < row.Int("MaxLevel"), "技能等级已达上限！");
        var price = row.Ints("UpgradeGoldCost");
        // With prices [100, 50], leaving level 3 costs 100 + 50 * 2 = 200.
        me.Change("Gold", -(price[0] + price[1] * (level - 1)));
        var (points, pointStart) = me.SkillPoints(-1);
        slot[3] = level + 1;
        var (gold, start) = me.Settle("Gold");
        return [level + 1, gold, start, points, pointStart];
    }

    /// <summary>Some points for gems. The price doubles after every few purchases of a day.</summary>
    [Needs("Hero.BuySkillPoint")]
    public JsonArray BuySkillPoint(Player me)
    {
        const string Counter = "Hero_BuySkillPoint";
        const int MostDoubled = 20;
        var amount = Misc.Int("Hero.SpRechargeAmount");
        // The whole batch must fit under the maximum, so none of the bought points are lost.
        Check.That(me.SkillPoints().Value + amount <= me.MaxSkillPoints, "剩余技能点过多！");
        // Whole division makes the steps: with 3 purchases a step, the first three of the day cost
        // the base price, the next three twice that, then four times.
        var doubled = me.Today.Int(Counter) / Math.Max(1, Misc.Int("Hero.SpRechargeGemCost_b"));
        // The cap matters because an int shift uses only the low five bits of its count: a shift
        // by 32 would be back at the base price.
        var gems = me.ChangeStack(Tables.Item(ItemType.Gem), -checked(Misc.Int("Hero.SpRechargeGemCost_a") << Math.Min(MostDoubled, doubled)));
        var (points, start) = me.SkillPoints(amount);
        return [(int)me.Today.Increase(Counter, 1), gems, points, start];
    }

    /// <summary>A hero, one of his skills, and the row of its rating.</summary>
    private (JsonObject Hero, JsonArray Slot, Row Row) Skill(Player me, int hero, int place, int skill)
    {
        // The place, the skill's id and the rating's row must all match, else the request is
        // refused. The hero and slot returned are the live nodes, so callers' changes reach the
        // state.
        var state = me.Hero(hero);
        return state.Array("Skill").ElementAtOrDefault(place) is JsonArray slot && slot[0].AsLong() == skill && Rated(skill, (int)slot[1]!) is { } row
            ? (state, slot, row) : throw new Refusal("技能不存在！");
    }

    private Row? Rated(int skill, int rating) => Tables.Where("HeroSkill", "ID", skill).FirstOrDefault(s => s.Int("Rating") == rating);

    private static void CheckLearnt(JsonArray slot) => Check.That((bool)slot[2]!, "技能未解锁！");
}
