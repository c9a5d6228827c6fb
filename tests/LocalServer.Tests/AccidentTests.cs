/*
 * Spoils the files or the clock of a server and checks what it says and keeps. Restart leaves the
 * server stopped until Server is next read, and the tests do their damage in that gap; a start
 * that fails therefore throws where Server is read. Files with a player's progress must keep their
 * bytes, while a signing key is replaced. The clock tests move the machine's time in Clock and
 * compare it with the world's time, which WorldClock works out with the help of a file.
 */
namespace Tests;

using LocalServer;
using LocalServer.Game;

/// <summary>What happens to a player's machine: files that are damaged or can't be written, and a clock that goes wrong.</summary>
public sealed class AccidentTests : ServerTest
{
    private string PathOf(string file) => Path.Combine(State, file);

    /// <summary>
    /// The names go through the theory as its data and appear in the test results; the test looks
    /// up the action by its name. The last case leaves a sound database whose table has another
    /// name, so it can be opened but not used.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> damages = new()
    {
        ["empty"] = file => File.WriteAllBytes(file, []),
        ["half"] = file => Damage(file),
        ["its first page lost"] = file => Wipe(file, place: 0),
        ["its second page lost"] = file => Wipe(file, place: 4096),
        ["of an earlier format"] = file => Execute(file, "ALTER TABLE records RENAME TO players"),
    };

    public static TheoryData<string> Damages => [.. damages.Keys];

    [Theory]
    [MemberData(nameof(Damages))]
    public async Task Damaged_accounts_are_told_and_left_as_they_are(string damage)
    {
        (await Play("player")).Dispose();
        Restart();
        var file = PathOf("accounts.db");
        damages[damage](file);
        // Read after the damage and before the start, to prove that the failed start neither mends
        // nor replaces the file.
        var left = File.ReadAllBytes(file);
        Assert.Contains("存档已损坏，无法读取：\n" + file, Assert.Throws<StateFault>(() => Server).Message);
        Assert.Equal(left, File.ReadAllBytes(file));
    }

    [Fact]
    public async Task A_file_that_was_taken_away_begins_anew_whatever_is_left_beside_it()
    {
        (await Play("player")).Dispose();
        // A program that is killed leaves its log, or a file that it had just begun.
        var (file, log) = (PathOf("accounts.db"), File.ReadAllBytes(PathOf("accounts.db-wal")));
        // The log was read above while the server still ran, because SQLite can remove it when a
        // database is closed in order.
        Restart();
        File.Delete(file);
        File.WriteAllBytes(file + "-wal", log);
        File.WriteAllText(file + ".new", "half");
        using TestClient client = new(Server);
        // The old account must be unknown: a log without its database may not bring its records
        // into the new one.
        Assert.NotEqual(0, (int)(await client.Account("login", "player", TestClient.Digest("player")))["code"]!);
        // The log is moved aside with its bytes unchanged, not deleted.
        Assert.Equal(log, File.ReadAllBytes(file + "-wal.damaged-1"));
    }

    [Theory]
    [InlineData("world-4.db", "存档已损坏")]
    [InlineData("tables", "游戏文件已损坏")]
    public async Task A_damaged_world_or_table_is_told_to_whoever_enters(string name, string told)
    {
        (await Play("player")).Dispose();
        Restart();
        ChangeTables("SELECT 1");
        var file = name == "tables" ? TableFile : PathOf(name);
        var left = Damage(file);
        using TestClient client = new(Server);
        await client.Account("login", "player", TestClient.Digest("player"));
        // The list of servers doesn't need what can't be read.
        Assert.Equal(0, (int)(await client.Post("Gate", ("userID", client.UserId), ("token", client.Token)))["code"]!);
        await client.Connect();
        // The fault shows only here, when the player enters the world. The answer has to name the
        // damaged file, so that he can find it.
        var answer = (await client.Ask("System.Login", TestClient.World, client.UserId, client.Token, 100, "test", 1)).Refusal();
        Assert.StartsWith(told, answer);
        Assert.Contains(file, answer);
        Assert.Equal(left, File.ReadAllBytes(file));
    }

    [Fact]
    public async Task A_damaged_signing_key_is_made_anew()
    {
        var key = Server.PublicKey;
        Restart();
        File.WriteAllText(PathOf("signing.key"), "");
        (await Play("player")).Dispose();
        var next = Server.PublicKey;
        // The second restart shows that the new key was stored; one made at each start would
        // differ here.
        Restart();
        Assert.NotEqual(key, next);
        Assert.Equal(next, Server.PublicKey);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_not_taken_for_one_in_use()
    {
        // The running server holds its folder, so a second start there is told of another window.
        // The next case must get a different message: its path is that of a file, where no folder
        // can be.
        _ = Server;
        Assert.Contains("另一个窗口", Assert.Throws<StateFault>(() => Server.Start(Options)).Message);
        var file = Path.GetTempFileName();
        Assert.Contains($"无法在这个文件夹中保存游戏：\n{file}", Assert.Throws<StateFault>(() => Server.Start(Options with { StateFolder = file })).Message);
        File.Delete(file);
    }

    /// <summary>
    /// Another system's time zone, either way; an empty battery, until the machine has asked for the time; a month that somebody tried out; a wrong year.
    /// </summary>
    [Theory]
    [InlineData(0.3, 1)]
    [InlineData(-0.3, 1)]
    [InlineData(-20_000, 1)]
    [InlineData(30, 31)]
    [InlineData(4000, 1)]
    public async Task A_clock_that_was_wrong_for_a_while_pays_no_time_twice_and_holds_nothing_up(double days, int daysPaid)
    {
        (await Play("player", level: 20)).Dispose();
        // One visit: the time passes while the server is stopped, then the player comes and his
        // experience is read. CountToday is called once a visit, so it shows whether the world is
        // still on the same day: one more if it is, 1 on a new day.
        async Task<(long Exp, int Uses)> Visit(double daysLater)
        {
            Restart();
            Clock.Pass(TimeSpan.FromDays(daysLater));
            using var client = await Play("player");
            (long, int) seen = default;
            OnServer(client, me => seen = (me.Exp, me.CountToday("Goods", limit: 100)));
            return seen;
        }
        var first = await Visit(0);
        var wrong = await Visit(days);
        // Setting the clock right pays nothing and begins no new day.
        Assert.Equal((wrong.Exp, wrong.Uses + 1), await Visit(-days));
        var next = await Visit(1);
        long income = 0;
        using (var client = await Play("player"))
            OnServer(client, me => income = me.IdleLevel!.Int("PlayerExpPerMinute"));
        // With 0.3 the wrong visit is paid 0.3 of a day and the next one only the rest, 1440
        // minutes together. With 30 the month was paid as it came, and the day after it makes 31.
        // With 4000 the leap is not believed, and one day is paid.
        Assert.Equal((first.Exp + daysPaid * 1440 * income, 1), next);
    }

    /// <summary>A visit a day: by how many days the machine's clock is wrong at each, and on which day the world is then.</summary>
    [Theory]
    [InlineData("right", new double[] { 0, 0, 0, 0 }, new double[] { 1, 2, 3, 4 })]
    [InlineData("another system believes the hour to be that of its zone", new double[] { 0, 0.3, 0, 0.3 }, new double[] { 1, 2.3, 3, 4.3 })]
    [InlineData("the same in the west", new double[] { 0, -0.3, 0, -0.3 }, new double[] { 1, 1.7, 3, 3.7 })]
    [InlineData("last year's number, for a while", new double[] { 0, -365, -365, 0 }, new double[] { 1, 1, 2, 4 })]
    [InlineData("next year's number, for a while", new double[] { 0, 365, 365, 0, 0, 365 }, new double[] { 1, 367, 368, 368, 369, 371 })]
    [InlineData("ten years ahead, for a while", new double[] { 0, 3650, 3650, 0 }, new double[] { 1, 1, 2, 4 })]
    [InlineData("an empty battery: always the same day at first", new double[] { 0, -9002, -9003, 0 }, new double[] { 1, 1, 1, 4 })]
    [InlineData("two years away", new double[] { 0, 730, 730 }, new double[] { 1, 732, 733 })]
    public void The_worlds_time_never_goes_back(string clock, double[] errors, double[] expected)
    {
        var (start, file) = (Clock.GetUtcNow(), PathOf("clock"));
        for (int visit = 0; visit < errors.Length; visit++)
        {
            // Sets the machine to a day per visit plus its error, whatever it showed before. In
            // the case of last year's number it shows day 2 - 365 at the second visit, and the
            // world stays on day 1. At the third it has gone on by one day, and so has the world,
            // to 2. At the last it is right, and the world is on day 4.
            Clock.Pass(start + TimeSpan.FromDays(1 + visit + errors[visit]) - Clock.GetUtcNow());
            // A new WorldClock for each visit knows of earlier ones only through the file. The
            // name of the case is compared with itself just to appear in a failure, and rounding
            // to a thousandth of a day removes the errors of the division.
            Assert.Equal((clock, expected[visit]), (clock, Math.Round((new WorldClock(Clock, file).GetUtcNow() - start).TotalDays, 3)));
        }
    }

    [Fact]
    public void No_world_begins_before_there_was_the_game()
    {
        Clock.Pass(TimeSpan.FromDays(-9000));
        Assert.Contains("日期不对：2000-07", Assert.Throws<StateFault>(() => Server).Message);
        Clock.Pass(TimeSpan.FromDays(9000));
        // The failed start has left nothing behind that would hold the world in the wrong year.
        Assert.Equal(Clock.GetUtcNow(), Options.Clock.GetUtcNow());
        // A file that already holds such an early date must not hold the world back either.
        File.WriteAllText(Path.Combine(State, "clock"), """["1970-01-01T08:00:00+08:00","1970-01-01T08:00:00+08:00"]""");
        Assert.Equal(Clock.GetUtcNow(), Options.Clock.GetUtcNow());
        _ = Server;
    }

    [Fact]
    public void The_worlds_time_goes_on_while_the_machines_is_put_right()
    {
        var clock = new WorldClock(Clock, PathOf("clock"));
        var start = clock.GetUtcNow();
        // One clock object is asked throughout. The machine stands at 30, -28770, -28740, -28750
        // and 90 seconds. The world waits at each step back and goes on with each step forward,
        // but the last one, of 28840 seconds, only takes it from 60 to the 90 that have really
        // passed.
        foreach (var (passed, expected) in new[] { (30, 30), (-8 * 3600, 30), (30, 60), (-10, 60), (8 * 3600 + 40, 90) })
        {
            Clock.Pass(TimeSpan.FromSeconds(passed));
            Assert.Equal(expected, (clock.GetUtcNow() - start).TotalSeconds);
        }
    }

    private static void Wipe(string file, int place)
    {
        // OpenWrite doesn't shorten the file, so only these 4096 bytes become zero and the rest
        // stays.
        using var stream = File.OpenWrite(file);
        stream.Position = place;
        stream.Write(new byte[4096]);
    }

    /// <summary>Leaves the first half of a file.</summary>
    private static byte[] Damage(string file)
    {
        // The stream has to be closed before the file is read again. Callers compare the returned
        // bytes with the file later.
        using (var stream = File.OpenWrite(file))
            stream.SetLength(stream.Length / 2);
        return File.ReadAllBytes(file);
    }
}
