namespace Tests.Battle;

using Engine;
using Game;
using GameClient;

/// <summary>
/// Teams drawn by chance, one fight after another on the same pools. <c>FIGHTS=1000</c> plays more of them; <c>FIGHT_SEED=417 FIGHTS=1</c>
/// plays one again.
/// </summary>
[Collection("client")]
public class RandomFightTests
{
    private static readonly int[] Heroes = [.. Enumerable.Range(8001, 20)];
    private static readonly int[] Anybody = [.. Heroes, .. Enumerable.Range(9001, 15), .. Enumerable.Range(9019, 27)];

    [Fact]
    public void Every_fight_ends_once_and_all_its_numbers_are_numbers()
    {
        using var game = new GameHost();
        foreach (int seed in Enumerable.Range(Chance.Setting("FIGHT_SEED", 1), Chance.Setting("FIGHTS", 200)))
        {
            var fault = Record.Exception(() => Play(game, seed));
            Assert.True(fault is null, $"FIGHT_SEED={seed}: {fault}");
        }
    }

    private static void Play(GameHost game, int seed)
    {
        var dice = new Random(seed);
        Fighter Draw(int[] from, BossType boss) => new($"{from[dice.Next(from.Length)]}", Rank: dice.Next(1, 5), Boss: boss);
        Fighter[] heroes = [.. Enumerable.Range(0, dice.Next(1, 6)).Select(_ => Draw(Heroes, BossType.Normal)).DistinctBy(hero => hero.Who)];
        Fighter[] enemies = [.. Enumerable.Range(0, dice.Next(1, 9)).Select(i => Draw(Anybody, i == 0 ? (BossType)dice.Next(3) : BossType.Normal))];
        var fight = new StagedFight(game, heroes, enemies, level: dice.Next(1, 101), seed);
        List<CharacterCom> all = [.. fight.Heroes, .. fight.Enemies];

        game.Until(() => fight.Ends.Count > 0 || all.Exists(IsBroken), Client.Game.TimeLimit + 30);
        Assert.Empty(all.Where(IsBroken).Select(who => who.Host.Name));
        game.Play(3);
        Assert.Single(fight.Ends);
        Assert.Empty(game.Errors);
    }

    private static bool IsBroken(CharacterCom who) => who.Exists() && !float.IsFinite(
        who.characterHealth.HP + who.characterHealth.HPMax + who.characterHealth.Armor + who.characterAttack.Power + who.Position.LengthSquared());
}
