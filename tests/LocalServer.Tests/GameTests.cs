/*
 * Plays whole requests through a TestClient and checks the answers, the amounts and what is left
 * after a restart. Play brings a player into the world, and Ask sends a request whose answer is
 * read by Code, Refusal or Value; OnServer reaches into the state without a request. Time passes
 * only as the tests move Clock, so the sums are exact. They rest on the plain tables, which the
 * constructor chooses before any test starts the server.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;

public sealed class GameTests : ServerTest
{
    public GameTests() => UsePlainTables();

    [Fact]
    public async Task A_request_is_carried_out_once_however_often_it_comes()
    {
        using var client = await Play("player");
        await client.Ask("Campaign.Start", 1001);
        // This ends the wait before a fight and lets 100 minutes of gold come in, at 10 a minute.
        // The total of 1000 + 500 below is this gold and the prize of the win.
        Clock.Pass(TimeSpan.FromMinutes(100));
        Assert.Equal(0, (await client.Ask("Campaign.FightBoss", 1001, false)).Code());
        Server.GameFaults.Next(Fault.Drop);
        // Every earlier request was waited for, so this number is also that of the answers so far.
        // Answered exceeds it once the new request has been carried out, though its answer is
        // dropped on the way.
        long before = Server.Received;
        await client.Send("""{"id":77,"M":"Campaign","A":"GameWin","P":[1001,3,false]}""");
        Assert.True(SpinWait.SpinUntil(() => Server.Answered > before, TimeSpan.FromSeconds(20)));

        await client.Connect();
        Assert.Equal(0, (await client.Ask("System.ReConnect", 4, client.UserId, client.Token)).Code());
        // The same number 77 marks it as the request sent before. The server must give the answer
        // it has kept; carrying it out again would fail, because the fight is over.
        var answer = await client.AskAs(77, "Campaign.GameWin", 1001, 3, false);
        Assert.Equal(1000 + 500, (long)answer.Value(5));
        Assert.Equal(answer.ToJsonString(), (await client.AskAs(77, "Campaign.GameWin", 1001, 3, false)).ToJsonString());
        // A new request of the same kind is another matter: no fight is on.
        Assert.NotEqual(0, (await client.Ask("Campaign.GameWin", 1001, 3, false)).Code());
        // The first win alone brings its prize.
        await client.Ask("Campaign.FightBoss", 1001, false);
        // Still 1500 in total: no time has passed, and the second win adds no prize.
        Assert.Equal(1000 + 500, (long)(await client.Ask("Campaign.GameWin", 1001, 3, false)).Value(5));
    }

    [Fact]
    public async Task An_amount_that_is_pushed_with_an_answer_comes_again_with_it()
    {
        using var client = await Play("player", level: 60);
        var entry = 0;
        OnServer(client, me =>
        {
            // Finds a hero whom the player lacks and gives exactly the stones for one unlocking.
            // If the repeated request were carried out again, it could not be paid.
            var stranger = me.World.Tables["HeroField"].First(row => me.Amount(me.World.Tables.Get("HeroData", row.Id).Int("HeroIcon")) == 0);
            me.ChangeStack(me.World.Tables.Item(stranger.Int("SoulStoneID")), stranger.Int("SoulStoneCost"));
            entry = stranger.Id;
        });
        for (int times = 1; times <= 2; times++)
        {
            Assert.Null((await client.AskAs(77, "Hero.UnlockHero", entry)).Refusal());
            // The push has to come both times, since the client may have missed it along with the
            // first answer. There must be just one for each.
            Assert.Equal(["Item.ChangeAmount"], client.TakePushes());
        }
    }

    [Fact]
    public async Task The_state_survives_a_restart_and_grows_meanwhile()
    {
        using (var client = await Play("player"))
        {
            await client.Ask("Campaign.Start", 1001);
            await client.Ask("Task.SetTaskStat", "Kill", 5);
        }
        Restart();
        // The server is stopped during these three hours, so what they bring is worked out at the
        // next login.
        Clock.Pass(TimeSpan.FromHours(3));
        using var again = await Play("player");
        var snapshot = again.Snapshot;
        Assert.Equal("player", (string?)snapshot["Player"]!["Nickname"]);
        Assert.Equal(5, (int)snapshot["Task"]!["Stat"]!["Kill"]!);
        // 180 minutes at 10 gold each.
        Assert.Equal(180 * 10, (long)snapshot["Restore"]!["Gold"]!["Value"]!);
        Assert.Equal(2, (int)snapshot["Player"]!["Level"]!);

        var reward = await again.Ask("Campaign.HookReward", 1001);
        // Two potions an hour for three hours; the 10800 below are the same time in seconds.
        Assert.Equal($"[[{Potion},6]]", reward.Value(0).ToJsonString());
        Assert.Equal(10800, (int)reward.Value(6));
        Assert.Equal("[]", (await again.Ask("Campaign.HookReward", 1001)).Value(0).ToJsonString());
        // One new level, 2, which pays 5 + 2 = 7 gems.
        Assert.Equal("[true,1," + $"[[{Gem},7]],[[{Gem},7]]]", (await again.Ask("Player.GetLevelUpReward"))[1]!.ToJsonString());
        Assert.False((bool)(await again.Ask("Player.GetLevelUpReward")).Value(0));
        Clock.Pass(TimeSpan.FromDays(3));
        // Three days have passed, but only 24 hours of them are paid: 2 * 24 = 48 potions.
        Assert.Equal($"[[{Potion},{2 * 24}]]", (await again.Ask("Campaign.HookReward", 1001)).Value(0).ToJsonString());
        // By now he is on level 10, and each level pays.
        Assert.Equal($"[[{Gem},{Enumerable.Range(3, 8).Sum(level => 5 + level)}]]", (await again.Ask("Player.GetLevelUpReward")).Value(2).ToJsonString());
    }

    [Theory]
    [InlineData(1, "去完成主线任务再来挑战下一关吧")]
    [InlineData(0, null)]
    public async Task A_story_that_waits_for_a_level_holds_the_campaign_back(int levelsMissing, string? refusal)
    {
        // The player is on level 5. With one level missing the goal is 6, and the next map, 1004,
        // is refused; with none missing the goal is 5 and already reached.
        ChangeTables($"UPDATE MainTask SET TaskType = 'PlayerLevel', TaskGoal = {5 + levelsMissing}");
        using var client = await Play("player", level: 5, state => state["Campaign"]!["ClearLevel"] = 1003);
        Assert.Equal(refusal, (await client.Ask("Campaign.Start", 1004)).Refusal());
        // Map 1003 is cleared already and stays open in both cases.
        Assert.Null((await client.Ask("Campaign.Start", 1003)).Refusal());
    }

    [Fact]
    public async Task Costs_are_taken_and_limits_hold()
    {
        using var client = await Play("player");
        // Levels open one by one, and the energy of two fights is there.
        Assert.NotEqual(0, (await client.Ask("Campaign.Start", 1003)).Code());
        Assert.Equal(0, (await client.Ask("Campaign.Start", 1001)).Code());
        // Start begins a wait, and a fight may follow only when it is over; 20 seconds are enough.
        Assert.Equal("等待挑战CD结束再来挑战吧！", (await client.Ask("Campaign.FightBoss", 1001)).Refusal());
        Clock.Pass(TimeSpan.FromSeconds(20));
        Assert.Equal(0, (await client.Ask("Campaign.FightBoss", 1001)).Code());
        // The answer begins with the energy that is left: this second fight takes the last of it,
        // and the third is refused.
        Assert.Equal(0, (int)(await client.Ask("Campaign.FightBoss", 1001)).Value(0));
        Assert.NotEqual(0, (await client.Ask("Campaign.FightBoss", 1001)).Code());
        // Energy comes back one by one, and who looks in between loses nothing of the next.
        foreach (var (minutes, energy) in new[] { (9, 1), (3, 2) })
        {
            // The first point is back after 9 minutes and the second after 12. The last 3 minutes
            // are too short for a whole point, so the second comes in time only if the look at 9
            // minutes kept what had already run.
            Clock.Pass(TimeSpan.FromMinutes(minutes));
            Assert.Equal(energy, (int)(await client.Ask("Campaign.ResetAdventureValue")).Value(0));
        }
        // The same rule for skill points: one of the three is back after 9 minutes, a second after
        // 11.
        OnServer(client, me => me.SkillPoints(-3));
        foreach (var (minutes, missing) in new[] { (9, 2), (2, 1) })
        {
            Clock.Pass(TimeSpan.FromMinutes(minutes));
            OnServer(client, me => Assert.Equal(me.MaxSkillPoints - missing, me.SkillPoints().Value));
        }
        // The first new name is free, the next one costs gems that nobody has; a refusal changes nothing.
        Assert.Equal(0, (await client.Ask("Player.ChangeName", "新名字")).Code());
        Assert.NotEqual(0, (await client.Ask("Player.ChangeName", "又一个")).Code());
        using var other = await Play("other");
        Assert.NotEqual(0, (await other.Ask("Player.ChangeName", "新名字")).Code());
        // The other player's free change is still there after his refusal, and the name that the
        // first player could not pay for was not reserved for him.
        Assert.Equal(0, (await other.Ask("Player.ChangeName", "又一个")).Code());
    }

    [Fact]
    public async Task Gifts_by_the_clock_and_boxes_wait_while_the_player_is_away()
    {
        using (var client = await Play("player"))
        {
            Assert.Null((await client.Ask("Campaign.Start", 1001)).Refusal());
            // An hour online but for one minute. The nine hours away must not fill it up: gift 4
            // is refused on return and is given after one more minute.
            Clock.Pass(TimeSpan.FromMinutes(59));
            Assert.Null((await client.Ask("Campaign.SaveOnlineProgress", 2, 0, 0)).Refusal());
        }
        Clock.Pass(TimeSpan.FromHours(9));
        using var again = await Play("player");
        // Both boxes were saved before he left and are opened now, for 12 potions together.
        Assert.Equal($"[[{Potion},{2 * 3 * 2}]]", (await again.Ask("Campaign.UseOnlineProgressBox")).Value(0).ToJsonString());
        Assert.Equal("现在不能领取！", (await again.Ask("Campaign.OnlineReward", 4)).Refusal());
        Clock.Pass(TimeSpan.FromMinutes(1));
        Assert.Null((await again.Ask("Campaign.OnlineReward", 4)).Refusal());
    }

    [Fact]
    public async Task An_order_is_delivered_once_and_only_when_paid()
    {
        using var client = await Play("player");
        var order = (string)(await client.Ask("Pay.RequestOrder", 1, 1)).Value(0)!;
        // Asking for delivery before the payment gives an empty list, not an error.
        Assert.Equal("[]", (await client.Ask("Pay.GetReward")).Value(0).ToJsonString());
        async Task<int> State() => (int)(await client.Post("Order", ("orders", $"[\"{order}\"]")))[order]!;
        Assert.Equal(0, await State());
        // A single query may not ask for 101 orders.
        Assert.Equal("查询的订单过多！", (string?)(await client.Post("Order", ("orders", $"[{string.Join(',', Enumerable.Range(0, 101))}]")))["msg"]);
        Assert.Equal(0, (int)(await client.Post("/pay", ("order", order)))["code"]!);
        Assert.Equal(1, await State());
        var reward = await client.Ask("Pay.GetReward");
        // The delivery names the goods and their number, the price of 6 and the 60 gems; asking
        // again brings nothing.
        Assert.Equal($"[[[1,1]],1,6,[[{Gem},60]]]", reward[1]!.ToJsonString());
        Assert.Equal("[]", (await client.Ask("Pay.GetReward")).Value(0).ToJsonString());
        Assert.NotEqual(0, (await client.Ask("Pay.RequestOrder", 1, 1)).Code());
    }

    [Fact]
    public async Task A_store_that_asks_late_hears_that_its_order_was_delivered()
    {
        using var client = await Play("player");
        var order = (string)(await client.Ask("Pay.RequestOrder", 1, 1)).Value(0)!;
        // The second order in the list doesn't exist. It must be missing from the answer and must
        // not spoil the answer for the real one.
        async Task<string> Verify() =>
            (await client.Ask("Pay.VerifyOrder", 1, new JsonArray(new JsonArray(order, "receipt"), new JsonArray("1-2-3-4", "receipt")))).Value(0)
            .ToJsonString();
        Assert.Equal("[]", await Verify());
        await client.Post("/pay", ("order", order));
        Assert.Equal($"""[["{order}","1"]]""", await Verify());
        await client.Ask("Pay.GetReward");
        // Otherwise the store would hold the purchase open for ever.
        Assert.Equal($"""[["{order}","1"]]""", await Verify());
    }

    [Fact]
    public async Task A_paid_order_waits_while_its_goods_are_missing_from_the_tables()
    {
        using (var client = await Play("player"))
        {
            var order = (string)(await client.Ask("Pay.RequestOrder", 1, 1)).Value(0)!;
            await client.Post("/pay", ("order", order));
        }
        async Task<string> Deliver()
        {
            using var client = await Play("player");
            return (await client.Ask("Pay.GetReward")).Value(0).ToJsonString();
        }
        Restart();
        // The order names goods 1, which no row has now. Nothing is delivered, but the order must
        // not be used up, as the second delivery shows once the row is back.
        ChangeTables("UPDATE IAP SET ID = 777 WHERE ID = 1");
        Assert.Equal("[]", await Deliver());
        Restart();
        ChangeTables("UPDATE IAP SET ID = 1 WHERE ID = 777");
        Assert.Equal("[[1,1]]", await Deliver());
    }

    /// <summary>What the client asks for right after login, and the kinds of value that it reads from each answer.</summary>
    [Fact]
    public async Task Every_request_of_the_full_refresh_is_answered_in_its_shape()
    {
        (string Route, string Arguments, string Kinds)[] refresh =
        [
            ("Trumpet.GetNowMsg", "", "a"), ("SignIn.GetData", "0,0,0", "o"), ("SignIn.RefreshSignIn", "", "iiiibbboo"),
            ("Altar.GetFreeState", "1", "iiibbb"), ("Shop.GetLastRefreshTime", "1", "i"), ("Mail.CheckNewMail", "", "bi"),
            ("Guild.IsNewRequest", "", "b"), ("Activity.QueryActivity", "[[5,1,true]]", "oo"), ("Carnival.GetCarnival", "[]", "oob"),
            ("Mall.InitLimitHero", "", "oia"), ("Friend.GetMyFriends", "", "aa"), ("Friend.GetMyBlackFriends", "", "a"),
            ("PublicChat.GetMsg", "", "a"), ("GuildChat.GetMsg", "", "a"), ("PrivateChat.GetMsg", "", "a"),
            ("Broadcast.GetMsg", "", "a"), ("Trumpet.GetHistoryMsg", "", "a"), ("ActivityShop.QueryShop", "[]", "o"),
            ("ActivityShop.GetLastRefreshTime", "1", "i"), ("Mall.InitLuckyOne", "", "o"), ("Turn.GetTurn", "[]", "oi"),
            ("Chest.Refresh", "1", "o"), ("Bag.CheckItem", $"[{Potion}]", "a"), ("Artifact.Check", "[1]", "a"),
            ("Arena.GetLeaderBoard", "100", "iai"), ("Arena.SyncDefencePower", "100", ""), ("Arena.GetTeam", "", "a"),
            ("Player.GetBattlePowerBoard", "100", "na"), ("Player.GetLeaderBoard", "", "na"), ("Player.SyncPlayerLevel", "", ""),
            ("Player.SyncBattlePower", "100", ""), ("Campaign.ResetAdventureValue", "", "ii"), ("LimitTimeTask.UpdateInfo", "", "ai"),
            ("Mall.QueryPackage", "[]", "oo"), ("Campaign.RefreshOnlineReward", "", "ai"), ("Player.CheckMonthCard", "", ""),
            ("Mine.GetTeam", "", "a"), ("Glory.GetTeam", "", "a"),
        ];
        using var client = await Play("player");
        List<string> wrong = [];
        foreach (var (route, arguments, kinds) in refresh)
        {
            var result = await client.Call(route, arguments);
            // One letter for each value of the answer: "iiiibbboo" is four numbers, three truth
            // values and two objects. A refusal is put down whole, so that the failure shows its
            // reason.
            var found = result.Code() == 0 ? string.Concat(result[1]!.AsArray().Select(Kind)) : result.ToJsonString();
            if (found != kinds)
                wrong.Add($"{route}: {found}");
        }
        Assert.Empty(wrong);
        // An answer in the right shape is not enough: the server must also have logged nothing.
        Assert.Equal("", Log);
    }

    /// <summary>
    /// A JSON null arrives here as no node at all and gives 'n'. True and false are two kinds in
    /// .NET, and both fall to the last case.
    /// </summary>
    private static char Kind(JsonNode? node) => node?.GetValueKind() switch
    {
        null => 'n',
        System.Text.Json.JsonValueKind.Array => 'a',
        System.Text.Json.JsonValueKind.Object => 'o',
        System.Text.Json.JsonValueKind.Number => 'i',
        System.Text.Json.JsonValueKind.String => 's',
        _ => 'b',
    };
}
