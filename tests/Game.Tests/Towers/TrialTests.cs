/*
 * Plays the trials, levels fought in waves with chests on the way, from the board to the result
 * and on to the sweeps. Enter opens a level's chapter and sets out, and ReachWave then clears
 * waves until the wanted one. Tests end a fight by time, by death or by quitting, and check the
 * dialogs as well as the state of the level. Others move the clock to see when chapters open, ask
 * the server directly, or turn the carousel's items without any login.
 */
namespace Tests.Towers;

using System.Text.Json.Nodes;
using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Campaign;

[Collection("client")]
public class TrialTests
{
    /// <summary>
    /// Finds the level's entry by its map name, so its chapter must be open and the account strong
    /// enough. The mode is returned once the fight's scene has loaded.
    /// </summary>
    private static GameModeTrial Enter(GameHost game, int id = 3001)
    {
        var level = Client.Trial.Item(id)!;
        TrialsLevelBoard.Show(level.Data.Chapter);
        game.Tap(level.Data.MapName);
        game.Tap("挑战");
        game.SetOut(GameMode.Trial);
        return GameModeTrial.Ins!;
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    public void The_first_wave_is_met_within_seconds_also_on_a_slow_machine(float frame)
    {
        using var game = TowerPlay.Begin(60);
        var fight = Enter(game, 3003);
        // The step stands for the machine's frame time. At 0.3 the limit of 8 leaves some 26
        // steps, so whatever needs a fixed number of frames fails here first.
        game.Until(() => fight.State == CampaignGameState.Fight, 8, step: frame);
    }

    /// <summary>
    /// Returns as soon as the wave's number is reached, when its enemies may not stand yet. Each
    /// round waits until the whole wave is active before killing it; Kill skips those already gone,
    /// so a round that repeats a wave does no harm.
    /// </summary>
    private static void ReachWave(GameHost game, GameModeTrial fight, int wave)
    {
        while (fight.CurrentWave < wave)
        {
            game.Until(() => fight.State == CampaignGameState.Fight && fight.WaveEnemies.TrueForAll(enemy => enemy.Host.Active));
            TowerPlay.Kill(fight.WaveEnemies);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fight_waits_for_a_player_who_has_turned_away(bool isMinimised)
    {
        using var game = TowerPlay.Begin(13);
        var fight = Enter(game, 3101);
        game.Until(() => fight.State == CampaignGameState.Fight);
        if (isMinimised) World.RaisePaused(true);
        else World.RaiseFocusLost();
        int left = fight.SecondsLeft;
        game.Play(3);
        if (isMinimised) World.RaisePaused(false);
        // Coming back is not enough: the clock must stand still until the player taps to go on.
        game.Play(1);
        Assert.Equal(left, fight.SecondsLeft);
        game.Tap("继续战斗");
        game.Until(() => fight.SecondsLeft < left, 3);
        game.Tap("btnPause");
        game.See("战斗已暂停");
        // The pause by button has its own screen, which must not offer to leave the fight.
        Assert.False(GameHost.IsShown("退出战斗"));
    }

    [Fact]
    public void A_team_of_the_opening_level_wins_and_each_chest_pays_once_and_sweeps_use_the_plays_up()
    {
        using var game = TowerPlay.Begin(13);
        var (level, pill) = (Client.Trial.Item(3101)!, Client.Item.Item(30401)!);
        var (pills, gems, entries) = (pill.NowAmount, Client.Me.Gem.Amount, game.Heard(EventEnum.Game_Trial_Enter));
        var fight = Enter(game, 3101);
        // Chests vary in content, so the amount is read from the level after setting out instead
        // of being written down here.
        var inFirstChest = level.Rewards[0].Items[0].Amount;
        game.Until(() => fight.CurrentWave == 2);
        game.Tap("2波");
        game.See("试炼奖励");
        game.Tap("确定");
        game.See("试炼完成", level.Data.Time);
        // The first chest was claimed during the fight, so the win must open the rest without
        // paying this one again.
        Assert.Equal(pills + inFirstChest, pill.NowAmount);
        Assert.True(level.Rewards.TrueForAll(box => box.Opened) && Client.Trial.Item(3102)!.Unlocked);
        Assert.Equal([3101, TrialType.Supply], Assert.Single(entries));
        game.Tap("点击任意位置继续");
        game.ComeBackTo(UIType.Menu_TrialsLevel);

        game.Tap("经验泉·一");
        game.Tap("扫荡");
        game.Tap("最大");
        game.Tap("btnSweep");
        game.See("试炼扫荡获得");
        // Two sweeps, each with four to six in its first chest.
        Assert.InRange(pill.NowAmount - pills - inFirstChest, 8, 12);
        pills = pill.NowAmount;
        game.LoginAgain();
        Assert.Equal((gems - 20, pills), (Client.Me.Gem.Amount, Client.Item.Item(30401)!.NowAmount));
        // The fight and the two sweeps together have used up the day's plays.
        Assert.Equal(CampaignEnterState.Limited, Client.Trial.Item(3101)!.GetEnterState());
    }

    [Theory]
    [InlineData("quit")]
    [InlineData("fall")]
    [InlineData("time")]
    [InlineData("fall while asked")]
    public void However_it_is_lost_it_ends_once_with_the_chests_that_were_reached(string how)
    {
        using var game = TowerPlay.Begin(20);
        var fight = Enter(game);
        ReachWave(game, fight, 3);
        // In "fall while asked" the heroes die while the question is open and the player still
        // confirms, so two ends compete for one result.
        if (how is "quit" or "fall while asked") game.Tap("退出");
        if (how.StartsWith("fall", StringComparison.Ordinal)) TowerPlay.Kill(Hero.HeroList);
        if (how is "quit" or "fall while asked") game.Tap("确定");
        if (how == "time")
        {
            fight.gameManager.HoldGame();
            // One second more than is left, in coarse steps, takes the fight past its time.
            game.Play(fight.SecondsLeft + 1, step: 0.3f);
        }
        game.See("战败");
        // Gives a second end time to appear; the stack must then hold one finish dialog and
        // nothing else.
        game.Play(5);

        Assert.Equal([UIType.Dialog_TrialFinish], UI.Dialog.CurrentStack.DialogList);
        Assert.Equal((false, 1, 0), (fight.TrialInfo.IsWin, fight.TrialInfo.GotReward, fight.TrialInfo.Team.ActualCount));
        game.Tap("再次挑战");
        game.ComeBackTo(UIType.Menu_TrialsLevel);
    }

    [Fact]
    public void A_way_to_grow_stronger_leads_from_the_defeat_to_its_screen()
    {
        using var game = TowerPlay.Begin(20);
        Enter(game);
        TowerPlay.Kill(Hero.HeroList);
        game.See("战败");
        // Sets the guide itself, so that the test does not depend on which ones the defeat screen
        // offers.
        ShownElements.Find("gotoButtons").First().Get<DefeatGuide>()!.SetData(Client.Guide.GuideList.Find(guide => guide.Name == "英雄升级"));
        game.Tap("英雄升级");
        game.ComeBackTo(HeroListBoard.ThisInfo.Type);
        // Checked again after a while, since a late return from the fight could put another menu
        // on top.
        game.Play(1);
        Assert.True(UI.Dialog.IsOnTop(HeroListBoard.ThisInfo.Type));
    }

    [Fact]
    public void An_end_that_the_server_refuses_leads_back_to_the_levels()
    {
        using var game = TowerPlay.Begin(20);
        Enter(game);
        // With its record of fights gone the server refuses the end, and no result screen can be
        // expected.
        game.OnServer(me => me.Private.Remove("Fights"));
        TowerPlay.Kill(Hero.HeroList);
        game.ComeBackTo(UIType.Menu_TrialsLevel);
    }

    /// <summary>
    /// Begin leaves the clock on Sunday at 12:00, and the test advances it by days * 24 + hour -
    /// 12. The first case gives 39 hours, Tuesday 03:00, which still counts as Monday because the
    /// game's day changes at 05:00; the next opening is Wednesday 05:00, 26 hours later. Two hours
    /// on, the chapter is closed with 24 hours to go. Saturday 10:00 is 19 hours before Sunday
    /// 05:00.
    /// </summary>
    [Theory]
    [InlineData(2, 3, true, 26)]
    [InlineData(2, 5, false, 24)]
    [InlineData(6, 10, false, 19)]
    public void A_chapter_follows_the_day_of_the_game_on_both_sides(int daysAfterSunday, int hour, bool isOpen, int hoursToNextOpening)
    {
        using var game = TowerPlay.Begin(20);
        game.Time.Advance(TimeSpan.FromHours(daysAfterSunday * 24 + hour - 12));
        game.LoginAgain();
        var chapter = Client.Trial.GetChapter(1)!;
        // Rounded to whole hours, because the login itself takes some time.
        Assert.Equal((isOpen, hoursToNextOpening), (chapter.TodayCanEnter, (int)Math.Round(chapter.SecondsToOpening / 3600.0)));

        var other = game.Join(20);
        other.Ask("Trial.SetTeam", other.Snapshot["Campaign"]!["Team"]!.DeepClone());
        if (isOpen)
        {
            other.Ask("Trial.Start", 3001);
            return;
        }
        Assert.Equal("章节今日不开启", other.Refused("Trial.Start", 3001));
        // An item's sources lead to the levels on any day.
        TrialsLevelBoard.Show(chapter);
        game.Tap(chapter.Trials[0].Data.MapName);
        game.Tap("挑战");
        game.Tap("开始战斗");
        game.See("章节今日不开启");
    }

    [Fact]
    public void The_server_holds_to_the_rules()
    {
        using var game = TowerPlay.Begin(1);
        var player = game.Join(30);
        Assert.Equal("请至少选择一名英雄！", player.Refused("Trial.Start", 3002));
        // The snapshot's heroes are keyed by ID as text, while the request takes numbers, so the
        // keys are parsed.
        player.Ask("Trial.SetTeam", new JsonArray([.. player.Snapshot["Hero"]!.AsObject().Take(5).Select(hero => (JsonNode)int.Parse(hero.Key))]));
        Assert.Equal("有英雄不符合试炼要求！", player.Refused("Trial.Start", 3401));
        Assert.Equal("侠士等级不足", player.Refused("Trial.Start", 3003));
        Assert.Equal("需要首先通关此关卡", player.Refused("Trial.Sweep", 3002, 1));
        Assert.Equal("今日次数已用完！", player.Refused("Trial.Sweep", 3001, 9));
        Assert.Equal("战斗尚未开始！", player.Refused("Trial.End", 3002, 5));

        player.Ask("Trial.Start", 3002);
        // A started fight belongs to its level: ending another one is refused and leaves this one
        // open.
        Assert.Equal("战斗尚未开始！", player.Refused("Trial.End", 3001, 5));
        Assert.Equal("宝箱无法开启！", player.Refused("Trial.GetReward", 3002, 1, 3));
        // Chest 1 is refused at 3 and granted at 4, and then not a second time.
        player.Ask("Trial.GetReward", 3002, 1, 4);
        Assert.Equal("宝箱无法开启！", player.Refused("Trial.GetReward", 3002, 1, 4));
        // This refusal must not use the fight up, for the next line ends it with 5 and wins.
        player.Refused("Trial.End", 3002, 6);
        Assert.True((bool)player.Ask("Trial.End", 3002, 5)[0]!["IsWin"]!);
        Assert.Equal("战斗尚未开始！", player.Refused("Trial.End", 3002, 5));
    }

    [Fact]
    public void A_carousel_turns_round_and_follows_a_drag()
    {
        using var game = new GameHost();
        var items = Enumerable.Range(0, 3).Select(slot =>
        {
            var host = new SceneObject($"{slot}") { LocalPosition = new(0, 0, 100 * slot) };
            var item = host.Add<TrialsMoveItem>();
            item.curIndex = slot;
            World.Enter(host);
            return item;
        }).ToList();
        // Applies one move to all the items, waits until they rest and rounds their depths to
        // tens, so small remainders of the motion do not matter. The calls below build on each
        // other.
        IEnumerable<int> DepthsAfter(Action<TrialsMoveItem> move)
        {
            items.ForEach(move);
            game.Until(() => !items.Exists(item => item.IsMove));
            return items.ConvertAll(item => (int)MathF.Round(item.Host.LocalPosition.Z / 10) * 10);
        }
        // Each item goes one slot nearer and the nearest wraps round to the back: 0, 100, 200
        // become 200, 0, 100.
        Assert.Equal([200, 0, 100], DepthsAfter(item => item.MoveItem(isRight: false, 0)));
        // Half a slot the other way: 0 goes to 50 and 100 to 150, while 200 is halfway to 0, at
        // 100.
        Assert.Equal([100, 50, 150], DepthsAfter(item => item.MoveItemDown(0.5f)));
        // Finishes the turn that the drag began, which brings the items back to their first
        // depths.
        Assert.Equal([0, 100, 200], DepthsAfter(item => item.MoveItemUp(isBack: false)));
    }
}
