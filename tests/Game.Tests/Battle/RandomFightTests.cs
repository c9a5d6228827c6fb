namespace Tests.Battle;

using Xunit.Abstractions;

/// <summary>
/// Teams drawn by chance fight in one mode after another, all in one session. <c>FIGHTS=1000</c> plays more of them;
/// <c>FIGHT_SEED=417 FIGHTS=1</c> plays one again.
/// </summary>
[Collection("client")]
public class RandomFightTests(ITestOutputHelper output)
{
    [Fact]
    public void Every_fight_ends_once_and_all_its_numbers_are_numbers()
    {
        using var game = RandomFight.Begin();
        var outcomes = Enumerable.Range(Chance.Setting("FIGHT_SEED", 1), Chance.Setting("FIGHTS", 50)).Select(seed => Play(game, seed)).ToList();
        foreach (var (kind, count) in outcomes.CountBy(outcome => $"{outcome.Mode} {outcome.End}").OrderBy(pair => pair.Key))
            output.WriteLine($"{kind}: {count}");
    }

    /// <summary>Nothing of one fight, no buff and no pooled object, may reach the next.</summary>
    [Fact]
    public void A_seed_gives_the_same_fight_whatever_was_fought_before()
    {
        using var game = RandomFight.Begin();
        int[] seeds = [.. Enumerable.Range(Chance.Setting("FIGHT_SEED", 1), Chance.Setting("REPLAYS", 10))];
        var outcomes = seeds.ToDictionary(seed => seed, seed => Play(game, seed));
        Assert.All(seeds.Reverse(), seed => Assert.Equal(outcomes[seed], Play(game, seed)));
    }

    private static RandomFight.Outcome Play(GameHost game, int seed)
    {
        var fight = RandomFight.Draw(game, seed);
        try
        {
            return fight.PlayOut();
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"FIGHT_SEED={seed} ({fight.Mode}): {fault.Message}", fault);
        }
    }
}
