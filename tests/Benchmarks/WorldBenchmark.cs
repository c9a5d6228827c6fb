namespace Benchmarks;

using LocalServer;

internal sealed class WorldBenchmark
{
    private static readonly string Resources = Path.GetFullPath("../../../../../build/content/Resources", AppContext.BaseDirectory);

    public static ServerOptions OptionsFor(string folder) => new()
    {
        StateFolder = folder,
        TableFile = Path.Combine(Resources, "GameData.bytes"),
        TablePassword = File.ReadAllText(Path.Combine(Resources, "SQLitePassword.txt")),
        Error = Console.Error.WriteLine,
    };
}
