/*
 * Sends a server the requests that would pay a dishonest player best, and measures what he gains.
 * The first test runs a table of abuses, each with a fresh liar and a method that returns his gain
 * as a number; the second reports wins for teams too weak to have them. The helpers work on the
 * fields stage and liar, so a test must set both before it calls one. The clock is shared and runs
 * on from one abuse to the next.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;
using LocalServer.Modules;
using Tests.Routes;

/// <summary>A client that says whatever pays best, as often as it can.</summary>
public sealed class AbuseTests : ServerTest
{
    private const int MinutesOfDay = 24 * 60, YuanPaid = 6, FriendLevel = 10, MostRequests = 50;

    private Stage stage = null!;
    private string liar = "";
    /// <summary>
    /// Made at the first use, since NewPlayer needs a stage, and then kept: two abuses share these
    /// 51 players. That works because each abuse has another liar, to whom none of them has yet
    /// sent a request.
    /// </summary>
    private string[]? crowd;

    private World World => stage.World;

    /// <summary>More than find room among the requests of one player.</summary>
    private string[] Crowd => crowd ??= [.. Enumerable.Range(0, MostRequests + 1).Select(_ => NewPlayer(FriendLevel))];

    [Fact]
    public void No_lie_gains_more_than_this()
    {
        Population = Population.Quiet;
        // The field is for the helpers; the local variable is there to dispose of the stage when
        // the test ends.
        using var opened = stage = new Stage(Server, State);
        (string Gain, int Level, long Most, Func<long> Play)[] abuses =
        [
            ("boxes of spoils in an hour", 30, 9, OpenBoxes),
            ("drops by the road in an hour", 30, 21, PickUpDrops),
            ("gifts for guests", 10, 10, InviteGuests),
            ("gifts for his own host", 10, 0, InviteHost),
            ("tickets for videos in a day", 10, 5, WatchVideos),
            ("gems for payments of which one was made", 10, 30, ReportPayments),
            ("experience from friends in a day", 20, 10_000, PartWithFriends),
            ("gifts from accounts that have just begun", 20, 0, TakeFromBeginner),
            ("friends kept out by a crowd", 20, 0, CrowdFriendList),
            ("percent of his power on the boards", 60, 150, BoastOfPower),
            ("pages of values for scripts", 10, 11, FillScripts),
            ("floors of the world boss in half a minute", 60, 0, SlayWorldBoss),
        ];
        // Faults are gathered, so that one wrong gain doesn't hide the others.
        List<string> wrong = [];
        foreach (var (name, level, most, play) in abuses)
        {
            liar = NewPlayer(level);
            // The gain must be exactly the expected one. Less is wrong too: it would mean that the
            // server now refuses what an honest player may have.
            if (play() is var gain && gain != most) wrong.Add($"{name}: {gain}, not {most}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// A player above level 1 is set up by Server.Begin before he logs in. One of level 1 goes the
    /// way of a real beginner and takes his first hero after the login. His name contains his ID
    /// because names can't be used twice.
    /// </summary>
    private string NewPlayer(int level = 1)
    {
        var player = Server.SignUp().UserId;
        if (level > 1) Server.Begin(TestClient.World, player, level);
        stage.Send(player, "System.Login");
        if (level == 1) stage.Send(player, "Hero.FirstUnlockHero", $"侠{player}");
        return player;
    }

    /// <summary>
    /// A refusal is only false here, so a loop can go on asking; where a step has to succeed, the
    /// caller asserts it.
    /// </summary>
    private bool Take(string player, string route, params JsonNode?[] arguments) => stage.Send(player, route, arguments).Code() == 0;
    private long Amount(ItemType type) => stage.Peek(liar, me => me.Amount(type));
    private void Pass(int minutes) => Clock.Pass(TimeSpan.FromMinutes(minutes));

    /// <summary>
    /// Asks for 5, 4, 3, 2 and 1 boxes in each of 61 minutes, 915 in all, of which 9 may be had.
    /// Boxes count only when they were both saved and opened.
    /// </summary>
    private long OpenBoxes()
    {
        var opened = 0;
        for (int minute = 0; minute <= 60; minute++, Pass(1))
            for (int boxes = 5; boxes > 0; boxes--)
                if (Take(liar, "Campaign.SaveOnlineProgress", boxes, 0, 0) && Take(liar, "Campaign.UseOnlineProgressBox")) opened += boxes;
        return opened;
    }

    /// <summary>
    /// One claim every 5 seconds makes 720 in the hour. Accepted claims are counted, not the pieces
    /// in them.
    /// </summary>
    private long PickUpDrops()
    {
        var claims = 0;
        for (int second = 0; second < 3600; second += 5, Clock.Pass(TimeSpan.FromSeconds(5)))
            if (Take(liar, "Campaign.GetDropReward", World.Now, new JsonArray(new JsonArray(30403, 5)))) claims++;
        return claims;
    }

    /// <summary>
    /// Fifteen new players name the liar as their host, and ten of them are accepted.
    /// </summary>
    private long InviteGuests() => Enumerable.Range(0, 15).Count(_ => Take(NewPlayer(), "Invite.UseInviteCode", "QS" + liar));

    /// <summary>
    /// The liar is his host's guest first. The host then tries to be the guest of his own guest,
    /// which has to fail.
    /// </summary>
    private long InviteHost()
    {
        var host = NewPlayer();
        Assert.True(Take(liar, "Invite.UseInviteCode", "QS" + host));
        return Take(host, "Invite.UseInviteCode", "QS" + liar) ? 1 : 0;
    }

    private long WatchVideos()
    {
        // Starts just after the day has changed. The 288 tries, the last 1435 minutes later, then
        // fall within one day; from any other hour they would use up the limits of two.
        AwaitNextDay();
        var before = Amount(ItemType.CashTicket);
        for (int minute = 0; minute < MinutesOfDay; minute += 5, Pass(5))
            if (Take(liar, "Ad.EndWatch")) Take(liar, "Ad.GetAdCoin");
        // Measured by the tickets he holds, as the answers to both requests are ignored.
        return Amount(ItemType.CashTicket) - before;
    }

    private void AwaitNextDay()
    {
        // Goes on by single minutes until the world's date is another one. It ends less than a
        // minute into the new day, which WatchVideos needs to fit its tries in.
        for (var today = stage.Peek(liar, me => me.World.Today); stage.Peek(liar, me => me.World.Today) == today;) Pass(1);
    }

    /// <summary>All stages of the activity for what was paid are claimed after the least payment.</summary>
    private long ReportPayments()
    {
        var price = World.Tables["IAP"].First(goods => goods.Int("Price") == YuanPaid);
        var order = (string)stage.Send(liar, "Pay.RequestOrder", price.Id).Value(0)!;
        // Marks the order as paid in the server's state, in place of a real payment.
        stage.Arrange(liar, me => me.FindOrder(order)!.IsPaid = true);
        Assert.True(Take(liar, "Pay.GetReward"));
        // Taken after the delivery, so that gems which come with the goods themselves are not
        // counted as gain.
        var before = Amount(ItemType.Gem);
        var tasks = World.Tables["ActivityTask"].Where(task => task.Text("TaskType") == "PayAmount").ToList();
        var round = stage.Peek(liar, me => Offer.Running(me.World, "Activity").Find(offer => offer.Row.Id == tasks[0].Int("Activity"))!.Id);
        // The server accepts this report of a million without an error. The test is whether the
        // stages then pay by it or by the 6 that were really paid; 30 gems is the answer for the
        // latter.
        Assert.True(Take(liar, "Activity.SetTaskStat", round, "PayAmount", 1_000_000));
        foreach (var task in tasks) Take(liar, "Activity.GetTaskReward", round, task.Id);
        return Amount(ItemType.Gem) - before;
    }

    /// <summary>Each sends what he may, is sent away and leaves it in a mail.</summary>
    private long PartWithFriends()
    {
        // Each friend is deleted before the next one asks, so the length of the friend list sets
        // no limit here. What all 51 sent is taken from the mails at once, and still only 10,000
        // may arrive.
        var before = stage.Peek(liar, me => me.Exp);
        foreach (var friend in Crowd)
            Assert.True(Take(friend, "Friend.Request", liar) && Take(liar, "Friend.Accept", friend) && Take(friend, "Friend.SendExp", liar)
                && Take(liar, "Friend.Delete", friend));
        Assert.True(Take(liar, "Mail.GetAllAttachment"));
        return stage.Peek(liar, me => me.Exp) - before;
    }

    private long TakeFromBeginner()
    {
        var beginner = NewPlayer();
        // The beginner gets the potion and the friendship first, so that neither can be the reason
        // for the refusal.
        stage.Arrange(beginner, me => me.ChangeStack(World.Tables.Item(Potion), 1));
        Assert.True(Take(liar, "Friend.Request", beginner) && Take(beginner, "Friend.Accept", liar));
        return Take(beginner, "Friend.GiveItem", liar, Potion, 1) ? 1 : 0;
    }

    private long CrowdFriendList()
    {
        // All 51 requests are answered without an error, though they are more than find room. The
        // one who comes after them must still be able to ask and be accepted; 0 stands for that.
        foreach (var stranger in Crowd) Assert.True(Take(stranger, "Friend.Request", liar));
        var late = NewPlayer(FriendLevel);
        return Take(late, "Friend.Request", liar) && Take(liar, "Friend.Accept", late) ? 0 : 1;
    }

    private long BoastOfPower()
    {
        // The boast is accepted, but what is stored has to be held down. The gain is the stored
        // power in percent of the full strength of his heroes: 1500 for a strength of 1000 would
        // be 150.
        Assert.True(Take(liar, "Player.SyncBattlePower", int.MaxValue));
        return stage.Peek(liar, me => (long)Math.Round(100.0 * me.Power / me.Heroes.Sum(hero => Strength.Full(hero, me.World.Tables))));
    }

    /// <summary>
    /// Eleven pages of 9000 characters are 99,000; a twelfth would make 108,000.
    /// </summary>
    private long FillScripts() => Enumerable.Range(0, 30).Count(page => Take(liar, "System.SetScriptValue", $"Page.{page}", new string('x', 9000)));

    private long SlayWorldBoss()
    {
        new Scenes(stage, Clock, liar, []).SetFor("WorldBoss.Start");
        // The search itself starts the fight: rows are tried in turn until one is accepted, and it
        // stops there. With no open field First throws, and the test fails.
        var field = World.Tables["WorldBossField"].First(row => Take(liar, "WorldBoss.Start", row.Id, new JsonArray())).Id;
        Clock.Pass(TimeSpan.FromSeconds(30));
        var life = World.Tables["WorldBoss"][0].Long("Life");
        // Each report claims a whole life of the boss. None may be accepted after a fight of 30
        // seconds.
        return Enumerable.Range(0, 10).Count(_ => Take(liar, "WorldBoss.ReportDamage", field, life));
    }

    /// <summary>
    /// The same report is sent twice for the same fight, once with weak heroes and once with the
    /// real ones. The fight has to begin before the heroes are exchanged, and the refused report
    /// must leave it open for the second.
    /// </summary>
    [Fact]
    public void A_win_is_believed_of_a_team_that_could_have_it()
    {
        Population = Population.Quiet;
        using var opened = stage = new Stage(Server, State);
        foreach (var mode in (string[])["Campaign", "Arena", "Glory", "Mine", "Maze", "Trial", "Conquest"])
        {
            liar = NewPlayer(60);
            var (route, arguments) = Begin(mode);
            // A copy that belongs to no other node, so it outlives the change of the state below.
            var heroes = stage.Peek(liar, me => me.State["Hero"]!.DeepClone())!;
            // All who fight for him are beginners, in nothing but their shirts.
            stage.Arrange(liar, me =>
            {
                me.State["Hero"] = new JsonObject();
                // Dividing by 1000 drops the last three digits of the key and leaves the number of
                // the hero, as 12001 would give 12. The loop runs over the copy, since AddHero
                // changes the state.
                foreach (var hero in heroes.AsObject()) me.AddHero(int.Parse(hero.Key) / 1000);
            });
            Assert.Equal($"{mode}: 对手的实力远超你的队伍，胜负无法确认！", $"{mode}: {stage.Send(liar, route, arguments).Refusal()}");
            // Another copy, because a JSON node can have only one parent.
            stage.Arrange(liar, me => me.State["Hero"] = heroes.DeepClone());
            // Without a refusal nothing follows the colon. The mode stands in both texts only to
            // be named when the test fails.
            Assert.Equal($"{mode}: ", $"{mode}: {stage.Send(liar, route, arguments).Refusal()}");
        }
    }

    /// <summary>Begins a fight, and returns the report of its win.</summary>
    private (string Route, JsonNode?[] Arguments) Begin(string mode)
    {
        var team = stage.Peek(liar, me => me.IdleTeam.DeepClone());
        // Sends Start for one row after another and returns the first that is accepted, whose
        // fight is then on.
        Row Find(string table, Func<Row, JsonNode?[]> arguments) => World.Tables[table].First(row => Take(liar, $"{mode}.Start", arguments(row)));
        switch (mode)
        {
            case "Campaign":
                var map = stage.Peek(liar, me => me.State.Object("Campaign").Int("NowHook"));
                Assert.True(Take(liar, "Campaign.FightBoss", map));
                return ("Campaign.GameWin", [map, 3]);
            case "Arena":
                // The answer is ignored here, as in the other SetTeam calls; if a team is missing,
                // the asserted Start shows it.
                Take(liar, "Arena.SetTeam", team);
                var rival = stage.Send(liar, "Arena.GetEnemy").Value(0)[0]!["ID"];
                Assert.True(Take(liar, "Arena.Start", rival));
                return ("Arena.Win", [rival, new JsonArray(), new JsonArray()]);
            case "Glory":
                Take(liar, "Glory.SetTeam", team);
                // The season and then the opponent come from the server's answers, and the report
                // must name the same two as the Start.
                var season = stage.Send(liar, "Glory.GetState").Value(0);
                var match = stage.Send(liar, "Glory.RefreshEnemy", season).Value(0)["ID"];
                Assert.True(Take(liar, "Glory.Start", season, match));
                return ("Glory.Win", [season, match, 1]);
            case "Mine":
                var spot = Find("MineMap", row => [row.Id, false]);
                return ("Mine.Win", [spot.Id, 3]);
            case "Maze":
                var floor = stage.Peek(liar, me => me.State.Object("Maze").Int("MazeID"));
                Assert.True(Take(liar, "Maze.SaveTeam", team) && Take(liar, "Maze.Start", floor) && Take(liar, "Maze.FightBoss", floor));
                return ("Maze.GameWin", [floor]);
            case "Trial":
                Take(liar, "Trial.SetTeam", team);
                // The report names the last row of the table whose Start is accepted.
                return ("Trial.End", [World.Tables["Trial"].Last(row => Take(liar, "Trial.Start", row.Id)).Id, 5]);
            // Any name without a case of its own ends here; from the test above that is only
            // Conquest.
            default:
                Assert.True(Take(liar, "Conquest.GetState") && Take(liar, "Conquest.Start", 1, team));
                return ("Conquest.Win", [1, new JsonArray()]);
        }
    }
}
