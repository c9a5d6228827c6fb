/*
 * Fights one staged battle on a road twice, first with the destructible things left standing and
 * then with them destroyed beforehand, and requires the same record from both. The local Fight
 * stages, steps and records; the theory only compares what it returns. Both fights of a case run
 * in the same GameHost.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;

/// <summary>What stands beside the roads.</summary>
[Collection("client")]
public sealed class RoadThingTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>Skills burst them in passing; for everybody else the fight is the same as on an empty road.</summary>
    [Theory]
    [InlineData("ridge")]
    [InlineData("ferry")]
    [InlineData("battlefield")]
    public void Things_burst_and_decide_nothing(string road)
    {
        var (told, burst) = Fight(clears: false);
        Assert.True(burst > 0, "Nothing was burst");
        Assert.Equal(Fight(clears: true).told, told);

        (string told, int burst) Fight(bool clears)
        {
            var fight = new StagedFight(game, [8001, 8002, 8003, 8005, 8006], [9005, 9001, 9002, 9003, 9004, 9001, 9002, 9006], road: road);
            var things = CharacterManager.allCharacters.Values.SelectMany(side => side).Where(one => one.IsDestructible).ToList();
            Assert.NotEmpty(things);
            // Puts the things on alternating sides, one unit further along each time: number 3
            // stands at (-2.5, 0, 3).
            foreach (var (i, thing) in things.Index()) thing.Host.Position = new Vector3(i % 2 == 0 ? 2.5f : -2.5f, 0, i);
            if (clears) things.ForEach(thing => thing.Host.DestroyNow());
            CharacterCom[] all = [.. fight.Heroes, .. fight.Enemies];
            var lives = new List<string>();
            // A fight with no ending after 3000 steps leaves Ends empty, so reading Ends[0] below
            // fails the test.
            for (int i = 0; fight.Ends.Count == 0 && i < 3000; i++)
            {
                game.Step();
                Assert.DoesNotContain(all, one => one.Exists() && one.characterAttack.attackTarget is { IsDestructible: true });
                // One line per step, with 0 for whoever is gone, so a difference in a single step
                // shows.
                lives.Add(string.Join(' ', all.Select(one => one.Exists() ? one.characterHealth.HP : 0)));
            }
            return (string.Join('\n', lives.Append(fight.Ends[0])), things.Count(thing => !thing.Exists()));
        }
    }
}
