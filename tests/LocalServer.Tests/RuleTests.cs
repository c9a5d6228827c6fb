/*
 * Sends requests to a running server and checks the refusal texts, limits and sums that come back.
 * A test opens a player with Play, mostly arranges his state through OnServer, and then calls
 * routes through his TestClient; some tests give and count inside OnServer alone. Refusal and
 * Value read the answers, and Value fails the test when a request was refused. Changed tables must
 * come before Play, because that is what starts the server.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;

/// <summary>What no screen would ask for, and what the fixed texts promise.</summary>
public sealed class RuleTests : ServerTest
{
    /// <summary>
    /// A hero's ID is his kind times 1000 plus the number of the copy, so dividing by 1000 gives
    /// the kind, here 8001.
    /// </summary>
    private const int Lead = 8001001;

    /// <summary>
    /// The level decides which check answers: Equip.Build is refused at 40 for too low a level, but
    /// at 2 as not yet opened.
    /// </summary>
    [Theory]
    [InlineData(60, "Equip.Defuse", "[[0,0,8002001]]", "装备不存在！")]
    [InlineData(60, "Equip.Trepan", "0,0,0,77101,8002001", "装备不存在！")]
    [InlineData(60, "Equip.Intensify", "0,0,[[30300,2]],8002001", "装备不存在！")]
    [InlineData(60, "Player.ChangeTitle", "30401", "尚未获得！")]
    [InlineData(60, "Player.ChangeFrame", "500001", "尚未获得！")]
    [InlineData(60, "Player.ChangeAvatar", "30401", "尚未获得！")]
    [InlineData(60, "Bag.UseSkillPotion", "31001", "技能点已满！")]
    [InlineData(40, "Equip.Build", "601,[]", "等级不足！")]
    [InlineData(2, "Equip.Build", "101,[]", "尚未开启！")]
    [InlineData(2, "Equip.GemCompound", "60601", "尚未开启！")]
    [InlineData(2, "Hero.UpgradeSkill", "8001001,0,800121", "尚未开启！")]
    [InlineData(2, "Hero.Defuse", "[8002001]", "尚未开启！")]
    [InlineData(2, "Hero.BuyLock", "1", "尚未开启！")]
    public async Task A_request_against_the_rules_is_refused(int level, string route, string arguments, string refusal)
    {
        using var client = await Play("player", level);
        // Only the end is compared, so the server may put something before the text. A request
        // that is taken has a null refusal and fails here too.
        Assert.EndsWith(refusal, (await client.Call(route, arguments)).Refusal());
    }

    /// <summary>He gets the number of the one who has left.</summary>
    [Fact]
    public async Task A_new_copy_of_a_hero_has_neither_the_places_nor_the_wounds_of_the_old_one()
    {
        const int copy = 8002001;
        using var client = await Play("player", level: 60);
        // With Lead alone in the campaign team, the copy is not in it when he is defused below.
        OnServer(client, me => me.State.Object("Campaign")["Team"] = new JsonArray(Lead));
        Assert.Null((await client.Call("Arena.SetTeam", $"[{Lead},{copy}]")).Refusal());
        await client.Call("Conquest.GetState");
        Assert.Null((await client.Call("Conquest.Start", $"1,[{Lead},{copy}]")).Refusal());
        Assert.Null((await client.Call("Hero.Defuse", $"[{copy}]")).Refusal());
        // 8002001 / 1000 = 8002, the kind. The new hero takes the freed ID, so a team that still
        // held the old ID would now show him.
        OnServer(client, me => me.AddHero(copy / 1000));
        // The place is emptied and not closed up: null stands where the copy was.
        Assert.Equal($"[{Lead},null]", (await client.Call("Arena.GetTeam")).Value(0).ToJsonString());
        // He has left the fight, which counts as lost.
        Assert.Equal($"[[{Lead},1]]", (await client.Call("Conquest.GetState")).Value(0).ToJsonString());
    }

    [Fact]
    public async Task A_copy_of_a_hero_beyond_the_last_is_worth_his_stones()
    {
        using var client = await Play("player");
        OnServer(client, me =>
        {
            // Two more than the 50 that are kept. Each of the two becomes 5 of item 18003, which
            // makes 10.
            new Receipt(me).Give(8003, 52);
            Assert.Equal((50, 2 * 5), (me.Heroes.Count(hero => hero.Int("ID") / 1000 == 8003), me.Amount(18003)));
        });
    }

    [Fact]
    public async Task Everything_that_finds_no_room_waits_in_one_mail()
    {
        using var client = await Play("player", level: 60);
        OnServer(client, me =>
        {
            Row[] pills = [me.World.Tables.Item(30401), me.World.Tables.Item(30402)];
            // Adds just what is missing to 1000 full stacks, whatever he began with. The second
            // pill is then taken away entirely, so it has no stack of its own to go into.
            me.ChangeStack(pills[0], 1000 * pills[0].Int("MaxAmount") - me.Amount(pills[0].Id));
            me.ChangeStack(pills[1], -me.Amount(pills[1].Id));
            new Receipt(me).Give(pills.Select(pill => new Pair(pill.Id, 7)));
            // Both pairs must be in the attachment of the last mail; a mail for each would leave
            // only the second pill there.
            Assert.Equal("[[30401,7],[30402,7]]", me.Mails[^1]!["Attachment"]!.ToJsonString());
        });
    }

    [Fact]
    public async Task A_second_month_card_begins_when_the_first_ends()
    {
        using var client = await Play("player");
        var card = 0;
        OnServer(client, me =>
        {
            var row = me.World.Tables.Item(ItemType.MonthCard);
            // One ticket for each of the two calls below.
            me.ChangeStack(row, 2);
            card = row.Id;
        });
        var first = (long)(await client.Call("Bag.UseMonthCardTicket", $"{card}")).Value(0);
        Clock.Pass(TimeSpan.FromDays(10));
        // Ten days lie between the calls. Counted from the day of use, the second end would be
        // only 10 days after the first, not 30.
        Assert.Equal(first + 30 * 86400, (long)(await client.Call("Bag.UseMonthCardTicket", $"{card}")).Value(0));
    }

    [Fact]
    public async Task No_hero_gets_a_talent_twice_by_exchanging()
    {
        // Two entries with the same TalentID but different ratings, so that a comparison of whole
        // entries would not find them equal.
        using var client = await Play("player", level: 60, state => state["Private"]!["Talents"] = JsonNode.Parse($$"""
            {"{{Lead}}": [{"TalentID": 9, "Rating": 1, "Level": 1}, {"TalentID": 9, "Rating": 2, "Level": 1}]}
            """));
        Assert.Null((await client.Ask("Hero.ExchangeTalent", Lead, 0, 0)).Refusal());
        Assert.Equal("英雄已拥有该天赋！", (await client.Ask("Hero.ExchangeTalent", Lead, 1, 1)).Refusal());
        // Differs from the refused call only in the last argument, and is taken: having had the
        // talent once does not bar every exchange.
        Assert.Null((await client.Ask("Hero.ExchangeTalent", Lead, 1, 0)).Refusal());
    }

    [Fact]
    public async Task Open_orders_cannot_pass_a_limit_and_one_that_was_broken_off_blocks_nothing()
    {
        // Sets the BuyLimit of offer 1 to 1, on which the whole test rests.
        UsePlainTables();
        using var client = await Play("player");
        async Task<string> Order() => (string)(await client.Ask("Pay.RequestOrder", 1, 1)).Value(0)!;
        async Task<bool> Pay(string order) => (int)(await client.Post("/pay", ("order", order)))["code"]! == 0;
        // Both are requested before either is paid. The second breaks off the first, so paying the
        // first fails and the one purchase is left for the second.
        var (first, second) = (await Order(), await Order());
        Assert.Equal((false, true), (await Pay(first), await Pay(second)));
        Assert.Equal("购买次数已达上限！", (await client.Ask("Pay.RequestOrder", 1, 1)).Refusal());
    }

    [Fact]
    public async Task An_order_is_delivered_only_by_the_route_it_is_for()
    {
        using var client = await Play("player");
        var order = "";
        OnServer(client, me => order = me.PlaceOrder(me.World.Tables.Get("IAP", 1), "Probe").Number);
        await client.Post("/pay", ("order", order));
        // Of those that are broken off later one gives way to the next, and never a paid one.
        for (int more = 0; more < 2; more++) OnServer(client, me => me.PlaceOrder(me.World.Tables.Get("IAP", 1), "Probe", left: 2));
        Assert.Equal("[]", (await client.Call("Pay.GetReward")).Value(0).ToJsonString());
        // The first call delivers the paid order, the second finds nothing more; the unpaid ones
        // are not counted in either.
        OnServer(client, me => Assert.Equal((1, 0), (me.DeliverOrders("Probe").Count, me.DeliverOrders("Probe").Count)));
    }

    [Fact]
    public async Task A_double_offer_pays_double_and_the_way_to_the_next_level_counts_in_yuan()
    {
        using var client = await Play("player");
        Row[] offers = [];
        OnServer(client, me => offers = [.. me.World.Tables["IAP"].Where(offer => offer.Bool("IsDouble"))]);
        // Without any such offer the loop would buy nothing and the sums would be zero.
        Assert.NotEmpty(offers);
        // Three of each offer, paid before the next is requested. At a price of 6 and an amount of
        // 60, one offer would add 18 to the value checked first and 3 * 2 * 60 = 360 gems.
        foreach (var offer in offers)
            await client.Post("/pay", ("order", (string)(await client.Ask("Pay.RequestOrder", offer.Id, 3)).Value(0)!));
        var reward = await client.Call("Pay.GetReward");
        Assert.Equal(3 * offers.Sum(offer => offer.Int("Price")), (int)reward.Value(2));
        Assert.Equal($"[[{Gem},{3 * 2 * offers.Sum(offer => offer.Int("Amount"))}]]", reward.Value(3).ToJsonString());
    }
}
