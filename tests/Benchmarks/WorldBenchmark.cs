namespace Benchmarks;

using Desktop;
using LocalServer;
using Tests;

/// <summary>What the residents cost: the first entry into a world, and a board against a plain request.</summary>
internal sealed class WorldBenchmark : IBenchmark
{
    private static readonly string Resources = Path.Combine(ShippedContent.Folder, "Resources");

    public static ServerOptions OptionsFor(string folder) => new()
    {
        StateFolder = folder,
        TableFile = Path.Combine(Resources, "GameData.bytes"),
        TablePassword = File.ReadAllText(Path.Combine(Resources, "SQLitePassword.txt")),
        Error = Console.Error.WriteLine,
    };

    public void Run()
    {
        // The first world pays for compiling what both use.
        Visit(Population.None, _ => { });
        var empty = Visit(Population.None, _ => { });
        double board = 0;
        var peopled = Visit(Population.Lively, client => board = Best(client, "Player.GetLeaderBoard") / Best(client, "System.TimeStamp"));
        var next = Visit(Population.Lively, _ => { });
        Console.WriteLine($"world: residents delay the first entry by {peopled - empty:0} ms (budget 500), in a later world by {next - empty:0} ms");
        Console.WriteLine($"world: a board of 100 costs {board:0.0} plain requests (budget 3)");
    }

    /// <summary>Enters a new world and returns how many milliseconds that took.</summary>
    private static double Visit(Population population, Action<TestClient> then)
    {
        var folder = Directory.CreateTempSubdirectory("world-");
        try
        {
            using var server = Server.Start(OptionsFor(folder.FullName) with { Population = population, StartLevel = 60 });
            using var client = new TestClient(server);
            var time = Measure.Time(() => client.Enter("player").Wait());
            then(client);
            return time;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>The quickest of many: waiting for a busy machine would make all requests look alike.</summary>
    private static double Best(TestClient client, string route) => Enumerable.Range(0, 3000).Min(_ => Measure.Time(() => client.Call(route).Wait()));
}
