/*
 * Plays the fight against a level's boss, called by hand or in an automatic run over several
 * levels, and checks what a win, a loss, a refusal or a lost answer leaves behind. Most tests
 * start from CampaignPlay.Begin, which for level 20 means that 1019 is beaten and 1020 is being
 * played. They call the boss, wait in MeetBoss until he and the heroes can be hurt, and settle the
 * fight by killing one side. AgreesWithServer restarts the game and logs in again, so it comes
 * last where it is used.
 */
namespace Tests.Campaign;

using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Tasks;
using Fault = LocalServer.Fault;

/// <summary>
/// The client and its dialogs are static, so these tests must not run beside others that use them.
/// xUnit runs the tests of one collection one after another.
/// </summary>
[Collection("client")]
public class BossTests
{
    private static ModCampaign Campaign => Client.Campaign;

    /// <summary>
    /// Makes the server refuse an action by taking away what it needs, while the client isn't told.
    /// For FightBoss that is the energy, so call it before the fight. Any other action loses the
    /// stored fights, so call it once the boss has been met.
    /// </summary>
    private static void Refuse(GameHost game, string action)
    {
        if (action == "FightBoss") game.OnServer(me => me.Energy(-Client.Me.AdventureValue.NowValue));
        else game.OnServer(me => me.Private.Remove("Fights"));
    }

    [Fact]
    public void A_win_pays_once_opens_the_next_level_and_leads_there()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        var (wins, gems) = (game.Heard(EventEnum.Game_Campaign_Win), Client.Me.Gem.Amount);
        Assert.False(Campaign.Item(1021)!.Unlocked);
        game.Tap("挑战大妖");
        game.MeetBoss();
        // This has to follow MeetBoss, which waits for a leader who can be hurt. The heroes then
        // win by fighting, hence the longer wait below.
        foreach (var hero in GameModeCampaign.Ins!.GetAliveHero()) hero.characterHealth.isNeverHurt = true;
        game.See("胜利", 60);

        // Single also proves that the win was announced only once.
        Assert.Equal([1020, 0, 3, false, false], Assert.Single(wins));
        Assert.Equal(gems + 10, Client.Me.Gem.Amount);
        Assert.Equal(UIType.Menu_AdventurePlay, UI.Dialog.CurrentMenu);
        game.Tap("确定");
        Campaign.Item(1021)!.StartGame();
        game.Until(() => Campaign.NowHook == 1021);
        game.SeeAWaveEnd();
        game.AgreesWithServer();
    }

    [Fact]
    public void Who_has_no_energy_for_the_boss_can_buy_some()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        Refuse(game, "FightBoss");
        // Refuse takes the client's present value off the server, so the client may be set to 0
        // only afterwards. The other way round it would take off nothing.
        Client.Me.AdventureValue.SetValue(0, Client.System.NowTimeStamp);
        game.Tap("挑战大妖");
        game.See("探索次数不足！");
        game.Until(() => UI.Dialog.IsOnTop(BuyAdvValueDialog.ThisInfo.Type));
        UI.Dialog.CloseUI();
        Assert.Equal(UIType.Menu_AdventurePlay, UI.Dialog.CurrentMenu);
    }

    [Fact]
    public void On_the_way_to_the_next_level_he_first_sees_what_the_win_has_brought()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        // The hour and the full progress leave spoils to collect, which the question at the end of
        // the test is about.
        game.Time.Advance(TimeSpan.FromHours(1));
        Campaign.GmAddProgress(1);
        game.Tap("挑战大妖");
        game.MeetBoss().characterHealth.Suicide();
        game.See("胜利");
        LevelUpDialog.Show(19, []);
        game.Tap("goNextButton");
        game.Until(() => UI.Dialog.IsOnTop(LevelUpDialog.ThisInfo.Type));
        game.Play(1);
        // No notice may come up while the level-up dialog still covers the board.
        Assert.Empty(NoticeTip.TipDatas);
        game.Tap("确定");
        game.See("是否领取当前战利品并进入下一关？");
    }

    [Fact]
    public void After_a_loss_the_team_stands_again_waits_and_can_still_win_three_stars()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        var losses = game.Heard(EventEnum.Game_Campaign_Fail);
        game.Tap("挑战大妖");
        game.Tap("退出");
        // The question whether to leave halts the fight until it is answered.
        Assert.Equal(0, Clock.TimeScale);
        game.Tap("确定");
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_Defeat));
        Assert.Single(losses);
        UI.Dialog.CloseUI();
        game.Tap("挑战大妖");
        game.See("等待挑战CD结束再来挑战吧！");

        // The wait after a loss must run out by itself before the boss can be called again.
        game.Until(() => Campaign.MazeCountTime == 0);
        Assert.Equal(5, GameModeCampaign.Ins!.GetAliveHero().Count);
        game.Tap("挑战大妖");
        game.MeetBoss().characterHealth.Suicide();
        game.See("胜利");
        Assert.Equal(3, Campaign.Item(1020)!.ClearRank);
    }

    [Fact]
    public void A_fallen_leader_costs_a_star_hands_over_and_comes_back_with_the_next_wave()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        game.Tap("挑战大妖");
        var boss = game.MeetBoss();
        Hero.HeroList[0]!.characterHealth.Suicide();
        // The next hero in the list takes over at once, without any time being played.
        Assert.True(Hero.HeroList[1]!.isControled);
        boss.characterHealth.Suicide();
        game.See("胜利");
        Assert.Equal(2, Campaign.Item(1020)!.ClearRank);
        // The fallen leader returns only with a new wave, so one has to end before the five are
        // counted.
        game.SeeAWaveEnd();
        Assert.Equal(5, GameModeCampaign.Ins!.GetAliveHero().Count);
    }

    /// <summary>
    /// The moments differ so that the call meets the wave in different states of its appearance.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.7f)]
    [InlineData(1.3f)]
    public void A_boss_called_in_the_middle_of_a_wave_is_the_only_one_left(float secondsIntoTheWave)
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        game.Until(() => GameModeCampaign.Ins!.State == CampaignGameState.Fight);
        game.Play(secondsIntoTheWave);
        Campaign.GetNowHookCampaign()!.FightBoss();
        var boss = game.MeetBoss();
        // What was left of the wave must be gone, or it would fight beside the boss.
        Assert.Equal([boss], Enemy.enemies);
    }

    [Theory]
    [InlineData("FightBoss")]
    [InlineData("GameWin")]
    public void A_refusal_is_never_shown_as_a_running_fight_and_ends_a_run(string action)
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        // The energy must be gone before the run starts, whereas a win can be refused only after
        // its fight has begun.
        if (action == "FightBoss") Refuse(game, action);
        Campaign.StartAutoFightBoss();
        FightBossBoard.Show(Campaign.GetNowHookCampaign());
        if (action == "GameWin")
        {
            var boss = game.MeetBoss();
            Refuse(game, action);
            boss.characterHealth.Suicide();
        }
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_AdventurePlay));
        Assert.False(Campaign.IsBusyWithBoss);
        Assert.Equal(1019, Campaign.ClearLevel);
        game.SeeAWaveEnd();
    }

    [Fact]
    public void A_run_crosses_into_another_chapter_and_a_new_day_and_shows_its_sum_once()
    {
        using var game = CampaignPlay.Begin(23, onNewLevel: true);
        // Both are read before the run, as the number of fights sets the expected end and the
        // scene must be the same afterwards.
        var (fights, scene) = (Campaign.VipAutoFightBossTotalTimes, Scenes.Current);
        Campaign.StartAutoFightBoss();
        FightBossBoard.Show(Campaign.GetNowHookCampaign());
        for (int i = 0; i < fights; i++)
        {
            // A win within the run must not show its own result, since the sum comes only after
            // the last.
            Assert.False(GameHost.IsShown("胜利"));
            game.MeetBoss().characterHealth.Suicide();
            // The date changes after the first win, and the remaining fights of the run must still
            // take place.
            if (i == 0) game.Time.Advance(TimeSpan.FromDays(1));
        }
        game.See("+" + Enumerable.Range(1023, fights).Sum(id => Campaign.Item(id)!.Data.FirstGold));
        game.See($"x{10 * fights}");
        // The run begins at 1023, so three fights would beat 1023 to 1025 and end at 1022 + 3. He
        // stays on the last beaten level instead of moving on.
        Assert.Equal((1022 + fights, 1022 + fights, false), (Campaign.ClearLevel, Campaign.NowHook, Campaign.IsVipAutoFightBoss));
        Assert.Equal(scene, Scenes.Current);
        game.AgreesWithServer();
    }

    [Fact]
    public void A_run_keeps_its_team_and_when_stopped_before_a_boss_offers_no_next_level()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        Campaign.StartAutoFightBoss();
        FightBossBoard.Show(Campaign.GetNowHookCampaign());
        game.MeetBoss().characterHealth.Suicide();
        // One win is in and the run has moved on, so the team is changed between two bosses.
        game.Until(() => Campaign.NowHook == 1021);

        var alone = new TeamInfo();
        alone.SetHero(Campaign.Team.Leader);
        new CampaignPreparation().Confirm(alone);
        game.See("挑战大妖中不能更换阵容");

        game.Tap("连续挑战中");
        game.Tap("确定");
        game.See("胜利");
        // The run was stopped on 1021 before its boss was beaten, so there is no further level to
        // offer.
        Assert.False(GameHost.IsShown("goNextButton"));
    }

    /// <summary>
    /// The last two rows differ only in the player's level, 12 or 10, and meet the same gate: it is
    /// the step of the story that holds him back.
    /// </summary>
    [Theory]
    [InlineData("1-10", 12, "前往主线中领取奖励并接取新的任务方可开启自动挑战")]
    [InlineData("1-11", 12, "完成主线到达11级再来挑战下一关吧")]
    [InlineData("1-11", 10, "完成主线到达11级再来挑战下一关吧")]
    public void No_run_begins_before_the_story_has_gone_on(string step, int level, string gate)
    {
        using var game = new GameHost();
        game.Begin(level, LocalServer.Population.None);
        // The state is edited before the login, so that the client loads it from the server.
        game.Edit(state =>
        {
            state["MainTask"] = new System.Text.Json.Nodes.JsonObject { ["TaskId"] = step };
            state["Campaign"]!["ClearLevel"] = 1012;
        });
        game.Login();
        Campaign.EnterDefaultHook();
        AdventurePlayBoard.Show();
        game.Tap("连续挑战");
        game.See(gate);
        Assert.False(Campaign.IsVipAutoFightBoss);
    }

    [Fact]
    public void The_storys_reward_can_be_taken_where_no_level_follows()
    {
        using var game = new GameHost();
        game.Begin(100);
        // 1120 is the last level, so there is none to go on to.
        game.Edit(state => state["Campaign"]!["ClearLevel"] = 1120);
        game.Login();
        Campaign.Item(1120)!.StartGame();
        AdventurePlayBoard.Show();
        game.Tap("领取奖励");
        game.See("任务完成");
        while (Client.MainTask.CurTaskInfo is { IsCompleted: true } task) game.Claim(task.GetReward);
        game.Tap("确定");
        game.See("进入下一关");
        AdventurePlayBoard.instance!.FightButton();
        game.See("当前已是最后一关");
    }

    [Fact]
    public void A_run_over_beaten_levels_locks_nothing_and_ends_at_the_last_level()
    {
        using var game = CampaignPlay.Begin(100);
        // The client is already logged in and won't load the edit, so the same number is set on
        // both sides.
        game.Edit(state => state["Campaign"]!["ClearLevel"] = Campaign.ClearLevel = 1120);
        Campaign.Item(1119)!.StartGame();
        game.Play(2);
        Campaign.StartAutoFightBoss();
        Campaign.GetNowHookCampaign()!.FightBoss();
        game.MeetBoss().characterHealth.Suicide();
        game.Until(() => Campaign.NowHook == 1120);
        // The win on 1119 must not set the progress back from 1120.
        Assert.Equal(1120, Campaign.ClearLevel);
        game.MeetBoss().characterHealth.Suicide();
        game.Until(() => !Campaign.IsBusyWithBoss);
    }

    [Fact]
    public void A_logout_in_the_middle_of_a_run_leaves_a_game_that_goes_on()
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        Campaign.StartAutoFightBoss();
        FightBossBoard.Show(Campaign.GetNowHookCampaign());
        game.MeetBoss();
        Client.Login.DoLogout();
        // Some time passes without a player, so that anything left over from the run would show
        // itself before the new login.
        game.Play(3);
        game.Login();
        Assert.Equal((false, 1019), (Campaign.IsBusyWithBoss, Campaign.ClearLevel));
        Campaign.EnterDefaultHook();
        game.SeeAWaveEnd();
    }

    [Theory]
    [InlineData(Fault.Close, true)]
    [InlineData(Fault.Drop, true)]
    [InlineData(Fault.Garble, true)]
    [InlineData(Fault.Repeat, true)]
    [InlineData(Fault.Close, false)]
    [InlineData(Fault.Drop, false)]
    public void A_result_whose_answer_goes_astray_is_counted_once_and_the_round_goes_on(Fault fault, bool isWon)
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        var (gems, ends) = (Client.Me.Gem.Amount, game.Heard(EventEnum.GameScene_End));
        // The faults cause these messages, which the host is told beforehand to accept.
        game.ExpectLosses();
        game.Expect("Pack with ID", "format error", "FormatException");
        game.Tap("挑战大妖");
        var boss = game.MeetBoss();
        // The fault strikes the next answer. Earlier requests must be settled first, or it would
        // hit one of them instead of the result.
        game.WaitForAnswers();
        game.Server.GameFaults.Next(fault);
        Towers.TowerPlay.Kill(isWon ? [boss] : Hero.HeroList);
        // Depending on the fault, the client gets over it by itself or offers a retry, and both
        // ways must end in exactly one result.
        game.Until(() => ends.Count > 0 || GameHost.IsShown("重试"));
        if (ends.Count == 0) game.Tap("重试");
        game.See(isWon ? "胜利" : "点击任意位置继续");
        game.SeeAWaveEnd();
        Assert.Single(ends);
        // A win counts once, 10 gems and level 1020, even if its answer came twice or had to be
        // asked for again. A loss changes neither.
        Assert.Equal(isWon ? (1020, gems + 10) : (1019, gems), (Campaign.ClearLevel, Client.Me.Gem.Amount));
        game.AgreesWithServer();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_refused_result_of_a_fight_by_hand_leads_back_to_the_round(bool isWon)
    {
        using var game = CampaignPlay.Begin(20, onNewLevel: true);
        game.Tap("挑战大妖");
        var boss = game.MeetBoss();
        // GameFail takes the same branch in Refuse as GameWin: the server no longer knows of the
        // fight.
        Refuse(game, isWon ? "GameWin" : "GameFail");
        Towers.TowerPlay.Kill(isWon ? [boss] : Hero.HeroList);
        game.SeeAWaveEnd();
        // A time scale of 1 shows that the game isn't left halted or slowed.
        Assert.Equal((false, 1019, 1), (Campaign.IsBusyWithBoss, Campaign.ClearLevel, Clock.TimeScale));
        Assert.NotEqual(UIType.Menu_FightBoss, UI.Dialog.CurrentMenu);
    }
}
