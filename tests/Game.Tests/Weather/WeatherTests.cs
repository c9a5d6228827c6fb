namespace Tests.Weather;

using LocalServer;
using Tests.Month;
using Xunit.Abstractions;

/// <summary>The month's player at level 60, on a bad wire. WEATHER_DAYS=10 lets him play longer, WEATHER_SEED otherwise.</summary>
[Collection("client")]
public class WeatherTests(ITestOutputHelper output)
{
    [Fact]
    public void A_fault_in_every_tenth_answer_loses_and_doubles_nothing()
    {
        var seed = Chance.Setting("WEATHER_SEED", 1);
        using var play = new Playthrough(seed, level: 60);
        var weather = play.Weather = new BadWeather(play.Game, seed);
        for (var day = 0; day < Chance.Setting("WEATHER_DAYS", 1); day++)
        {
            output.WriteLine(play.PlayDay());
            Assert.Empty(weather.LostOrDoubled);
        }
        var faults = Enum.GetValues<Fault>().ToDictionary(fault => fault, play.Game.Server.GameFaults.Count);
        output.WriteLine($"{weather.Routes} routes, {weather.Retries} times asked to try again, answers: {string.Join(' ', faults)}");
        Assert.DoesNotContain(0, faults.Values);
    }
}
