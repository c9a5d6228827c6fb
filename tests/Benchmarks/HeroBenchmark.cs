namespace Benchmarks;

using Engine;
using Game;
using GameClient;
using Tests;

/// <summary>
/// For whoever tunes heroes: each of them, at the same level and rank, in the same fights. A figure is a percentage of the middle hero's.
/// It fails when one leads in most roles, or is so far ahead or behind that he leaves no choice.
/// </summary>
internal sealed class HeroBenchmark : IBenchmark
{
    private const int Level = 50, Rank = 4, Seeds = 8, LongestFight = 240;
    private const float Frame = 0.05f;

    /// <summary>The most that anybody may reach as the mean of all roles, and the least that everybody must reach in his best.</summary>
    private const double MostOnAverage = 1.45, LeastAtBest = 1;

    private static readonly Fighter[] Boss = [new("山魈", 60, 5, BossType.Elite)], Crowd = [.. Enumerable.Repeat(new Fighter("山贼", 70, 5), 6)];
    private static readonly string[] Band = ["山贼", "边卒", "火油郎", "山魈"];

    private static readonly (string Name, Func<GameHost, Fighter, int, double> Score)[] Roles =
    [
        ("burst", (game, hero, seed) => Damage(game, hero, Boss, seed, seconds: 8)),
        ("boss", (game, hero, seed) => Damage(game, hero, Boss, seed, seconds: 60)),
        ("crowd", (game, hero, seed) => Damage(game, hero, Crowd, seed, seconds: 30)),
        ("endure", Endurance),
        ("escort", Escort),
    ];

    public void Run()
    {
        using var game = new GameHost();
        game.Login();
        var heroes = Enumerable.Range(8001, 99).Select(id => Client.Hero.Item(id * 1000 + 1)?.Data).Where(hero => hero is not null).ToList();
        var scores = Array.ConvertAll(Roles, role => Relative([.. heroes.Select(hero =>
            Enumerable.Range(1, Seeds).Average(seed => role.Score(game, new Fighter(hero!.Name, Level, Rank), seed)))]));

        Console.WriteLine("heroes: stars" + string.Concat(Roles.Select(role => $"{role.Name,8}")) + "    mean");
        List<string> faults = [];
        foreach (var (index, hero) in heroes.Index())
        {
            var own = Array.ConvertAll(scores, role => role[index]);
            var leads = Array.ConvertAll(scores, role => role[index] == role.Max());
            Console.WriteLine($"heroes: {hero!.InitRank,5}{string.Concat(own.Zip(leads, (score, isBest) => $"{(isBest ? "*" : "") + $"{score:0%}",8}"))}"
                + $"{own.Average(),8:0%}  {hero.Name}");
            if (leads.Count(isBest => isBest) > Roles.Length / 2 || own.Average() > MostOnAverage) faults.Add(hero.Name + " is too good");
            if (own.Max() < LeastAtBest) faults.Add(hero.Name + " is good at nothing");
        }
        if (faults.Count > 0) throw new InvalidOperationException(string.Join("; ", faults));
    }

    private static Fighter[] Raiders(int level, int rank) => Array.ConvertAll(Band, name => new Fighter(name, level, rank));

    private static double[] Relative(double[] scores) => Array.ConvertAll(scores, score => score / scores.Order().ElementAt(scores.Length / 2));

    /// <summary>What he deals while nobody can fall.</summary>
    private static double Damage(GameHost game, Fighter hero, Fighter[] foes, int seed, int seconds)
    {
        var fight = new StagedFight(game, [hero], foes, seed: seed);
        Play(game, fight, [.. fight.Heroes, .. fight.Enemies], seconds);
        return GameManager.ins.gameModeBase.DamageStatis!.MineTotalDamage;
    }

    /// <summary>Seconds that he stands alone against enemies who never fall.</summary>
    private static double Endurance(GameHost game, Fighter hero, int seed)
    {
        var fight = new StagedFight(game, [hero], Raiders(60, rank: 3), seed: seed);
        return Play(game, fight, [.. fight.Enemies], LongestFight);
    }

    /// <summary>What two companions get done beside him in a long, losing fight: he heals, shields or spurs them, or holds the enemies off.</summary>
    private static double Escort(GameHost game, Fighter hero, int seed)
    {
        var fight = new StagedFight(game, [new("云归鹤", Level, Rank), new("程羽", Level, Rank), hero], Raiders(40, rank: 1), seed: seed);
        var own = fight.Heroes[^1].characterState.heroInfo;
        Play(game, fight, [.. fight.Enemies], LongestFight);
        return GameManager.ins.gameModeBase.DamageStatis!.MineDamages.Where(record => record.Hero != own).Sum(record => record.Damage);
    }

    private static float Play(GameHost game, StagedFight fight, CharacterCom[] undying, int longest)
    {
        float seconds = 0;
        for (; seconds < longest && fight.Ends.Count == 0 && Hero.CurrentAliveLeader is not null; seconds += Frame)
        {
            foreach (var fighter in undying.Where(fighter => fighter.Exists())) fighter.characterHealth.SetHPSafe(fighter.characterHealth.HPMax);
            game.Step(Frame);
        }
        return seconds;
    }
}
