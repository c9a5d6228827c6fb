/*
 * Checks the idle side of the campaign: the chain of levels, income over time, boxes of spoils,
 * gifts, drops by the road, the map of levels and the ranking. Most tests begin at the board
 * through CampaignPlay.Begin, move the game's clock or send an event, and then compare the
 * client's numbers with the rates in the level's data. WaitForAnswers stands between a request and
 * the check of its result, because the callbacks come with the server's answer. Several tests end
 * with a new login to prove that client and server agree.
 */
namespace Tests.Campaign;

using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>
/// Shares its collection with the other tests of the static client, so that they run in turn.
/// </summary>
[Collection("client")]
public class IdleTests
{
    private static ModCampaign Campaign => Client.Campaign;

    [Fact]
    public void Every_level_can_be_played_and_follows_the_one_before()
    {
        using var game = new GameHost();
        game.Login();
        var count = 0;
        // Follows the links between the levels rather than their numbers, so a broken link ends
        // the loop early and shows in the count.
        for (var level = Campaign.Item(1001); level is not null; level = level.NextCampaign)
        {
            // The count goes up after it is used: the first level must be 1001 and the 120th 1120,
            // without a gap.
            Assert.Equal(1001 + count++, level.Data.MapID);
            Assert.True(Scenes.CanLoad(level.Data.SceneName), level.Data.SceneName);
            Assert.All([true, false], isBoss => Assert.NotEmpty(level.Data.GetEnemyList(isBoss)));
            Assert.All(level.LevelData!.Enemies, enemy => Assert.NotEqual(AppearMode.ApproachToHero, enemy.AppearMode));
            Assert.Contains(level.Data.GetDropItems(DisplayDropType.Normal), drop => drop.Min > 0);
            // The power asked for must rise strictly. The first level is compared with 0.
            Assert.True(level.Data.BattlePoint > (level.PrevCampaign?.Data.BattlePoint ?? 0));
        }
        Assert.Equal(120, count);
    }

    [Fact]
    public void Behind_a_menu_the_fight_goes_on_unseen_unheard_and_unhurt_and_fills_the_box()
    {
        using var game = CampaignPlay.Begin(12);
        // Shows that the camera was on, so that finding it off later is the menu's doing.
        Assert.True(BrsCamera.Instance.Cam.IsEnabled);
        game.Tap("主城");
        // Each call listens for a new wave, so two in a row prove that the fight goes on and
        // doesn't merely finish.
        game.SeeAWaveEnd();
        game.SeeAWaveEnd();
        Assert.False(BrsCamera.Instance.Cam.IsEnabled || UI.HUD.Host.Active);
        Assert.True(AudioController.Instance!.asGameSfx.isMuted);
        // Looks through the sources themselves too, as the flag alone wouldn't show one that still
        // plays. The hero list can have empty places, hence the null checks.
        Assert.DoesNotContain(GameManager.ins.Host.Parent!.AllBelow<AudioSource>()
            .Concat(Hero.HeroList.SelectMany(hero => hero?.AllBelow<AudioSource>() ?? [])),
            source => source is { IsEnabled: true, isMuted: false });
        Assert.All(GameModeCampaign.Ins!.GetAliveHero(), hero => Assert.Equal(hero.characterHealth.HPMax, hero.characterHealth.HP));
        Assert.True(Campaign.KillEnemyProgress > 0);
    }

    [Theory]
    [InlineData(1001)]
    [InlineData(1012)]
    public void A_new_level_tells_all_its_rates(int last)
    {
        using var game = CampaignPlay.Begin(12);
        var tip = AdventurePlayBoard.instance!.smallHookTip;
        tip.Show(Campaign.Item(last)!, Campaign.Item(last + 1)!);
        Assert.Equal("金币 经验 活力", string.Join(' ', tip.rates.AllBelow<ValueLine>().Select(line => line.caption.Value)));
    }

    [Fact]
    public void Time_away_is_paid_once_at_the_rates_of_the_level()
    {
        using var game = CampaignPlay.Begin(30);
        var (level, gold) = (Campaign.GetNowHookCampaign()!.Data, Client.Me.Gold.NowValue);
        game.Time.Advance(TimeSpan.FromHours(8));
        game.Play(3);
        List<HookRewardInfo> paid = [];
        // Both claims go out before an answer is awaited, so the second can't rely on what the
        // first has changed in the client.
        for (int i = 0; i < 2; i++) Campaign.GetHookReward(0, (_, reward, _) => paid.Add(reward!));
        game.WaitForAnswers();
        // Eight hours are 480 minutes. The first claim takes them all and leaves 0 for the second.
        Assert.Equal([480L * level.GoldPerMinute, 0], paid.Select(reward => reward.GetGold));
        Assert.Equal([true, false], paid.Select(reward => reward.RewardList.Count > 0));
        Assert.Equal(gold + paid[0].GetGold, Client.Me.Gold.NowValue);
        game.AgreesWithServer();
    }

    [Fact]
    public void Going_to_another_level_leaves_what_was_earned_on_the_last()
    {
        using var game = CampaignPlay.Begin(30);
        // He goes down to the first level and then up to the open one, so a change of rates in
        // both directions is covered.
        foreach (var map in new[] { 1001, 1030 })
        {
            game.Time.Advance(TimeSpan.FromHours(3));
            game.Play(3);
            // Read before the move, so that it holds what was earned at the old level's rates.
            var earned = Income();
            Campaign.Item(map)!.StartGame();
            game.Until(() => Campaign.NowHook == map);
            Assert.Equal(earned, Income());
            // From here on the new level's rate applies.
            Assert.Equal(Campaign.Item(map)!.Data.StaminaPerMinute, Client.Me.Stamina.RestoreValue);
        }
        game.AgreesWithServer();

        static (long, long, long) Income() => (Client.Me.Gold.NowValue, Client.Me.Level.NowValue, Client.Me.Stamina.NowValue);
    }

    [Fact]
    public void A_scroll_buys_an_hour_as_often_as_the_day_allows()
    {
        using var game = CampaignPlay.Begin(30);
        var (scroll, gold, stamina) = (Client.Item.FindItemByType(ItemType.SweepTicket)!, Client.Me.Gold.NowValue, Client.Me.Stamina.NowValue);
        // Both are kept from before the use, as the use changes the first and exhausts the day's
        // allowance.
        var (scrolls, limit) = (scroll.NowAmount, Campaign.UseSpeedUpLimit);
        game.Tap("快速战斗");
        game.Tap("最大");
        game.Tap("取消");
        game.Tap("使用");
        game.See("闯荡收获");
        Assert.Equal((scrolls - limit, 0), (scroll.NowAmount, Campaign.RemainSpeedUpTimes));
        var perMinute = Campaign.GetNowHookCampaign()!.Data;
        // Each scroll is worth 60 minutes at the rates of the idle level, so three would bring 180
        // minutes of gold and stamina.
        Assert.Equal((gold + 60 * limit * perMinute.GoldPerMinute, stamina + 60 * limit * perMinute.StaminaPerMinute),
            (Client.Me.Gold.NowValue, Client.Me.Stamina.NowValue));

        // It starts as null so that a missing answer fails the check as well as a success does.
        bool? again = null;
        Campaign.GetNowHookCampaign()!.SpeedUp(1, (success, _, _) => again = success);
        game.WaitForAnswers();
        Assert.False(again);
        game.AgreesWithServer();
    }

    [Fact]
    public void Boxes_that_are_refused_are_kept_and_open_later()
    {
        using var game = CampaignPlay.Begin(30);
        game.Time.Advance(TimeSpan.FromHours(1));
        // The first 1.25 makes one box and leaves 0.25. With the second that is 1.5, so another
        // box and 0.5 left.
        Campaign.GmAddProgress(1.25f);
        Campaign.GmAddProgress(1.25f);
        // What was too much for a box is the beginning of the next.
        Assert.Equal(2, Campaign.BoxCount);
        // The upper bound leaves room for what the running fight adds in the meantime.
        Assert.InRange(Campaign.ProgressPercentage, 0.5f, 0.6f);
        game.WaitForAnswers();
        Assert.True(Campaign.NotifyMark);
        // Boxes that wait must be collected before he enters another level.
        Assert.Equal(CampaignEnterState.NeedGetRewards, Campaign.Item(1030)!.GetEnterState());

        // Without a level to take drops from, the server can't fill them.
        game.Edit(state => state["Campaign"]!["NowHook"] = 7);
        game.Tap("spoilsBox");
        game.WaitForAnswers();
        Assert.Equal(2, Campaign.BoxCount);

        // With a real level back in place, the same tap that was refused now empties both boxes.
        game.Edit(state => state["Campaign"]!["NowHook"] = 1029);
        game.Tap("spoilsBox");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_GetItem);
        Assert.Equal(0, Campaign.BoxCount);
        game.AgreesWithServer();
    }

    [Fact]
    public void Spoils_without_room_are_shown_and_wait_in_a_mail()
    {
        using var game = CampaignPlay.Begin(30);
        // The bags must be full before the box is opened, or nothing would have to go by mail.
        game.FillBags();
        game.Time.Advance(TimeSpan.FromHours(1));
        Campaign.GmAddProgress(1);
        game.WaitForAnswers();
        game.Tap("spoilsBox");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_GetItem);
        Client.Mailbox.FetchMailList(null);
        game.WaitForAnswers();
        // Single fails if the spoils were split over two such mails or sent twice.
        var sent = Client.Mailbox.GetMailList().Single(mail => mail.Title == "背包已满").Attachment;
        Assert.All(sent, line => Assert.Contains(GetItemDialog.Rewards, shown => (shown.Data, shown.Amount) == (line.Data, line.Amount)));
    }

    [Fact]
    public void Gifts_come_by_the_clock_and_the_next_cycle_leaves_no_dot_behind()
    {
        using var game = CampaignPlay.Begin(30);
        var gifts = Campaign.GetRewardInfoList();
        bool? early = null;
        // No time has passed yet, so the server must refuse even the first gift.
        gifts[0].GetReward((success, _) => early = success);
        game.WaitForAnswers();
        Assert.False(early);

        // The longest waiting time makes the whole row of gifts ready at once.
        game.Time.Advance(TimeSpan.FromSeconds(Campaign.MaxOnlineRewardTime));
        game.Until(() => Campaign.OnlineRewardNotify);
        // Listening must begin before the claims, since only later events are collected.
        var claims = game.Heard(EventEnum.Game_Campaign_GetHookBoxReward);
        gifts.ForEach(gift => gift.GetReward(null));
        game.Play(3);
        Assert.Equal(gifts.Count, claims.Count);
        // The list is fetched again after the last claim, when a new cycle has begun and its gifts
        // are still counting.
        Assert.All(Campaign.GetRewardInfoList(), gift => Assert.Equal(RewardState.Doing, gift.State));
        Assert.False(Campaign.OnlineRewardNotify);
    }

    [Fact]
    public void What_drops_by_the_road_can_be_picked_up_and_nothing_else()
    {
        using var game = CampaignPlay.Begin(30);
        bool? gems = null;
        // This item hasn't fallen, so the server must refuse it though the client asks.
        Campaign.GetDropReward([new ItemAmount(102, 1)], (success, _) => gems = success);
        game.WaitForAnswers();
        Assert.False(gems);

        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_RandomDropReward, 30403, 2);
        // The drop only lies by the road so far. The amount grows when the box is tapped.
        var before = Client.Item.Item(30403)!.NowAmount;
        game.Tap("dropBox");
        game.Until(() => !GameHost.IsShown("DropBoxList"), 5);
        Assert.Equal(before + 2, Client.Item.Item(30403)!.NowAmount);
    }

    [Fact]
    public void Every_box_of_a_large_drop_can_be_picked_up_also_from_the_next_chapter_but_no_more_than_fell()
    {
        using var game = CampaignPlay.Begin(37);
        // The target is worked out before the drop: what he owns now plus the 5 that will fall.
        var (potion, fallen) = (Client.Item.Item(30403)!, Client.Item.Item(30403)!.NowAmount + 5);
        // Set before the event, so that the limit already holds when the drop is laid out.
        AdventurePlayBoard.instance!.GetBelow<DropReward>()!.maxBoxCount = 2;
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_RandomDropReward, potion.ID, 5);
        // He moves on while the boxes still lie there, and they must remain his to take.
        Campaign.Item(1037)!.StartGame();
        game.Until(() => Campaign.NowHook == 1037);
        for (int box = 0; box < 3; box++)
        {
            game.Tap("dropBox");
            game.WaitForAnswers();
        }
        Assert.Equal(fallen, potion.NowAmount);

        // All five have been taken, so one more potion is refused, just like an item that never
        // fell.
        foreach (var more in new[] { potion.ID, 30300 }) Campaign.GetDropReward([new ItemAmount(more, 1)], (success, _) => Assert.False(success));
        game.WaitForAnswers();
    }

    /// <summary>
    /// Boxes of 5 are filled in turn and the last takes the rest: 11 is 5 5 1, and 19 leaves 9. At
    /// 20 the pieces are spread almost evenly instead.
    /// </summary>
    [Theory]
    [InlineData(5, "5")]
    [InlineData(11, "5 5 1")]
    [InlineData(19, "5 5 9")]
    [InlineData(20, "7 7 6")]
    public void A_drop_fills_one_box_after_the_other(int amount, string boxes)
    {
        using var game = CampaignPlay.Begin(12);
        var drops = AdventurePlayBoard.instance!.GetBelow<DropReward>()!;
        drops.SetData(new ItemAmount(30403, amount));
        // Hidden boxes stay in the list, so only the active ones are read.
        Assert.Equal(boxes, string.Join(' ', drops.DropBoxList.Where(box => box.Host.Active).Select(box => box.ComIcon.labAmount!.Value)));
    }

    [Fact]
    public void The_map_leads_to_open_levels_only()
    {
        using var game = CampaignPlay.Begin(14);
        game.Tap("选择关卡");
        game.Until(() => GameHost.IsShown("1015"));
        // Searches the dialog anew at each call, so it also finds rows that appear after a change
        // of chapter. A missing or doubled row fails.
        AdventureLevelItem Row(int id) => UI.Dialog.Host.AllBelow<AdventureLevelItem>().Single(row => row.Host.Name == $"{id}");
        Assert.Equal(Row(1015).drops.Children.Count, Campaign.Item(1015)!.Data.GetDropItems(DisplayDropType.All).Count);
        // At level 14 he has beaten 1013, so 1014 is open and 1015 still locked.
        Row(1015).EnterGameLevel();
        game.See("此关卡尚未解锁");
        UI.Dialog.Host.AllBelow<ChapterIconItem>().Single(island => island.Type == ChapterIconType.Last1).BtnShowChapter();
        game.Until(() => GameHost.IsShown("1001"));
        Row(1001).EnterGameLevel();
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Menu_FightPrepare);
        FightPrepareBoard.instance!.SaveTeam();
        game.Until(() => Campaign.NowHook == 1001 && UI.Dialog.IsOnTop(UIType.Menu_AdventurePlay));
        // The preparation must have left the stack, or closing the board would lead back to it.
        Assert.DoesNotContain(UI.Dialog.DialogStack, entry => entry.Menu == UIType.Menu_FightPrepare);
    }

    [Fact]
    public void The_board_of_ranks_puts_the_further_player_first()
    {
        using var game = CampaignPlay.Begin(14);
        game.Join(level: 40);
        List<IPlayerLeader> board = [];
        Client.Leaderboard.GetCampaignLeaderBoard((_, rows) => board = rows!);
        game.WaitForAnswers();
        // The player who joined at level 40 has beaten 1039 and stands before the own 1013.
        Assert.Equal([1039, 1013], board.Cast<CampaignLeaderInfo>().Select(row => row.ClearLevel));
        // Places are counted from 1, so the second row is place 2.
        Assert.Equal(2, ModLeaderboard.OwnPlace(board));
    }
}
