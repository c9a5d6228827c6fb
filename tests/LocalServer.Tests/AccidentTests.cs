namespace Tests;

using LocalServer;
using LocalServer.Game;

/// <summary>What happens to a player's machine: files that are damaged or can't be written, and a clock that goes wrong.</summary>
public sealed class AccidentTests : ServerTest
{
    private string PathOf(string file) => Path.Combine(State, file);

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    public async Task Damaged_accounts_are_told_and_left_as_they_are(int place)
    {
        (await Play("player")).Dispose();
        Restart();
        using (var stream = File.OpenWrite(PathOf("accounts.db")))
        {
            stream.Position = place;
            stream.Write(new byte[4096]);
        }
        var left = File.ReadAllBytes(PathOf("accounts.db"));
        Assert.Contains("存档已损坏，无法读取：\n" + PathOf("accounts.db"), Assert.Throws<StateFault>(() => Server).Message);
        Assert.Equal(left, File.ReadAllBytes(PathOf("accounts.db")));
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
        var answer = (await client.Ask("System", "Login", TestClient.World, client.UserId, client.Token, 100, "test", 1)).Refusal();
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
        Restart();
        Assert.NotEqual(key, next);
        Assert.Equal(next, Server.PublicKey);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_not_taken_for_one_in_use()
    {
        _ = Server;
        Assert.Contains("另一个窗口", Assert.Throws<StateFault>(() => Server.Start(Options)).Message);
        var file = Path.GetTempFileName();
        Assert.Contains($"无法在这个文件夹中保存游戏：\n{file}", Assert.Throws<StateFault>(() => Server.Start(Options with { StateFolder = file })).Message);
        File.Delete(file);
    }

    [Fact]
    public async Task What_began_while_the_clock_was_ahead_goes_on_when_it_is_right_again()
    {
        const string Line = """{"Msg":"早"}""";
        Clock.Pass(TimeSpan.FromDays(1));
        using (var early = await Play("player", level: 60))
        {
            OnServer(early, me => me.Energy(-5));
            OnServer(early, me => me.SkillPoints(-5));
            Assert.Null((await early.Call("Altar.FreeCall", "2")).Refusal());
            Assert.Null((await early.Call("PublicChat.Send", Line)).Refusal());
        }
        Clock.Pass(TimeSpan.FromDays(-1));
        using var client = await Play("player");
        var now = Clock.GetUtcNow().ToUnixTimeSeconds();
        Assert.Equal(now, (long)(await client.Call("Altar.GetFreeState", "2")).Value(0));
        Assert.Null((await client.Call("PublicChat.Send", Line)).Refusal());
        (int Energy, int Points) Count()
        {
            var counts = (0, 0);
            OnServer(client, me => counts = (me.Energy().Value, me.SkillPoints().Value));
            return counts;
        }
        var before = Count();
        Clock.Pass(TimeSpan.FromHours(1));
        var after = Count();
        Assert.True(after.Energy > before.Energy && after.Points > before.Points, $"{before} to {after}");
    }

    [Fact]
    public async Task A_clock_that_is_set_back_and_forth_brings_no_days_goods_again()
    {
        using var client = await Play("player", level: 10);
        int Count()
        {
            var count = 0;
            OnServer(client, me => count = me.CountToday("Goods", limit: 100));
            return count;
        }
        Assert.Equal(1, Count());
        foreach (var (days, count) in new[] { (1, 1), (-1, 2), (1, 2), (2, 1), (-3, 3), (30, 1), (1, 1) })
        {
            Clock.Pass(TimeSpan.FromDays(days));
            Assert.Equal(count, Count());
        }
    }

    /// <summary>Leaves the first half of a file.</summary>
    private static byte[] Damage(string file)
    {
        using (var stream = File.OpenWrite(file))
            stream.SetLength(stream.Length / 2);
        return File.ReadAllBytes(file);
    }
}
