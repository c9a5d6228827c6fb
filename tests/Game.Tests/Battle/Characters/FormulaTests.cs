/*
 * Compares GameFormula with numbers worked out by hand, in staged fights that do not run by
 * themselves. Each test opens a GameHost, then sets the constants in Client.Game and the ratings
 * of the fighters, so the results do not hang on the game's tables alone. Damage varies a little
 * and is held to a range; chances are measured by ShareOf over many seeded rolls. The last test
 * replaces a formula from Lua.
 */
namespace Tests.Battle;

using Engine;
using GameClient;

[Collection("client")]
public class FormulaTests
{
    private const int Human = 8001, Monster = 8007, Immortal = 8004;

    [Fact]
    public void Armour_only_counts_against_the_kind_that_counters()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [Human, Monster, Immortal], [Immortal], automatic: false);
        Client.Game.Restraint = 0.2f;
        Client.Game.DeArmor = 0.01f;
        Client.Game.Critical = 2;
        Client.Game.Crirical_b = 0.5f;
        var target = fight.Enemies[0];
        target.characterHealth.Armor = 100;
        // Against an Immortal, the Human counters, the Monster is countered and another Immortal
        // is neither.
        Assert.Equal([1, -1, 0], fight.Heroes.Select(hero => GameFormula.CalcRestraint(hero, target)));

        // (40 × 2 + 20) × 1.2 = 120 before armour, of which 80 count against a counter.
        (int hero, float armourBreak, bool critical, float see, bool direct, float expected)[] hits =
        [
            (0, 0, false, 0, false, 60), (1, 0, false, 0, false, 120), (2, 0, false, 0, false, 120), (0, 0, false, 0, true, 120),
            (0, 50, false, 0, false, 80), (0, 500, false, 0, false, 120), (1, 0, true, 3, false, 240), (1, 0, true, 1, false, 360),
            (1, 0, true, 12, false, 210),
        ];
        foreach (var (hero, armourBreak, critical, see, direct, expected) in hits)
        {
            var attack = fight.Heroes[hero].characterAttack;
            attack.Power = 40;
            attack.DeArmor = armourBreak;
            attack.CriticalLv = 3;
            target.characterHealth.See = see;
            // Leaves about five per cent to either side for the random spread.
            Assert.InRange(GameFormula.CalcDamage(critical, attack, 2, 20, target, direct), expected * 0.949f, expected * 1.051f);
        }
        // No power share and no extra give 0, and so does a missing attacker, even with an extra
        // of 50.
        Assert.Equal(0, GameFormula.CalcDamage(false, fight.Heroes[1], 0, 0, target, false));
        Assert.Equal(0, GameFormula.CalcDamage(false, null, 1, 50, target, false));
    }

    /// <summary>Whose ratings are known.</summary>
    private sealed class Rated(ExtraBuff ratings) : HeroInfo(8001001, 1, 0, 10, 0, 0, 0, 1, null)
    {
        public override AttrBuff FightAttrBuff => new(100, ratings);
    }

    [Fact]
    public void Each_rating_of_a_hero_counts_in_his_fights()
    {
        using var game = new GameHost();
        var hero = new StagedFight(game, [Human], [Immortal], automatic: false).Heroes[0];
        // Each rating has a number of its own, so two that are swapped or go to the wrong
        // component show up.
        var rated = new Rated(new() { Critical = 1, CriticalLv = 2, DeCritical = 3, Vampirism = 4, DeArmor = 5, Hit = 6, Dodge = 7, DeDamage = 8 });
        var (attack, health) = (hero.characterAttack, hero.characterHealth);
        attack.OnApplyHeroInfo(rated, false);
        health.OnApplyHeroInfo(rated, false);
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8],
            [attack.Critical, attack.CriticalLv, health.DeCritical, health.Vampire, attack.DeArmor, attack.Hit, health.dodge, health.DeDamage]);
    }

    [Fact]
    public void Rolls_follow_ratings_and_levels_and_a_critical_blow_never_misses()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [new Fighter("8001", Level: 10)], [new Fighter("9001", Level: 20)], automatic: false);
        var (hero, enemy) = (fight.Heroes[0], fight.Enemies[0]);
        Client.Game.Dodge = 0.001f;
        Client.Game.Hit = 0.02f;
        Client.Game.Crirical_a = 0.001f;
        hero.characterAttack.Hit = 100;
        hero.characterAttack.Critical = 0;
        enemy.characterHealth.dodge = 400;
        enemy.characterHealth.DeCritical = 0;
        // 300 more dodge than hit costs 0.3, and ten levels at 0.02 cost 0.2, which leaves half
        // the blows.
        Assert.Equal(0.5, ShareOf(() => GameFormula.CalcHitRate(hero, enemy, out _)), 0.05);

        hero.characterAttack.Critical = 700;
        enemy.characterHealth.DeCritical = 500;
        // So much dodge makes ordinary blows miss. What still hits is critical: 200 × 0.001 + 0.1
        // = 0.3.
        enemy.characterHealth.dodge = 9999;
        enemy.characterAttack.ExtraBeCritical = 0.1f;
        Assert.Equal(0.3, ShareOf(() => GameFormula.CalcHitRate(hero, enemy, out _)), 0.05);
        // For a cure the 500 of DeCritical does not count: 0.7 + 0.1 = 0.8.
        Assert.Equal(0.8, ShareOf(() => GameFormula.CalcCure(hero, 0, 100, enemy, out _) > 100), 0.05);

        Assert.Equal(1, ShareOf(() => GameFormula.CalcControlSkillLevelHit(enemy, 19.5f, 1)));
        // Only whole levels count: 20 is 4.5 above 15.5, which costs 4 × 0.1. In the line before,
        // half a level costs nothing.
        Assert.Equal(0.6, ShareOf(() => GameFormula.CalcControlSkillLevelHit(enemy, 15.5f, 0.1f)), 0.05);
        Assert.Equal(0.25, ShareOf(() => GameFormula.CalcControlSkillLifeHit(enemy, 0.25f, 1)), 0.05);

        // With a huge Tough the result stops at its floor, 1 less the constant for control or for
        // other debuffs.
        enemy.characterHealth.Tough = 1e6f;
        Assert.Equal((1 - Client.Game.DeControl, 1 - Client.Game.DeDebuff), (GameFormula.CalcTough(enemy, true), GameFormula.CalcTough(enemy, false)));

        static double ShareOf(Func<bool> roll)
        {
            // The same seed each time makes the share repeat exactly; 2000 rolls keep chance well
            // inside the 0.05 allowed.
            Dice.Seed(3);
            return Enumerable.Range(0, 2000).Count(_ => roll()) / 2000.0;
        }
    }

    [Fact]
    public void A_hot_fix_changes_a_formula()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [Monster], [Immortal], automatic: false);
        float Damage() => GameFormula.CalcDamage(false, fight.Heroes[0], 0, 100, fight.Enemies[0], true);
        float before = Damage();
        // The call inside the new function reaches the C# formula and not the patch again, so the
        // damage is ten times as high.
        LuaApp.Ins.DoString("""
            local Formula = import "GameFormula"
            hotfix("GameFormula", "CalcDamage", function(...) return 10 * Formula.CalcDamage(...) end)
            """, "fix");
        // Both damages were rolled apart, so their spreads add up: 10 × 0.95 / 1.05 is about 9,
        // and 10 × 1.05 / 0.95 about 11.1.
        Assert.InRange(Damage() / before, 9, 11.1f);
    }
}
