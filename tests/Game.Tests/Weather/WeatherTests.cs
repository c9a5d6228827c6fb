namespace Tests.Weather;

using LocalServer;
using Tests.Month;
using Tests.RandomPlay;
using Xunit.Abstractions;

/// <summary>The month's player at level 60, on a bad wire, for one visit. WEATHER_VISITS=30 lets him play ten days, WEATHER_SEED otherwise.</summary>
[Collection("client")]
public class WeatherTests(ITestOutputHelper output)
{
    [Fact]
    public void A_fault_in_every_tenth_answer_loses_and_doubles_nothing()
    {
        var seed = Chance.Setting("WEATHER_SEED", 1);
        using var play = new Playthrough(seed, level: 60);
        var weather = play.Weather = new BadWeather(play.Game, seed);
        for (int left = Chance.Setting("WEATHER_VISITS", 1); left > 0; left -= Visit.Times.Length)
        {
            output.WriteLine(play.PlayDay(left));
            Assert.Empty(weather.LostOrDoubled);
        }
        var faults = Enum.GetValues<Fault>().ToDictionary(fault => fault, play.Game.Server.GameFaults.Count);
        output.WriteLine($"{weather.Routes} routes, {weather.Retries} times asked to try again, answers: {string.Join(' ', faults)}");
        Assert.DoesNotContain(0, faults.Values);
    }

    /// <summary>He reaches what the month's player never does: payments, chat, leading a guild. WEATHER_GAMES games of RANDOM_INPUTS inputs.</summary>
    [WhenAskedFact]
    public void Nor_does_it_under_senseless_input()
    {
        var tally = new Tally();
        List<string> failures = [];
        foreach (int seed in Enumerable.Range(Chance.Setting("WEATHER_SEED", 1), Chance.Setting("WEATHER_GAMES", 1)))
        {
            using var player = new RandomPlayer(seed, isTv: false, tally);
            if (Record.Exception(() => player.PlayInBadWeather(Chance.Setting("RANDOM_INPUTS", 300))) is { } failure)
                failures.Add($"WEATHER_SEED={seed}: {failure.Message}\n{player.Whereabouts}");
        }
        output.WriteLine(tally.ToString());
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    /// <summary>What a cut connection takes with it differs from run to run, so a seed doesn't always take the same way.</summary>
    private sealed class WhenAskedFactAttribute : FactAttribute
    {
        public WhenAskedFactAttribute() => Skip = Chance.Setting("WEATHER_GAMES", 0) > 0 ? null : "WEATHER_GAMES asks for it.";
    }
}
