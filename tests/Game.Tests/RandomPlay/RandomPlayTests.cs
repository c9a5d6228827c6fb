namespace Tests.RandomPlay;

using Engine;
using Xunit.Abstractions;

/// <summary>
/// A child with the phone of a grown player: taps, drags and keys without sense. Nothing may break, and every screen can be left.
/// RANDOM_GAMES games of RANDOM_INPUTS inputs each are played, with the seeds from RANDOM_SEED on. A seed always takes the same way.
/// </summary>
[Collection("client")]
public sealed class RandomPlayTests(ITestOutputHelper output) : IDisposable
{
    public void Dispose() => Screen.SetSize(1080, 1920);

    [Fact]
    public void Senseless_input_breaks_nothing_upright() => Play(isTv: false);

    [Fact]
    public void Senseless_input_breaks_nothing_on_television() => Play(isTv: true);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Senseless_input_breaks_nothing_while_a_finger_leads(bool isTv) => Play(isTv, level: 6);

    private void Play(bool isTv, int level = 60)
    {
        var tally = new Tally();
        List<string> failures = [];
        foreach (int seed in Enumerable.Range(Chance.Setting("RANDOM_SEED", 1), Chance.Setting("RANDOM_GAMES", 1)))
        {
            using var player = new RandomPlayer(seed, isTv, tally, level);
            if (Record.Exception(() => player.Play(Chance.Setting("RANDOM_INPUTS", 1000))) is not { } failure) continue;
            failures.Add($"RANDOM_SEED={seed}: {(failure is Xunit.Sdk.XunitException ? failure.Message : failure)}\n{player.Whereabouts}");
        }
        output.WriteLine(tally.ToString());
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }
}
