/*
 * Changes single answers of the local server and checks that the client's models still come out
 * whole. Each test names the answer to shorten or reword first, then makes the client ask, plays
 * until the callback has run, and compares the model. Others push a message from the server or
 * check that nothing is sent at all. The game host is shared by the helpers of one test only,
 * since xUnit builds a new instance of the class for each.
 */
namespace Tests.Core;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;
using NorPlugin.Data.Json;

/// <summary>A server may leave out what has a default: last values, members of lists and objects. The client takes the rest in all the same.</summary>
[Collection("client")]
public sealed class OtherServerTests : IDisposable
{
    private readonly GameHost game = new();

    /// <summary>
    /// Runs before each test. The requests of the login are answered first, so that a changed
    /// answer meets the request the test makes itself.
    /// </summary>
    public OtherServerTests()
    {
        game.Begin(60, Population.Quiet);
        game.Login();
        game.WaitForAnswers();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_guild_is_read_without_news_of_requests_and_a_ranking_without_the_own_place()
    {
        // Both changes must be in place before the requests below go out.
        game.Shorten("Guild.GetMyGuildInfo", 1);
        game.Shorten("Guild.GetLeaderBoard", 1);
        GuildOperationState? state = null;
        Client.Guild.GetMyGuildInfo(result => state = result);
        List<GuildInfo>? board = null;
        Client.Guild.GetLeaderBoard((_, guilds) => board = guilds);
        // Waiting for the second answer is enough, as requests are answered in the order they were
        // queued.
        game.Until(() => board is not null);
        Assert.Equal((GuildOperationState.OK, GuildDuty.Member), (state, Client.Me.Guild!.MyDuty));
        Assert.NotEmpty(board!);
    }

    [Fact]
    public void Idle_time_brings_what_it_brings_without_lines()
    {
        // These counts are announced as differing between client and server, because the client is
        // not told the lines of the reward.
        game.ExpectDifference("item", "piece", "today's CampaignSpeedUp_Used");
        game.Shorten("Campaign.HookReward", 0);
        game.Shorten("Campaign.SpeedUp", 7);
        // Gives the server the hour of idle time that is claimed below as 3600 seconds.
        game.Time.Advance(TimeSpan.FromHours(1));
        List<HookRewardInfo?> claims = [];
        Client.Campaign.GetHookReward(3600, (_, summary, _) => claims.Add(summary));
        var scrolls = Client.Item.FindItemByType(ItemType.SweepTicket)!.NowAmount;
        Client.Campaign.GetNowHookCampaign()!.SpeedUp(1, (_, summary, _) => claims.Add(summary));
        game.Until(() => claims.Count == 2);
        // Gold is still summed up, and the missing lines give an empty list rather than null.
        Assert.All(claims, claim => Assert.True(claim is { GetGold: > 0, RewardList.Count: 0 }));
        // The ticket is paid once even though the answer is cut.
        Assert.Equal(scrolls - 1, Client.Item.FindItemByType(ItemType.SweepTicket)!.NowAmount);
    }

    [Fact]
    public void A_claimed_branch_stays_claimed()
    {
        game.Shorten("MainTask.GetTaskReward", 1);
        var branch = Client.MainTask.NowTaskList().First(task => !task.mTaskData.IsMainTask);
        // The progress is set under the plain goal type and under the type joined with its
        // parameter, so the goal is met whichever key the task counts by.
        foreach (var key in (string[])[branch.mTaskData.GoalType, $"{branch.mTaskData.GoalType}_{branch.mTaskData.GoalParam}"])
            branch.TaskChecker!.TaskStat.SetStat(key, branch.Goal);
        // The state is worked out anew from the changed statistics before the reward is claimed.
        branch.CheckState();
        bool? isPaid = null;
        branch.GetReward((success, _) => isPaid = success);
        game.Until(() => isPaid is not null);
        Assert.True(isPaid);
        Assert.DoesNotContain(branch, Client.MainTask.NowTaskList());
    }

    [Fact]
    public void Offers_stay_when_none_are_sent()
    {
        // Kept to prove that the very same list survives, not an equal one.
        var offer = Client.RingTask.CurTaskList;
        game.Shorten("RingTask.RefreshInfo", 0);
        game.Shorten("LimitTimeTask.UpdateInfo", 0);
        bool? done = null;
        // No callback is needed here: the request after it is answered later, so its callback
        // covers both.
        Client.RingTask.RefreshInfo(false, null);
        Client.LimitTimeTask.UpdateInfo(success => done = success);
        game.Until(() => done is not null);
        Assert.Same(offer, Client.RingTask.CurTaskList);
        Assert.NotEmpty(Client.LimitTimeTask.TaskInfoList);
    }

    [Fact]
    public void A_mine_may_have_fewer_spots_with_other_names_and_owners_told_in_two_parts()
    {
        game.Reword("Mine.InitInfo", answer =>
        {
            // Only spots with an owner serve, since the test checks what is read about owners.
            var spots = answer[0].AsObject().Where(spot => spot["Player"].IsObject).Take(2).ToList();
            // The old owner is read before the assignment and ends up one level deeper, beside the
            // zone and stamp. That is why the guild is set through Player twice, and only after
            // this line.
            spots[0]["Player"] = new JObject { ["Player"] = spots[0]["Player"], ["ZoneID"] = 1, ["StampID"] = 1 };
            spots[0]["Player"]["Player"]["GuildID"] = "7";
            spots[0]["Player"]["Player"]["GuildName"] = "山河";
            // Names replace the usual keys, and b is a spot with nothing told about it.
            answer[0] = new JObject { ["a"] = spots[0], ["b"] = null, ["c"] = spots[1] };
            answer[1] = null;
            answer.RemoveAt(2);
        });
        List<MineInfo>? page = null;
        Client.Mine.InitInfo(3, 1, (_, spots) => page = spots);
        game.Until(() => page is not null);
        // The empty b must neither raise nor count as owned.
        Assert.Equal(2, page!.Count(spot => spot.CurrentOwner is { Nickname.Length: > 0 }));
        Assert.Equal(("山河", 1), (page![0].CurrentOwner!.Guild?.Name, page[0].CurrentOwner!.Stamp?.ID));
    }

    [Fact]
    public void A_guard_without_wounds_or_with_few_is_whole_elsewhere()
    {
        game.Reword("Conquest.GetState", answer =>
        {
            answer[0] = null;
            // A single wound is told; the places behind it are to be filled with zeros up to six.
            answer[1]["EnemyInfo"]["Damage"] = new JArray { 0.5f };
        });
        bool? done = null;
        Client.Conquest.RefreshInfo(success => done = success);
        game.Until(() => done is not null);
        Assert.Equal([0.5f, 0, 0, 0, 0, 0], Client.Conquest.GetConquest()!.EnemyPlayer.Damage);
    }

    [Fact]
    public void A_carnival_without_claims_takes_none_back()
    {
        // The first answer sets the claim, the second says nothing about claims. Silence must not
        // be read as a claim withdrawn.
        game.Reword("Carnival.GetCarnival", answer => answer[1] = new JObject { ["Reward"] = new JObject { ["Main"] = true } });
        Fetch();
        Assert.True(Client.Carnival.Activity!.HasGetReward);
        game.Reword("Carnival.GetCarnival", answer => answer[1] = new JObject());
        Fetch();
        Assert.True(Client.Carnival.Activity!.HasGetReward);

        void Fetch()
        {
            // Fresh for each call; a value left from the first would end the second wait at once.
            bool? done = null;
            Client.Carnival.GetCarnival(success => done = success);
            game.Until(() => done is not null);
        }
    }

    [Fact]
    public void A_friend_who_is_told_of_twice_is_announced_once()
    {
        var other = game.Join(60);
        int announced = 0;
        Client.EventMgr.AddListener(EventEnum.Friend_OnNewFriend, (_, _) => announced++);
        for (int time = 0; time < 2; time++)
            game.OnServer(me => me.Push("Friend.OnNewFriend", new JsonObject { ["ID"] = other.Id, ["Nickname"] = other.Name, ["Level"] = 60 + time }));
        // Level 61 comes only with the second push, so both have been handled when the
        // announcements are counted.
        game.Until(() => Client.Friend.Item(other.Id)?.Level.Level == 61);
        Assert.Equal(1, announced);
    }

    [Fact]
    public void What_the_player_cannot_do_is_not_asked_for()
    {
        game.ExpectDifference("item 102");
        // Takes away the means on the client, so that its own checks have to refuse what follows.
        Client.Me.VIPLevel.SetValue(0, 0);
        Client.Me.Gem.SetAmount(0, null);
        game.WaitForAnswers();
        List<string> allowed = [];
        var chest = new PackageRewardItem(1, 1, 10, []);
        // Each name says why the attempt must fail and appears in the message if a request is sent
        // after all.
        foreach (var (name, attempt) in new Dictionary<string, Action<Action<bool>>>
        {
            ["arena ticket with plays left"] = Client.Arena.BuyTicket,
            ["arena reset without gems"] = Client.Arena.ResetCD,
            ["glory ticket with plays left"] = Client.Glory.BuyTicket,
            ["chest that isn't due"] = done => chest.GetReward((success, _) => done(success)),
            ["more devotion than is held"] = done => Client.DevotionValue.UseDevotionValueTool(int.MaxValue, done),
        })
        {
            attempt(success => Assert.False(success));
            // Looked at right after the attempt, while a request would still be queued. Names are
            // collected so that one run shows every attempt that got through.
            if (Client.DataPack.FindPack(_ => true) is { } pack) allowed.Add($"{name}: {pack.M}.{pack.A}");
            game.WaitForAnswers();
        }
        Assert.Empty(allowed);
    }

    [Fact]
    public void Gold_is_paid_though_only_what_is_left_of_it_is_told()
    {
        // Replaces the list by its first value, the gold that is left.
        game.Reword("Mall.BuyPackage", answer => answer[0] = answer[0][0]);
        var package = Client.Mall.MallPackage.PackageInfos.Values.Single(offer => offer.Name == "锻造礼包");
        long gold = Client.Me.Gold.NowValue;
        package.Buy((_, _) => { });
        game.WaitForAnswers();
        // The price must be taken off once, and the purchase counted, from that value alone.
        Assert.Equal((gold - package.Currency.Amount, 1), (Client.Me.Gold.NowValue, package.HasBuyTimes));
    }

    [Fact]
    public void Who_is_put_out_without_a_word_is_out()
    {
        game.OnServer(me => me.Push("System.OnLogout"));
        game.Until(() => !Client.Inited);
    }

    [Fact]
    public void A_formation_told_in_whole_heroes_is_of_the_players_own()
    {
        game.ExpectDifference("arena team");
        var hero = Client.Me.GetMyHeros()[0];
        // A whole hero with six empty equipment places stands where an ID would do.
        JObject told = new() { ["ID"] = hero.Data.ID, ["Rank"] = 1, ["Rating"] = 0, ["Level"] = 1, ["Equip"] = new JArray(new JObject?[6]) };
        game.Reword("Arena.GetTeam", answer => answer[0] = new JArray { null, told });
        // Drops the known team; otherwise the wait below could end before the reworded answer is
        // in.
        Client.Arena.ResetInfo();
        Client.Arena.RefreshDefenceTeam();
        game.Until(() => Client.Arena.DefenceTeam is not null);
        // The null is skipped, and the told hero is matched by ID to the object the player already
        // owns.
        Assert.Same(hero, Assert.Single(Client.Arena.DefenceTeam!.Members));
    }
}
