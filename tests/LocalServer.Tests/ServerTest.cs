namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;
using Microsoft.Data.Sqlite;

/// <summary>A folder, a clock and a small set of tables; the server can be stopped and started over them.</summary>
public abstract class ServerTest : IDisposable
{
    protected const int Gold = 1, Exp = 2, Gem = 3, Potion = 4;
    private const string Password = "test password";

    private readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly List<string> log = [];
    private Server? server;

    protected ServerTest()
    {
        Directory.CreateDirectory(Patches);
        WriteTables();
    }

    protected string Patches => Path.Combine(folder, "patches");
    protected string State => Path.Combine(folder, "state");
    protected TestClock Clock { get; } = new();
    protected Server Server => server ??= Start();
    protected string Log
    {
        get
        {
            lock (log)
                return string.Join('\n', log);
        }
    }

    public void Dispose()
    {
        server?.Dispose();
        Directory.Delete(folder, true);
        GC.SuppressFinalize(this);
    }

    protected void Restart()
    {
        server?.Dispose();
        server = null;
    }

    /// <summary>A player who has made his role.</summary>
    protected async Task<TestClient> Play(string name)
    {
        var client = await new TestClient(Server).Enter(name);
        if (client.Snapshot["Hero"] is null)
            Assert.True((await client.Ask("Hero", "FirstUnlockHero", name)).Code() == 0, Log);
        return client;
    }

    private Server Start() => Server.Start(new()
    {
        StateFolder = State,
        PatchFolder = Patches,
        TableFile = Path.Combine(folder, "tables.db"),
        TablePassword = Password,
        Clock = Clock,
        Seed = 1,
        Log = line =>
        {
            lock (log)
                log.Add(line);
        },
    });

    /// <summary>Changes the tables, for servers that start afterwards.</summary>
    protected void ChangeTables(string sql)
    {
        SQLitePCL.Batteries_V2.Init();
        using var db = new SqliteConnection($"Data Source={Path.Combine(folder, "tables.db")};Password={Password};Pooling=False");
        db.Open();
        using var command = db.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private void WriteTables() => ChangeTables($"""
            CREATE TABLE Item (ID int, Name text, ItemType int, ItemClass int, MaxAmount int, ItemParam text, TimeType int, Time int);
            INSERT INTO Item VALUES ({Gold}, '金币', 101, 1, 1, NULL, 0, 0), ({Exp}, '经验', 201, 1, 1, NULL, 0, 0),
                ({Gem}, '元宝', 102, 1, 1, NULL, 0, 0), ({Potion}, '丹药', 304, 2, 99, '10', 0, 0);
            CREATE TABLE Player (Level int, Exp int, MaxStamina int, Reward1_ID int, Reward1_Amount int);
            INSERT INTO Player VALUES (1, 100, 50, NULL, NULL), (2, 300, 50, {Gem}, 7), (3, 600, 50, {Gem}, 8);
            CREATE TABLE VIP (VipLevel int, PaidGem int, MaxStamina real, MaxAdventureValue real, AdvRestoreRate real);
            INSERT INTO VIP VALUES (0, 60, 1, 2, 1), (1, 500, 1, 2, 1);
            CREATE TABLE Campaign (ID int, GoldPerMinute int, PlayerExpPerMinute int, StaminaPerMinute int, FirstGold int, FirstPlayerExp int, DropItems text);
            INSERT INTO Campaign VALUES (1001, 10, 1, 1, 500, 250, '[{"{"}"ID":{Potion},"Probability":100,"Min":2,"Max":2{"}"}]'),
                (1002, 20, 2, 1, 500, 10, ''), (1003, 30, 3, 1, 500, 10, '');
            CREATE TABLE IAP (ID int, Price int, Item int, Amount int, ExItem int, ExAmount int, BuyLimit int);
            INSERT INTO IAP VALUES (1, 6, {Gem}, 60, NULL, NULL, 1);
            CREATE TABLE Misc (Key text, Value text);
            INSERT INTO Misc VALUES ('Campaign.DefalutHookLevel', '1001'), ('Player.RenameGemCost', '20'), ('AdventureValue.FightBossCost', '1');
            """);
}

public sealed class TestClock : TimeProvider
{
    private DateTimeOffset now = new(2025, 3, 10, 4, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => now;

    public void Pass(TimeSpan time) => now += time;
}

internal static class Results
{
    public static int Code(this JsonArray result) => (int)result[0]!;

    /// <summary>A value of a successful answer.</summary>
    public static JsonNode Value(this JsonArray result, int index)
    {
        Assert.True(result.Code() == 0, result.ToJsonString());
        return result[1]![index]!;
    }
}
