/*
 * Follows the main story and its branch tasks through dialogs, claims and logins, and checks the
 * server's own rules and the task table. Most tests play a logged-in GameHost: they raise events
 * or clear maps to finish a step, claim it, and read the current step again through Step. A second
 * player, joined to the same server, sends requests that the client's windows wouldn't. The last
 * two tests walk the whole table in its order, which they rely on.
 */
namespace Tests.Tasks;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using static TaskPlay;

[Collection("client")]
public sealed class MainTaskTests
{
    /// <summary>
    /// Asks the client anew at each use, so after a claim it is already the next step. Keep a copy,
    /// as the branch test does, to compare with the step before.
    /// </summary>
    private static MainTaskInfo Step => Client.MainTask.CurTaskInfo!;
    private static bool IsTalking => UI.Help.CurrentHelp == UIType.Help_MainStory;

    [Fact]
    public void A_new_player_is_led_from_step_to_step_and_a_talk_that_he_quits_begins_again()
    {
        using var game = LoggedIn(level: 1);
        game.Tap("【初入江湖】");
        game.Tap("领取");
        game.See("确定");
        game.Play(3);
        Assert.False(IsTalking);
        game.Tap("确定");
        game.Until(() => IsTalking);

        game.LoginAgain();
        game.Until(() => IsTalking);
        int lines = 0;
        // Each round fetches the dialog again, clicks twice and steps once, which has to finish
        // exactly one line of the talk. The rounds are then compared with the number of lines.
        for (; IsTalking; lines++)
        {
            var dialog = UI.Help.GetBaseUI<MainStoryDialog>(UIType.Help_MainStory)!;
            dialog.OnClick();
            dialog.OnClick();
            game.Step();
        }
        Assert.Equal(Step.CurTaskTalkData!.Count, lines);
        game.See("与鹤长老交谈（已完成）");

        game.LoginAgain();
        // Gives a talk the time to start. Without the wait, the check that a finished talk doesn't
        // begin again would pass too early.
        game.Play(3);
        Assert.True(Step.IsCompleted && !IsTalking && Client.Task.MainTaskNotifyMark.IsNotify);
        Assert.True(game.Claim(Step.GetReward));
        game.See("通过关卡1-1（未完成）");
        game.Clear(1001);
        game.See("有主线任务已完成：");
        game.See("通过关卡1-1（已完成）");
    }

    [Fact]
    public void Who_armed_a_hero_before_he_was_told_to_has_done_that_step()
    {
        using var game = LoggedIn(level: 8);
        // Changes only the saved state, so the client learns of step 1-6 at the login that
        // follows.
        game.Edit(state => state["MainTask"] = new JsonObject { ["TaskId"] = "1-6" });
        game.LoginAgain();
        // Makes sure that a hero wears something before the claim. No equip event is raised here,
        // so the step has to be judged by what the heroes wear now.
        Assert.Contains(Client.Me.GetMyHeros(), hero => hero.HasEquip);
        Assert.True(game.Claim(Step.GetReward));
        TaskDialog.ShowMainTask();
        // The next step's three rewards have room beside its button.
        Assert.All(TaskDialog.instance!.Host.AllBelow<RewardRow>().SelectMany(static row => row.Host.AllBelow<RewardListItem>()),
            static tile => Assert.Equal(112, tile.Host.Rect!.Width));
    }

    [Fact]
    public void A_branch_is_claimed_once_and_leaves_the_step_alone()
    {
        using var game = LoggedIn(level: 20);
        var step = Step.mTaskData;
        // Both divisions drop the remainder, and 1000 / 12 is 83. A ClearLevel of 1007 gives 83 -
        // 83 + 1 = 1, and 1008 gives 2.
        Assert.Equal($"{Client.Campaign.ClearLevel / 12 - 1000 / 12 + 1}", step.ID.Split('-')[0]);
        Assert.True(Step is { State: TaskState.Doing, IsTalkTask: false });
        // Single fails the test unless exactly one open task has this goal, so the taps below
        // can't reach another branch.
        var branch = Client.MainTask.NowTaskList().Single(task => task.mTaskData.GoalType == "PlayArena");
        TaskDialog.ShowMainTask();
        game.Tap($"{branch.mTaskData.Name} > 领取");
        game.See("任务尚未完成");

        Raise(EventEnum.Game_Arena_Start);
        game.Tap($"{branch.mTaskData.Name} > 领取");
        game.Tap("确定");
        game.Play(2);
        Assert.False(IsTalking || GameHost.IsShown(branch.mTaskData.Name));
        game.LoginAgain();
        Assert.Equal(step.ID, Step.mTaskData.ID);
        Assert.DoesNotContain(Client.MainTask.NowTaskList(), task => task.mTaskData.ID == branch.mTaskData.ID);
    }

    [Fact]
    public void The_small_panel_claims_the_step_only_while_it_shows_it()
    {
        using var game = LoggedIn(level: 1);
        var panel = UI.Ins.LoadMenuAsGameObject(MainUI.instance!.Host, nameof(MainTaskSimpleContent))!.Get<MainTaskSimpleContent>()!;
        panel.ChangeShow(false);
        game.Tap("关卡掉落：");
        // A claim sent by mistake would be answered by now, so the unchanged task ID shows that
        // the tap did nothing.
        game.WaitForAnswers();
        Assert.Equal("0-1", Client.MainTask.CurTaskID);
        panel.ChangeShow(true);
        game.Tap("任务奖励：");
        game.Tap("确定");
        game.Until(() => IsTalking);
        Assert.Equal("【山河初见】", panel.txtTitle.Value);
    }

    [Fact]
    public void The_dot_beside_the_road_is_about_the_step_that_is_folded_away_there()
    {
        using var game = Campaign.CampaignPlay.Begin(20);
        var dot = World.Find<AdvLeftButton>()!.redPoint!.sprRedPoint!.Host;
        Raise(EventEnum.Game_Arena_Start);
        // The arena fight finishes a branch, which lights the mark for all main tasks. The dot
        // stays dark because the step itself isn't done.
        Assert.True(Client.Task.MainTaskNotifyMark.IsNotify && !dot.Active);
        HeroListBoard.Show();
        UI.Dialog.CloseUI();
        game.Clear(1020);
        Assert.True(dot.ActiveInTree);
        Assert.True(game.Claim(Step.GetReward));
        Assert.False(dot.Active);
    }

    [Fact]
    public void The_server_pays_only_the_step_that_is_due_and_open_branches()
    {
        using var game = LoggedIn(level: 1);
        var other = game.Join(level: 1);
        // Both counters are sent while 0-1 is still the step that is due. They are accepted but
        // must not open anything ahead of its turn.
        other.Ask("MainTask.SetTaskStat", "1-1", "IsTalked", 1);
        other.Ask("MainTask.SetTaskStat", "2-102", "PlayArena", 1);
        foreach (var id in new[] { "1-1", "2-102", "11-1", "9-99" }) other.Refused("MainTask.GetTaskReward", id);
        Assert.Equal("1-1", (string?)other.Ask("MainTask.GetTaskReward", "0-1")[1]);
        other.Refused("MainTask.GetTaskReward", "0-1");
        // 1-1 is due now and is still refused as unfinished: the talk counter sent before its turn
        // wasn't kept for it.
        Assert.Equal("任务尚未完成！", other.Refused("MainTask.GetTaskReward", "1-1"));
    }

    [Fact]
    public void The_story_can_be_played_to_its_end_which_stays_an_end()
    {
        using var game = new GameHost();
        // LoggedIn isn't used because the story has to be emptied between Begin and the first
        // login, so that the client starts at the first step.
        game.Begin(level: 95, LocalServer.Population.None);
        game.Edit(state => state["MainTask"] = new JsonObject());
        game.Login();
        game.Clear(1120);
        foreach (var data in Client.MainTask.GetAllMainTaskData())
        {
            Assert.Same(data, Step.mTaskData);
            Assert.True(!Step.IsTalkTask || Step.CurTaskTalkData is not null, data.ID);
            Assert.All(Step.CurTaskTalkData ?? [], line => Assert.True(line.TalkerID == 1 || Client.Hero.GetBaseData(line.TalkerID!.Value) is not null));
            // A counted step is filled straight to its goal. The others have to be met by level 95
            // and the cleared map 1120, or the claim below fails.
            if (Step.TaskChecker is CountChecker counted) counted.SetStat(counted.Key, counted.TaskGoal);
            Step.CheckProgress();
            Assert.True(game.Claim(Step.GetReward), data.ID);
        }
        // The first round looks at the end right after the last claim, the second after a new
        // login. CheckProgress must not turn the rewarded step back into an open one in either.
        foreach (bool isAgain in new[] { false, true })
        {
            if (isAgain) game.LoginAgain();
            Step.CheckProgress();
            Assert.Equal(TaskState.Rewarded, Step.State);
            // The loop claimed no branch, so all of them must still be open, in the order of the
            // table.
            Assert.Equal(Client.MainTask.GetAllTaskData().Where(data => data.IsBranchTask), Client.MainTask.NowTaskList().Select(task => task.mTaskData));
        }
    }

    [Fact]
    public void The_levels_that_the_story_asks_for_open_what_its_branches_ask_for()
    {
        using var game = LoggedIn(level: 1);
        int level = 1;
        foreach (var data in Client.MainTask.GetAllTaskData())
        {
            // Holds the level asked for by the latest level step so far, starting at 1. A branch
            // may only need a function that opens at or below it, which makes the order of the
            // rows part of the check.
            if (data.GoalType == "PlayerLevel") level = data.GoalNum;
            // The branches of a chapter follow its last step in the table.
            if (data.IsBranchTask && new MainTaskInfo(data).TaskChecker!.FuncName is { } func)
                Assert.True(Client.FuncMgr.GetFunc(func)!.TargetPlayerLevel <= level, data.ID);
            // Whatever isn't a main task has to hang on the first step of a chapter, such as 2-1.
            Assert.True(data.IsMainTask || data.ParentID!.EndsWith("-1", StringComparison.Ordinal), data.ID);
        }
    }
}
