/*
 * Checks the rewards that a player fetches day by day: the sign-in calendar, chests, the money
 * tree and the turntable. Amounts are read before the taps and compared after them. Skip moves the
 * clock on from noon of 14 May over waits and day changes, and TheServerAgrees logs in again to
 * show that the server holds the same. Where a rule must hold without the client's own checks, a
 * second player sends the requests directly.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;
using LocalServer.Modules;

[Collection("client")]
public sealed class DailyRewardTests : Customer
{
    private static SignInState StateOf(int day) => Client.SignIn.SignInList![day].GetState();

    [Fact]
    public void Signing_in_pays_the_double_and_opens_one_missed_day()
    {
        Enter();
        var gift = Client.SignIn.TodaySignInData!.Reward;
        var (missed, owned, gems) = (Client.SignIn.SignInList![9].Reward, gift.Data!.NowAmount, Gems);
        int ofMissed = missed.Data!.NowAmount;
        Assert.Equal(SignInState.NotToday, StateOf(9));
        Tap("签到", "今日签到", "确定");
        Assert.Equal((owned + 2 * gift.Amount, false), (gift.Data.NowAmount, Client.SignIn.NotifyMark.IsNotify));
        Tap("9天", "确定", "确定");
        // With today signed and the 9th bought back for 20 gems, the count equals the day of the
        // month, 14, so no gap is left.
        Assert.Equal((gems - 20, 14, 2), (Gems, Client.SignIn.SignInCount, Client.SignIn.LeftRemedyCount));
        Assert.Equal(ofMissed + missed.Amount, missed.Data.NowAmount);
        TheServerAgrees();
        Assert.Equal(SignInState.AlreadySignIn, StateOf(9));
    }

    [Fact]
    public void After_signing_in_the_button_names_the_double_that_it_still_offers()
    {
        Enter(level: 3);
        Tap("签到", "今日签到", "确定");
        Assert.Equal("VIP2双倍", Newest.Of<SignInDialog>()!.txtToday.Value);
        Tap("imgTodayImage");
        Game.See("充值");
    }

    [Fact]
    public void A_date_is_paid_once_across_the_day_line_and_a_new_month_starts_afresh()
    {
        Enter();
        var other = Game.Join(level: 60);
        Client.SignIn.ContinuedRewardList![3].GetSignInReward((_, _) => { });
        // Noon plus 14 hours is 02:00 on 15 May, and the 4 hours skipped below lead to 06:00 of
        // the same date, where a second sign-in must be refused.
        Skip(14);
        Tap("签到", "今日签到", "确定", "btnClose");
        other.Ask("SignIn.SignIn");
        Skip(4);
        Assert.False(Client.SignIn.CanSignIn);
        Assert.Equal("今日已签到！", other.Refused("SignIn.SignIn"));
        // The arguments are month and day. Day 14 is refused both before and after day 9 is made
        // good, so the refusal does not hang on that gap.
        other.Refused("SignIn.RemedySignIn", 5, 14);
        other.Ask("SignIn.RemedySignIn", 5, 9);
        other.Refused("SignIn.RemedySignIn", 5, 14);
        other.Refused("SignIn.GetSignInReward", 23);

        int total = Client.SignIn.TotalSignInCount;
        // From 06:00 on 15 May, 17 days lead to 06:00 on 1 June, a month of 30 days. The month's
        // count starts again at 1 while the total goes on.
        Skip(17 * 24);
        Tap("签到", "今日签到", "确定");
        Assert.Equal((30, 1, total + 1), (Client.SignIn.SignInList!.Count, Client.SignIn.SignInCount, Client.SignIn.TotalSignInCount));
        Assert.Empty(Client.SignIn.RewardedPackages);
        Assert.Contains(30, Client.SignIn.ContinuedRewardList!.Keys);
    }

    [Fact]
    public void At_midnight_the_open_calendar_offers_the_next_gift()
    {
        Enter();
        Tap("签到");
        Skip(13);
        var calendar = Newest.Of<SignInDialog>()!;
        Assert.Equal(Client.SignIn.SignInList![15].Reward.Data, calendar.todayIcon.data);

        // Leads from 01:00 on 15 May to 01:00 on 31 May, the last day of the month, with the same
        // calendar still open.
        Skip(16 * 24);
        Tap("今日签到", "确定");
        // On this device the new month begins a little too early.
        Client.System.TimeOffset += 8;
        // The step is measured on the client's own shifted clock, so it lands on the client's
        // midnight.
        Game.Time.Advance(new DateTime(2030, 6, 1) - Client.System.NowTime);
        Game.Play(20, step: 0.5f);
        Settle();
        Assert.Equal((30, 0), (calendar.scrollContent.AllBelow<SignInItem>().Count(), Client.SignIn.SignInCount));
        Assert.Equal(SignInState.CanSign, StateOf(1));
        Assert.Equal("今日签到", calendar.txtToday.Value);
    }

    /// <summary>
    /// IsChestNotify tells of the free slot at both levels; the mark that is shown also needs level
    /// 52.
    /// </summary>
    [Theory]
    [InlineData(51, false)]
    [InlineData(52, true)]
    public void A_free_slot_has_its_dot_as_soon_as_the_mansions_terrace_is_open(int level, bool hasDot)
    {
        Enter(level);
        Assert.True(Client.Chest.IsChestNotify);
        Game.Play(3);
        Assert.Equal(hasDot, Client.Chest.NotifyMark.IsNotify);
    }

    [Fact]
    public void A_chest_opens_after_its_wait_or_for_fewer_and_fewer_keys()
    {
        const int GoldKey = 31703;
        Enter();
        var (first, second, keys) = (Client.Chest.Item(1)!, Client.Chest.Item(2)!, Amount(GoldKey));
        Tap("宝箱", "放入木匣", "放入玉匣");
        Assert.Equal(4, second.OpenNowCost);
        // After 6.5 hours the first chest is done and opens without keys, while the second has
        // come down from 4 keys to 2. Both openings together therefore cost 2 keys.
        Skip(6.5);
        Assert.Equal(("解锁完毕", 2), (first.OpenTimeDesc, second.OpenNowCost));
        Tap("开启");
        Game.See("确定");
        Assert.Equal(3, Newest.Of<ChestItemDialog>()!.itemPos.AllBelow<ChestGoodsItem>().Count());
        Tap("确定", "立即开启");
        Assert.Equal((keys - 2, false, false), (Amount(GoldKey), first.HasChest, second.HasChest));
        TheServerAgrees();

        var other = Game.Join(level: 30);
        Assert.Equal("60级或VIP6开启", other.Refused("Chest.PutIn", 4, 1));
        other.Ask("Chest.PutIn", 1, 1);
        other.Refused("Chest.PutIn", 1, 1);
        Assert.Equal("宝箱尚未解锁！", other.Refused("Chest.Open", 1));
        other.Ask("Chest.OpenNow", 1);
        other.Refused("Chest.OpenNow", 1);
    }

    [Fact]
    public void Shakes_cost_what_was_shown_and_the_sum_ends_on_what_they_brought()
    {
        Enter();
        var tree = Client.MoneyTree;
        var (gems, gold, free, each) = (Gems, Amount(Gold), tree.RemainFreeShakeCount, tree.BaseCoinCount);
        MoneyTreeDialog.Show();
        Tap("连续使用");
        // The four shakes beyond the free ones cost 110 gems in all. The free ones form a batch of
        // their own, which is why the batch figures below cover only those.
        MoneyTreeContinueDialog.instance!.ChangeShakeCount(free + 4, isMax: false);
        Game.See("x110");
        Assert.Equal((free, free * each), (tree.BatchUseCount, tree.GetBatchCointCount));
        Tap("使用");
        Game.Play(5);
        Assert.Equal((gems - 110, each), (Gems, tree.Info.Logs[0].Gold));
        Assert.Equal($"{Amount(Gold) - gold}", Newest.Of<MoneyTreeDialog>()!.txtAccumulatedGold.Value);
        TheServerAgrees();
        Assert.Equal(40, tree.CostGemOfShake);

        var other = Game.Join(level: 60);
        foreach (int count in (int[])[0, -1, 1000]) other.Refused("Gold.Shake_Pay", count);
        // 06:00 on the next day brings the free shakes back and clears the sum.
        Skip(18);
        Assert.Equal((free, 0), (Client.MoneyTree.RemainFreeShakeCount, Client.MoneyTree.Info.AccumulatedGold));
    }

    [Fact]
    public void The_light_stops_on_the_prize_and_leaving_a_spin_blocks_nothing()
    {
        Enter();
        Tap("幸运转盘");
        // Several slots may hold the same item, so Distinct keeps one entry for each. The amounts
        // have to be read before the spin.
        var owned = Client.Turntable.ActivityInfo!.CanGetItems.Select(static slot => slot.Data!).Distinct().Select(static item => (item, item.NowAmount)).ToList();
        Tap("抽奖");
        var board = Newest.Of<TurnTableBoard>()!;
        board.CloseDialog();
        Game.See("大转盘正在转动中~请勿离开");
        // The prize is already in the client's amounts while the wheel turns, but what TopBoard
        // shows must not pass the old amount, or it would give the result away.
        Assert.Contains(owned, static before => before.item.NowAmount > before.NowAmount);
        Assert.All(owned, static before => Assert.InRange(TopBoard.Known(before.item), 0, before.NowAmount));
        Game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_GetItem);
        int slot = Client.Turntable.ActivityInfo!.GetItemIndex(GetItemDialog.Rewards.Single());
        // Slots lie 45 degrees apart, so for slot 2 the light has to stand at -90.
        Assert.Equal(0, Smoothing.Turn(-45 * slot, board.light.LocalAngles.Z), 0.1);

        Tap("确定", "抽奖");
        MainUI.Show();
        Tap("幸运转盘");
        // Two of six spins are used: the one watched to its end and the one left through
        // MainUI.Show, which must count as well.
        Game.See("剩余次数：4/6");
        TheServerAgrees();
    }

    [Fact]
    public void While_the_wheel_turns_no_other_activity_can_be_chosen()
    {
        Enter();
        Tap("活动", "幸运转盘", "抽奖");
        Game.Until(static () => Newest.Of<TurnTableBoard>()!.isLotterying);
        Assert.Null(ShownElements.Reach("招财猫"));
    }

    [Fact]
    public void The_turntable_keeps_to_the_vip_level_and_each_spin_for_money_is_made_once()
    {
        Enter();
        var turntable = Client.Turntable.ActivityInfo!.ID;
        var other = Game.Join(level: 60);
        for (int spin = 0; spin < 6; spin++) other.Ask("Turn.Turn", turntable);
        Assert.Equal("您的次数已用完！", other.Refused("Turn.Turn", turntable));

        Game.OnServer(me =>
        {
            me.AddPaidGems(5000);
            me.Today["Turn"] = 7;
        });
        PayUnheard(me => me.World.Get<TurnModule>().RequestOrder(me, turntable));
        // Another has waited since yesterday.
        Game.OnServer(me => me.PlaceOrder(me.World.Tables.Get("IAP", 1), "Turntable", $"{turntable}").IsPaid = true);
        ComeBack();
        // Each of these visits makes one spin for a waiting order without a tap on 抽奖. After two
        // visits both orders are used up, so the third finds the wheel at rest.
        for (int spin = 0; spin < 2; spin++)
        {
            Tap("幸运转盘");
            Game.See("获得奖励");
            Tap("确定", "主城");
        }
        Tap("幸运转盘");
        Assert.Equal((TurntableBuyState.SoldOut, false), (Client.Turntable.GetTurnState(), Newest.Of<TurnTableBoard>()!.isLotterying));
        TheServerAgrees();
    }
}
