/*
 * Plays the activities, the carnival, the limited hero and devotion through their pages and
 * through direct requests to the server. Most tests call Enter, note amounts, act by Tap or
 * events, and compare the amounts afterwards, with TheServerAgrees to check client against server.
 * Skip moves the time on in hours and ComeBack makes the client load its state again. A second
 * player from Game.Join sends requests that the pages would not offer, to show what the server
 * itself refuses.
 */
namespace Tests.Economy;

using GameClient;
using GameUI;
using LocalServer.Game;
using LocalServer.Modules;

[Collection("client")]
public sealed class ActivityTests : Customer
{
    /// <summary>
    /// Looks the task up anew on each call, so the result is current even after a reload or a new
    /// round. The name must occur exactly once among the held activities, or Single throws.
    /// </summary>
    internal static ActivityTaskInfo Task(string name) =>
        (ActivityTaskInfo)Client.Activity.activityDict.Values.SelectMany(activity => activity.TaskList.Values).Single(task => task.Data.Name == name);

    [Fact]
    public void One_of_each_kind_runs_on_every_day_of_two_weeks()
    {
        Enter();
        for (int day = 0; day < 14; day++)
        {
            Game.Time.Advance(TimeSpan.FromDays(1));
            // Several offers of one kind may run at once, so the kinds are made distinct before
            // they are compared.
            Game.OnServer(me => Assert.Equal([0, 1, 2, 4, 5, 6, 7, 8, 9, 10],
                Offer.Running(me.World, "Activity").Select(offer => offer.Row.Int("Type")).Distinct().Order()));
        }
    }

    [Fact]
    public void A_player_who_stays_through_the_week_s_end_gets_the_new_rounds()
    {
        Enter();
        UI.EventMgr.RegisterListener();
        List<string> Titles() => Client.Activity.GetAllShowActivity(ActivityShowType.All).ConvertAll(activity => activity.Title);
        var before = Titles();
        // Play begins on Tuesday 14 May at noon. Six days later it is Monday the 20th, twelve
        // hours after the weekly rounds have ended.
        Skip(6 * 24);
        // The rounds are new but bear the same titles, and their order does not matter.
        Assert.Equal(before.Order(), Titles().Order());
        Assert.True(Client.LimitHero.CanShow);
    }

    [Theory]
    [InlineData("限时英雄", "活动时间：2030-5-13 00:00 至 2030-5-20 00:00")]
    [InlineData("幸运转盘", "活动时间：2030-5-13 00:00 至 2030-5-20 00:00")]
    [InlineData("活动商店", "周末灯会")]
    [InlineData("特惠礼包", "周末小礼")]
    public void An_open_board_lets_go_of_what_ended_at_the_week_s_end(string entry, string ending)
    {
        // Four days lead from Tuesday to Saturday, when the weekend offers are running too. The
        // two days skipped later end on Monday, past the end of all four boards.
        Game.Time.Advance(TimeSpan.FromDays(4));
        Enter();
        UI.EventMgr.RegisterListener();
        Tap(entry);
        Game.See(ending);
        Skip(2 * 24);
        Assert.False(GameHost.IsShown(ending));
    }

    [Fact]
    public void A_price_in_gold_takes_gold_and_a_finished_trade_counts_for_the_carnival()
    {
        Enter();
        var other = Game.Join(level: 60);
        // The server takes neither a reported trade count nor a claim or a trade whose conditions
        // are not met, although this player's level is high.
        other.Refused("Carnival.SetTaskStat", 1, 1, "131_Exchange", 5);
        other.Refused("Carnival.GetTaskReward", 1, 1, 13, 131);
        other.Refused("Carnival.Exchange", 1, 1, 11, 111);
        var (gold, gems, stones) = (Amount(Gold), Gems, Amount(30300));
        Tap("嘉年华", "每日特惠");
        for (int trade = 0; trade < 2; trade++) Tap("goExButton", "兑换", "确定");
        // Each trade costs 4000 gold and brings 40 stones. Gems are compared too, because a price
        // in gold must not be charged in gems.
        Assert.Equal((gold - 8000, gems, stones + 80), (Amount(Gold), Gems, Amount(30300)));
        // Two trades finish one of the carnival's 56 tasks, so the progress is 1 and not 2.
        Game.See("1/56");
        TheServerAgrees();
        Assert.Equal(1, Client.Carnival.Activity!.TaskProgress);
    }

    [Fact]
    public void A_daily_task_is_counted_claimed_once_and_open_again_the_next_day()
    {
        Enter();
        // Five events stand for five calls at the altar, so no gems are spent that would blur the
        // count below.
        for (int call = 0; call < 5; call++) Client.EventMgr.SendEvent(EventEnum.Altar_Call_1, 1, 1);
        int gems = Gems;
        Tap("活动", "每日历练", "领奖励", "确定");
        Assert.Equal(gems + 20, Gems);
        TheServerAgrees();
        Assert.Equal((TaskState.Rewarded, true), (Task("召唤5次").State, Task("召唤5次").Activity.IsRead));

        // From noon, 18 hours lead to 06:00 the next day, an hour past the day change at 05:00.
        // The claimed task must then be open again and count from zero.
        Skip(18);
        Assert.Equal((TaskState.Doing, 0), (Task("召唤5次").State, Task("召唤5次").Progress));
    }

    [Fact]
    public void A_trade_takes_its_price_and_ends_at_its_limit()
    {
        Enter();
        int gems = Gems;
        for (int trade = 0; trade < 3; trade++)
        {
            ((ExchangeChecker)Task("换取修行锦囊").TaskChecker).Exchange(null);
            Settle();
        }
        // Three trades at 30 gems each come to 90 and also reach the limit, which closes the task.
        Assert.Equal(gems - 90, Gems);
        TheServerAgrees();
        Assert.Equal(TaskState.Rewarded, Task("换取修行锦囊").State);
    }

    [Fact]
    public void What_was_paid_for_unheard_comes_when_its_page_opens()
    {
        Enter();
        var (package, fund, gems) = (Task("瑶池礼包"), Task("成长基金"), Gems);
        Assert.Equal(TaskState.Locked, Task("达到10级").State);
        // Both orders are paid on the server without the client hearing of it, so only opening the
        // pages can bring the goods.
        PayUnheard(me => me.World.Get<Activity>().RequestGiftPackageOrder(me, package.Activity.ID, package.Data.ID));
        PayUnheard(me => me.World.Get<Activity>().RequestGrowthFundOrder(me, fund.Activity.ID, fund.Data.ID));
        ComeBack();
        // The reward on the fund's page belongs to a tier that was locked before, so it can be
        // tapped only if opening the page has found the payment.
        Tap("福利", "领奖励", "确定", "蟠桃盛宴");
        // 500 gems come from the fund's tier and 300 from the package.
        Assert.Equal((gems + 500 + 300, "1/1"), (Gems, Task("瑶池礼包").ProgressStr));
        TheServerAgrees();
    }

    [Fact]
    public void The_fund_and_a_package_are_bought_from_their_pages()
    {
        Enter();
        int gems = Gems;
        Tap("福利", "98元购买");
        Game.See("购买成功");
        Game.See("领奖励");
        Tap("蟠桃盛宴", "6元");
        Game.See("成功购买");
        Tap("确定");
        Game.See("限购 1/1");
        // Only the package brings gems at once. The fund merely opens its rewards, and none of
        // them is claimed here.
        Assert.Equal(gems + 60, Gems);
        TheServerAgrees();
    }

    [Fact]
    public void A_payment_credits_the_highest_open_tier_also_after_a_second_login()
    {
        Enter();
        // A second login must not leave two listeners behind, or the single payment below would
        // credit two tiers.
        ComeBack();
        bool[] Reached() => [Task("初入江湖礼包").CanGetReward, Task("崭露头角礼包").CanGetReward, Task("名动四方礼包").CanGetReward];
        // The payment goes to the highest tier its price reaches, the second. The same payment
        // again finds that one taken and falls to the first, while the third stays out of reach.
        Client.EventMgr.SendEvent(EventEnum.System_OrderPaied, 2, Client.IAP.Item(2)!.Data.OrderType);
        Assert.Equal([false, true, false], Reached());
        Client.EventMgr.SendEvent(EventEnum.System_OrderPaied, 2, Client.IAP.Item(2)!.Data.OrderType);
        ComeBack();
        Assert.Equal([true, true, false], Reached());
    }

    [Fact]
    public void The_server_refuses_what_was_not_earned()
    {
        Enter();
        var other = Game.Join(level: 20);
        // Takes the IDs from the first player's client but claims as the other player, whose level
        // and progress decide the answer.
        string Claim(string name) => other.Refused("Activity.GetTaskReward", Task(name).Activity.ID, Task(name).Data.ID);
        Assert.Equal("任务尚未完成！", Claim("30级礼包"));
        Assert.Equal("任务尚未开启", Claim("达到10级"));
        // This player is level 20, so the first claim of the level 10 gift is granted and only the
        // repeat is refused.
        other.Ask("Activity.GetTaskReward", Task("10级礼包").Activity.ID, Task("10级礼包").Data.ID);
        Assert.Equal("奖励已领取！", Claim("10级礼包"));
        Claim("瑶池礼包");
        // The fund cannot be unlocked by reporting its purchase as a count, nor can another
        // activity's task be claimed under the fund's ID.
        other.Refused("Activity.SetTaskStat", Task("成长基金").Activity.ID, $"{Task("成长基金").Data.ID}_GrowthFund", 1);
        other.Refused("Activity.GetTaskReward", Task("成长基金").Activity.ID, Task("20级礼包").Data.ID);
    }

    [Fact]
    public void Payments_count_by_their_price()
    {
        Enter();
        var other = Game.Join(level: 60);
        var order = (string)other.Ask("Pay.RequestOrder", 2)[0]!;
        other.Ask("Pay.ConsumeCashTicket", order);
        other.Ask("Pay.GetReward");
        // The price of item 2 covers the 6 and 30 yuan totals but not the one of 98.
        foreach (var name in new[] { "累计充值6元", "累计充值30元" }) other.Ask("Activity.GetTaskReward", Task(name).Activity.ID, Task(name).Data.ID);
        Assert.Equal("任务尚未完成！", other.Refused("Activity.GetTaskReward", Task("累计充值98元").Activity.ID, Task("累计充值98元").Data.ID));
    }

    [Fact]
    public void The_carnival_opens_day_by_day_and_pays_one_for_each_claim_after_its_end()
    {
        Enter();
        Tap("嘉年华", "领奖励", "确定", "领奖励", "确定");
        // Even a player of level 60 cannot claim what belongs to a day that has not opened yet.
        Assert.Equal("活动未开启", Game.Join(level: 60).Refused("Carnival.GetTaskReward", 1, 2, 21, 211));
        ComeBack();
        var prize = Client.Carnival.Activity!.NowReward;
        int owned = Amount(prize.Data!.ID);
        // The two claims above have raised the grand prize to 2, but it can be collected only
        // after the carnival has ended.
        Assert.Equal((2, false), (prize.Amount, Client.Carnival.Activity.CanGetReward));

        Skip(7 * 24);
        ComeBack();
        Game.Until(() => Client.Carnival.NotifyMark.IsNotify);
        Tap("嘉年华", "领取大奖");
        TheServerAgrees();
        // Both pieces arrive in one collection, after which neither the prize nor its mark may
        // remain.
        Assert.Equal((owned + 2, false, false), (Amount(prize.Data.ID), Client.Carnival.Activity!.CanGetReward, Client.Carnival.NotifyMark.IsNotify));
    }

    [Fact]
    public void Ten_draws_open_a_chest_and_a_place_gets_its_mail()
    {
        Enter();
        int gems = Gems;
        Client.LimitHero.LimitHeroInfo!.Call_10((_, lines) => Assert.Equal(10, lines!.Count));
        TheServerAgrees();
        var round = Client.LimitHero.LimitHeroInfo!;
        // Ten draws cost 1800 gems and score 100 points, which is enough for the first two of the
        // four chests.
        Assert.Equal((gems - 1800, 100), (Gems, round.MyScore));
        Assert.Equal([true, true, false, false], round.Items.Select(chest => chest.CanGetReward));
        round.Items[0].GetReward((_, _) => { });
        TheServerAgrees();
        Assert.Equal(RewardState.Rewarded, Client.LimitHero.LimitHeroInfo!.Items[0].State);

        Skip(7 * 24);
        ComeBack();
        // A week later a new round is running, so the score starts at zero, and the place reached
        // in the old one is paid by mail.
        Assert.Equal(0, Client.LimitHero.LimitHeroInfo!.MyScore);
        Game.OnServer(me => Assert.Equal("[[18009,60],[102,600]]",
            me.Mails.Single(mail => (string?)mail!["Title"] == "限时英雄排名奖励")!["Attachment"]!.ToJsonString()));

        // Only the better prizes, one of which comes last, hold so many.
        var other = Game.Join(level: 60);
        // Reads the amount in the tenth line of the answer, the last draw. Two rounds of ten make
        // a lucky result less likely to hide an error.
        for (int call = 0; call < 2; call++)
            Assert.InRange((int)other.Ask("Mall.Call_10", Client.LimitHero.LimitHeroInfo!.ID)[1]![9]![1]!, 5, 20);
    }

    [Fact]
    public void Devotion_takes_items_and_opens_a_tier()
    {
        Enter();
        int item = Client.DevotionValue.DevotionItem!.ID;
        // Takes away whatever the player holds and gives 3, so that the amount is known. Each is
        // worth 10, which makes exactly the 30 for the first tier.
        Game.OnServer(me => new Receipt(me).Take(item, me.Amount(item)).Give(item, 3));
        ComeBack();
        Assert.True(Client.DevotionValue.NotifyMark.IsNotify);
        // Before the tier is reached, a tap on it only shows its rewards; the same tap further
        // down claims them.
        Tap("节日", "百家宴", "30");
        Game.See("爱的供养奖励");
        int everybody = Client.DevotionValue.ShowDevotionValue;
        Tap("确定", "献上", "最大", "使用");
        // The total shown for everybody must read the same before and after the player's own gift.
        Assert.Equal((0, 30, everybody), (Amount(item), Client.DevotionValue.PlayerDevotionValue, Client.DevotionValue.ShowDevotionValue));
        Tap("30", "确定");
        Assert.False(Client.DevotionValue.DevotionActivity!.NotifyMark.IsNotify);
        TheServerAgrees();
        Assert.Equal(TaskState.Rewarded, Task("热爱值30").State);
    }
}
