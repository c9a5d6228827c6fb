/*
 * Drives a server through TestClient, mostly over routes under Probe, and checks the state that
 * Look reads, the pushes a client received and the log. Clock.Pass moves the time, Restart begins
 * another run over what was stored, and OnServer runs code on the player's object inside the
 * server. Population is set ahead of the first Play where a test chooses it.
 */
namespace Tests;

using LocalServer;
using LocalServer.Game;

/// <summary>What every module relies on: transactions, pushes, the agenda, residents and the store.</summary>
public sealed class WorldTests : ServerTest
{
    private const string Resident = "900010";

    private static async Task<(int Gems, int Gifts, string Lines)> Look(TestClient client)
    {
        var seen = await client.Call("Probe.Look");
        return ((int)seen.Value(0), (int)seen.Value(1), (string)seen.Value(2)!);
    }

    [Theory]
    [InlineData((int)Probe.Ending.Refused, """[2000,1,"No.","No.",["why"]]""", "")]
    [InlineData((int)Probe.Ending.Crashed, "[2001,", "Error: Probe.Give failed")]
    [InlineData((int)Probe.Ending.Misspelt, "[2001,", "The table Item has no Prize")]
    public async Task A_request_that_ends_badly_leaves_no_change_no_push_and_no_appointment(int ending, string answer, string logged)
    {
        using TestClient giver = await Play("giver", level: 10), taker = await Play("taker", level: 10);
        var before = (await Look(giver), await Look(taker));
        Assert.StartsWith(answer, (await giver.Ask("Probe.Give", taker.UserId, ending)).ToJsonString());
        // An appointment that outlived the failed request would get five minutes to fall due and
        // show in the second look.
        Clock.Pass(TimeSpan.FromMinutes(5));
        Assert.Equal(before, (await Look(giver), await Look(taker)));
        Assert.DoesNotContain(giver.TakePushes().Concat(taker.TakePushes()), push => push.StartsWith("Probe"));
        Assert.Contains(logged, Log);
    }

    [Fact]
    public async Task Pushes_go_before_or_after_the_answer_as_the_route_says()
    {
        using TestClient giver = await Play("giver", level: 10), taker = await Play("taker", level: 10);
        await giver.Ask("Probe.Give", taker.UserId);
        Assert.Equal(["Probe.Before"], giver.TakePushes());
        // One gem passing between equal players makes a gap of 2. These round trips also give the
        // push behind the answer time to arrive.
        Assert.Equal(2, (await Look(taker)).Gems - (await Look(giver)).Gems);
        // TakePushes hands over a push once: Probe.Before, taken above, is gone from this list.
        Assert.Equal(["Probe.After"], giver.TakePushes());
        Assert.Equal(["Probe.Before"], taker.TakePushes());
    }

    [Fact]
    public async Task Players_who_ask_at_once_are_served_one_after_the_other()
    {
        using TestClient one = await Play("one", level: 10), other = await Play("other", level: 10);
        // The loops give in opposite directions at the same time, 100 requests each. A change lost
        // between them would leave the count below 200.
        await Task.WhenAll(GiveOften(one, other), GiveOften(other, one));
        Assert.Equal((200, ""), ((await Look(one)).Gifts, Log));

        async Task GiveOften(TestClient giver, TestClient taker)
        {
            for (int i = 0; i < 100; i++)
            {
                await giver.Ask("Probe.Give", taker.UserId);
                OnServer(taker, _ => { });
            }
        }
    }

    [Fact]
    public async Task Appointments_are_kept_in_order_and_once_however_long_the_program_was_off()
    {
        using (var client = await Play("player"))
        {
            // Asked for first but due a day later, it comes fourth in the expected text. The two
            // due at 12:01 keep their order of asking.
            await client.Ask("Probe.Later", Calendar.Day, "last");
            await client.Ask("Probe.Later", 60, "refused", (int)Probe.Ending.Refused);
            await client.Ask("Probe.Later", 60, "crashed", (int)Probe.Ending.Crashed);
            await client.Ask("Probe.Later", 60, "first");
            await client.Ask("Probe.Later", 60, "second");
            Assert.Equal("", (await Look(client)).Lines);
        }
        Clock.Pass(TimeSpan.FromDays(2));
        // The second start expects the same text, so an appointment that ran again would show as a
        // repeated line.
        for (int start = 0; start < 2; start++)
        {
            Restart();
            using var again = await Play("player");
            Assert.Equal("10 12:01 first, 10 12:01 second, 10 21:00 evening, 11 12:00 last, 11 21:00 evening", (await Look(again)).Lines);
        }
        // Cutting off the piece before the first mark leaves one piece per error: the crash counts
        // once, the refusal not at all.
        Assert.Single(Log.Split("Error: ")[1..]);
    }

    [Theory]
    [InlineData(Population.Lively, 1)]
    [InlineData(Population.Quiet, 0)]
    public async Task A_resident_with_habits_calls_routes_like_anybody(Population population, int gifts)
    {
        Population = population;
        using var client = await Play("player", level: 10);
        await client.Ask("Probe.Beg", Resident);
        Clock.Pass(TimeSpan.FromSeconds(5));
        // No request causes this push.
        if (gifts > 0)
            while ((string?)(await client.NextPush())["A"] != "Before") { }
        Assert.Equal(gifts, (await Look(client)).Gifts);
        Assert.Equal("", Log);
    }

    [Fact]
    public async Task Habits_reach_a_room_in_which_nobody_stays_beyond_his_connection()
    {
        Population = Population.Lively;
        using var client = await Play("player");
        await client.Call("Probe.Enter");
        // Each round passes a minute on the clock and 100 ms of real time for the server's own
        // work, then makes a call so that earlier pushes have arrived. After 100 rounds the test
        // fails instead of hanging.
        for (int tries = 0; !client.TakePushes().Contains("Probe.Chatter"); tries++)
        {
            Assert.True(tries < 100, "Nobody chatters.");
            Clock.Pass(TimeSpan.FromMinutes(1));
            await Task.Delay(100);
            await client.Call("System.TimeStamp");
        }

        // The first client is still open here. Playing again with the same account is what ends
        // its stay in the room.
        using var again = await Play("player");
        OnServer(again, me => Assert.Empty(me.World.InRoom("Inn")));
    }

    [Fact]
    public async Task Residents_move_in_once_and_do_not_grow()
    {
        Population = Population.Quiet;
        using var first = await Play("player");
        async Task<string> Board(TestClient client)
        {
            // Each reading of the board first offers the resident a million experience, so equal
            // boards show that the second gift left no trace.
            OnServer(client, me => new Receipt(me.World.Find(Resident)!).Give(ItemType.PlayerExp, 1_000_000));
            var rows = (await client.Call("Player.GetLeaderBoard")).Value(1).AsArray().Take(20);
            return string.Join(' ', rows.Select(row => $"{row!["Nickname"]}:{row["Exp"]}:{row["BattlePower"]}"));
        }
        var board = await Board(first);
        Restart();
        Clock.Pass(TimeSpan.FromDays(30));
        using var again = await Play("player");
        Assert.Equal(board, await Board(again));
        Assert.Equal("", Log);
    }

    /// <summary>
    /// These are raw JSON argument lists. A trailing null passes, a third argument with content
    /// does not. 99999999999 exceeds the largest 32-bit integer, 2147483647, and a pair needs two
    /// numbers, the second above zero.
    /// </summary>
    [Theory]
    [InlineData("[1,2],[[3,4]]", true)]
    [InlineData("[],[],null", true)]
    [InlineData("[1]", false)]
    [InlineData("[null],[]", false)]
    [InlineData("[99999999999],[]", false)]
    [InlineData("[],[[3,0]]", false)]
    [InlineData("[],[[3,-1]]", false)]
    [InlineData("[],[[3]]", false)]
    [InlineData("[],[],{}", false)]
    public async Task Arguments_of_another_form_are_refused(string arguments, bool isTaken)
    {
        using var client = await Play("player");
        Assert.Equal(isTaken ? null : "请求参数错误！", (await client.Call("Probe.Take", arguments)).Refusal());
    }

    [Fact]
    public async Task A_route_that_nobody_serves_is_refused_and_reported()
    {
        using var client = await Play("player");
        Assert.NotNull((await client.Call("Probe.Nothing")).Refusal());
        Assert.Equal("Error: No route serves Probe.Nothing", Log);
    }

    [Fact]
    public async Task A_store_that_cannot_be_opened_is_named_and_left_alone()
    {
        (await Play("player")).Dispose();
        // The first visit creates the account and the store. Restarting before the overwriting
        // lets the damage meet a server that has yet to open the file.
        Restart();
        var file = Path.Combine(State, $"world-{TestClient.World}.db");
        var damaged = new string('?', 5000);
        File.WriteAllText(file, damaged);

        using var client = new TestClient(Server);
        // The login is taken step by step because its last step must fail: the gate still answers
        // with 0, and System.Login names the file.
        await client.Account("login", "player", TestClient.Digest("player"));
        Assert.Equal(0, (int)(await client.Post("Gate", ("userID", client.UserId), ("token", client.Token)))["code"]!);
        await client.Connect();
        Assert.Contains(file, (await client.Ask("System.Login", TestClient.World, client.UserId, client.Token)).Refusal());
        Restart();
        Assert.Equal(damaged, File.ReadAllText(file));
    }

    [Fact]
    public async Task What_finds_no_room_waits_in_a_mail_that_no_other_pushes_out()
    {
        const int more = 99 * 400;
        using var client = await Play("player");
        OnServer(client, me =>
        {
            new Receipt(me).Give(Potion, more);
            for (int i = 0; i < 120; i++)
                me.SendMail("News", "Nothing comes with it.");
        });
        await client.Call("Mail.GetAllAttachment");
        OnServer(client, me =>
        {
            // Of 1 + 120 mails 100 remain, so 21 went. The oldest stays because it still carries
            // its 39600 potions, and asking for attachments leaves it unread while there is no
            // room.
            Assert.Equal(100, me.Mails.Count);
            Assert.Equal(($"[[{Potion},{more}]]", false), (me.Mails[0]!["Attachment"]!.ToJsonString(), (bool)me.Mails[0]!["IsRead"]!));
        });
    }
}
