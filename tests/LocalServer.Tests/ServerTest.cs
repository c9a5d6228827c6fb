/*
 * Gives each test its own temporary folder, a clock that it moves by hand, and a server that
 * starts when first needed. Reading Server builds Options from the current TableFile and
 * Population, so these must be set before that, or be followed by Restart. Play then brings a
 * TestClient into the world, and OnServer reaches the same player from inside. State and clock
 * outlive a Restart, and Dispose removes the folder at the end.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;
using Microsoft.Data.Sqlite;

/// <summary>A folder, a clock and the shipped tables; the server can be stopped and started over them.</summary>
public abstract class ServerTest : IDisposable
{
    protected const int Gem = 102, Potion = 30401;

    /// <summary>
    /// Five steps up from the output folder, as in bin/configuration/framework below the test
    /// project. Another depth of output would miss the resources.
    /// </summary>
    internal static readonly string Resources = Path.GetFullPath("../../../../../build/content/Resources", AppContext.BaseDirectory);
    /// <summary>
    /// Must stand below Resources, as static fields are set in the order of the text. The file is
    /// taken whole, so a line break at its end would be part of the password.
    /// </summary>
    internal static readonly string Password = File.ReadAllText(Path.Combine(Resources, "SQLitePassword.txt"));

    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    /// <summary>
    /// Written by the server while a test may be reading, so it is touched only under its own lock.
    /// </summary>
    private readonly List<string> log = [];
    private Server? server;

    protected ServerTest() => Directory.CreateDirectory(Patches);

    protected string Patches => Path.Combine(folder, "patches");
    protected string State => Path.Combine(folder, "state");
    protected string TableFile { get; private set; } = Path.Combine(Resources, "GameData.bytes");
    protected Population Population { get; set; } = Population.None;
    protected TestClock Clock { get; } = new();
    /// <summary>
    /// Null means not started, or stopped by Restart; the next read starts one.
    /// </summary>
    protected Server Server => server ??= Server.Start(Options);

    protected string Log
    {
        get
        {
            lock (log)
                return string.Join('\n', log);
        }
    }

    /// <summary>For tests with a long form: the environment can give them more rounds or another seed.</summary>
    protected static int Setting(string name, int otherwise) => int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : otherwise;

    public void Dispose()
    {
        // The server goes first, since its files lie in the folder that is deleted next.
        server?.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Only stops the server. A TestClient keeps the server it was made with, so a new one is
    /// needed afterwards.
    /// </summary>
    protected void Restart()
    {
        server?.Dispose();
        server = null;
    }

    /// <summary>A player who has made his role.</summary>
    protected async Task<TestClient> Play(string name)
    {
        var client = await new TestClient(Server).Enter(name);
        // A name that already has a role skips this. The server's log is the message if it fails.
        // Snapshot stays as it was at login, without the new hero.
        if (client.Snapshot["Hero"] is null)
            Assert.True((await client.Ask("Hero.FirstUnlockHero", name)).Code() == 0, Log);
        return client;
    }

    /// <summary>A player who begins at a level, and has changed something of that.</summary>
    protected async Task<TestClient> Play(string name, int level, Action<JsonObject>? edit = null)
    {
        var client = new TestClient(Server);
        // Registering gives the UserId without entering the world, so Begin and then edit can
        // shape the player before Enter loads him. Enter finds the name taken and logs in, which
        // needs the same digest.
        await client.Account("register", name, TestClient.Digest(name));
        Server.Begin(TestClient.World, client.UserId, level);
        if (edit is not null) Server.Edit(TestClient.World, client.UserId, edit);
        return await client.Enter(name);
    }

    internal void OnServer(TestClient client, Action<LocalServer.Game.Player> act) => Server.Stage(TestClient.World, world => act(world.Enter(client.UserId)));

    /// <summary>
    /// Built anew at each read, so a restarted server gets the tables as they are by then.
    /// </summary>
    protected ServerOptions Options => new()
    {
        StateFolder = State,
        PatchFolder = Patches,
        TableFile = TableFile,
        TablePassword = Password,
        Clock = new WorldClock(Clock, Path.Combine(State, "clock")),
        Seed = 1,
        Population = Population,
        Catalogue = Probe.Catalogue,
        Log = Write,
        Error = line => Write("Error: " + line),
    };

    private void Write(string line)
    {
        lock (log)
            log.Add(line);
    }

    /// <summary>Changes the tables, for servers that start afterwards.</summary>
    protected void ChangeTables(string sql)
    {
        // The shipped file stays as it is. A second call copies the first copy, so changes add up.
        var copy = Path.Combine(folder, Path.GetRandomFileName());
        File.Copy(TableFile, copy);
        TableFile = copy;
        Execute(copy, sql, Password);
    }

    protected static void Execute(string database, string sql, string password = "")
    {
        SQLitePCL.Batteries_V2.Init();
        // Without pooling the file is closed on disposal, free for the server to open and for
        // Dispose to delete.
        using var db = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = database, Password = password, Pooling = false }.ToString());
        db.Open();
        using var command = db.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>Round numbers in place of those that are tuned, and nothing in the bag. For servers that start afterwards.</summary>
    protected void UsePlainTables() => ChangeTables($$"""
        DELETE FROM StartItem;
        UPDATE Player SET Exp = 50 * Level * (Level + 1), Reward1_ID = {{Gem}}, Reward1_Amount = 5 + Level, Reward2_ID = NULL, Reward3_ID = NULL;
        UPDATE VIP SET MaxAdventureValue = 2;
        UPDATE Campaign SET GoldPerMinute = 10, PlayerExpPerMinute = 1, FirstGold = 500,
            DropItems = '[{"ID":{{Potion}},"Probability":100,"Min":2,"Max":2}]' WHERE ID = 1001;
        UPDATE IAP SET BuyLimit = 1, ExAmount = 0 WHERE ID = 1;
        UPDATE Misc SET Value = '1' WHERE Key = 'AdventureValue.FightBossCost';
        """);
}

/// <summary>
/// Time stands still until Pass is called, so ends and intervals can be compared to the second.
/// Timers and timestamps of TimeProvider are not overridden and run on real time.
/// </summary>
public sealed class TestClock : TimeProvider
{
    private DateTimeOffset now = new(2025, 3, 10, 4, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;

    public void Pass(TimeSpan time) => now += time;
}

/// <summary>
/// Reads an answer by its layout: the code comes first, 0 for success, and then the list of values.
/// A refusal has its text second in that list, or third in the answer itself.
/// </summary>
internal static class Results
{
    public static int Code(this JsonArray result) => (int)result[0]!;

    /// <summary>The text of a refusal, none for success.</summary>
    public static string? Refusal(this JsonArray result) => result.Code() == 0 ? null : (string?)(result[1] is JsonArray error ? error[1] : result[2]);

    /// <summary>A value of a successful answer.</summary>
    public static JsonNode Value(this JsonArray result, int index)
    {
        // Shows the whole answer on a refusal, where reading on would end in an unclear cast or
        // index error.
        Assert.True(result.Code() == 0, result.ToJsonString());
        return result[1]![index]!;
    }
}
