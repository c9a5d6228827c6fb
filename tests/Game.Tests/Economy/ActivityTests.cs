namespace Tests.Economy;

using GameClient;
using LocalServer.Modules;

[Collection("client")]
public sealed class ActivityTests : Customer
{
    private static ActivityTaskInfo Task(string name) =>
        (ActivityTaskInfo)Client.Activity.activityDict.Values.SelectMany(activity => activity.TaskList.Values).Single(task => task.Data.Name == name);

    [Fact]
    public void A_daily_task_is_counted_claimed_once_and_open_again_the_next_day()
    {
        Enter();
        for (int call = 0; call < 5; call++) Client.EventMgr.SendEvent(EventEnum.Altar_Call_1, 1, 1);
        int gems = Gems;
        Tap("活动", "每日历练", "领奖励", "确定");
        Assert.Equal(gems + 20, Gems);
        TheServerAgrees();
        Assert.Equal((TaskState.Rewarded, true), (Task("召唤5次").State, Task("召唤5次").Activity.IsRead));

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
        Assert.Equal(gems - 160, Gems);
        TheServerAgrees();
        Assert.Equal(TaskState.Rewarded, Task("换取修行锦囊").State);
    }

    [Fact]
    public void What_was_paid_for_unheard_comes_when_its_page_opens()
    {
        Enter();
        var (package, fund, gems) = (Task("瑶池礼包"), Task("成长基金"), Gems);
        Assert.Equal(TaskState.Locked, Task("达到10级").State);
        PayUnheard(me => me.World.Get<Activity>().RequestGiftPackageOrder(me, package.Activity.ID, package.Data.ID));
        PayUnheard(me => me.World.Get<Activity>().RequestGrowthFundOrder(me, fund.Activity.ID, fund.Data.ID));
        ComeBack();
        Tap("福利", "领奖励", "确定", "蟠桃盛宴");
        Assert.Equal((gems + 500 + 300, "1/1"), (Gems, Task("瑶池礼包").ProgressStr));
        TheServerAgrees();
    }

    [Fact]
    public void A_payment_credits_the_highest_open_tier_also_after_a_second_login()
    {
        Enter();
        ComeBack();
        bool[] Reached() => [Task("初入江湖礼包").CanGetReward, Task("崭露头角礼包").CanGetReward, Task("名动四方礼包").CanGetReward];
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
        string Claim(string name) => other.Refused("Activity.GetTaskReward", Task(name).Activity.ID, Task(name).Data.ID);
        Assert.Equal("任务尚未完成！", Claim("30级礼包"));
        Assert.Equal("任务尚未开启", Claim("达到10级"));
        other.Ask("Activity.GetTaskReward", Task("10级礼包").Activity.ID, Task("10级礼包").Data.ID);
        Assert.Equal("奖励已领取！", Claim("10级礼包"));
        Claim("瑶池礼包");
        other.Refused("Activity.SetTaskStat", Task("成长基金").Activity.ID, $"{Task("成长基金").Data.ID}_GrowthFund", 1);
        other.Refused("Activity.GetTaskReward", Task("成长基金").Activity.ID, Task("20级礼包").Data.ID);
    }
}
