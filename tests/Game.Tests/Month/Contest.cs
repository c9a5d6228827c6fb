/*
 * Stages three fights for each hero of the table and judges whether a single hero tops all three
 * rankings. Each score gets a fresh fighter, and Damage and Stand both start from Begin, which
 * sets the hero alone against copies of one monster. One game host serves all the fights, so its
 * clock runs on from one to the next and Stand has to measure from its own start.
 */
namespace Tests.Month;

using Engine;
using Game;
using GameClient;

/// <summary>All heroes at one level and rank, each alone in the same three fights.</summary>
public static class Contest
{
    private const int Level = 60, Rank = 5, Seconds = 20, LongestStand = 120, Monster = 9002;
    private const float Frame = 0.05f;

    public static Target NobodyIsBestAtEverything()
    {
        using var game = new GameHost();
        game.Login();
        var heroes = Client.Hero.GetAllDatas(0, onlyHero: true);
        string Best(Func<Fighter, float> score) => heroes.MaxBy(hero => score(new Fighter($"{hero.ID}", Level, Rank)))!.Name;
        string[] best = [Best(hero => Damage(game, hero, enemies: 1)), Best(hero => Damage(game, hero, enemies: 6)), Best(hero => Stand(game, hero))];
        // Names are compared, so two first places for one hero still pass; only the same name
        // three times fails.
        return new(best.Distinct().Count() > 1, $"{best[0]} is best against one, {best[1]} against many, and {best[2]} stands longest (not all the same)");
    }

    private static float Damage(GameHost game, Fighter hero, int enemies)
    {
        var fight = Begin(game, hero, enemies, new Fighter($"{Monster}", Level: 100, Rank: 7));
        // He can't be hurt, so each hero has the full 20 seconds to deal damage.
        fight.Heroes[0].characterHealth.isNeverHurt = true;
        game.Play(Seconds, Frame);
        return fight.Enemies.Sum(enemy => enemy.characterHealth.HPMax - enemy.characterHealth.HP);
    }

    private static float Stand(GameHost game, Fighter hero)
    {
        var fight = Begin(game, hero, 3, new Fighter($"{Monster}", Level: 100, Rank: 7));
        // Unhurt enemies leave two ways out of the wait below: the hero falls, or 120 seconds pass
        // and cap his score.
        foreach (var enemy in fight.Enemies) enemy.characterHealth.isNeverHurt = true;
        float start = Clock.GameTime;
        game.Until(() => fight.Ends.Count > 0 || Clock.GameTime > start + LongestStand, 2 * LongestStand, Frame);
        return Clock.GameTime - start;
    }

    private static StagedFight Begin(GameHost game, Fighter hero, int enemies, Fighter enemy)
    {
        var fight = new StagedFight(game, [hero], [.. Enumerable.Repeat(enemy, enemies)]);
        // Nobody must fall before the time is over.
        foreach (var health in fight.Enemies.Select(one => one.characterHealth)) health.HP = health.HPMax *= 100;
        return fight;
    }
}
