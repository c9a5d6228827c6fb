/*
 * Tests daily tasks, achievements, the tips that announce them and the buttons that lead to their
 * goals, ending with checks of the task table itself. Each test gets its own host with a level 25
 * player; events such as RaiseHero push the counters, the clock moves the hours and days, and
 * rewards are taken through the dialog or by Claim. A second player sends the server claims and
 * counters directly, to show what it refuses. Some tests log in again to prove that progress was
 * saved and not just shown.
 */
namespace Tests.Tasks;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using static TaskPlay;

[Collection("client")]
public sealed class TaskTests : IDisposable
{
    /// <summary>
    /// Ids from the task table. Arena10 + 1 is the task that follows Arena10 in its chain.
    /// </summary>
    private const int LevelUps = 2005, Skills = 1040002, Lunch = 1040011, Supper = 1040012, FirstBox = 2101, Level10 = 6001, Level20 = 6002, Arena10 = 6041;

    private readonly GameHost game = LoggedIn(level: 25);

    public void Dispose() => game.Dispose();

    private static TaskInfo Task(int id) => Client.Task.Item(id)!;
    /// <summary>
    /// Reports a rise from level 1 to 1 + levels, and the task counts the difference: 3 gives 3/5.
    /// </summary>
    private static void RaiseHero(int levels) => Raise(EventEnum.Hero_UpgradeLevel, Client.Me.DefaultRoleID, 1, 1 + levels);

    private void ClaimInDialog(string name)
    {
        game.Tap(name);
        game.Tap("确定");
        // Waits until the reward window has gone and the task dialog is on top again, so that the
        // next tap lands there.
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_Task);
    }

    [Fact]
    public void Daily_tasks_bring_score_and_boxes_outlast_a_login_and_begin_anew_at_the_day_change()
    {
        RaiseHero(3);
        game.LoginAgain();
        Assert.Equal("3/5", Task(LevelUps).ProgressStr);
        RaiseHero(2);
        game.See("有日常任务已完成：");
        Assert.Same(Task(LevelUps), Client.Task.GetDisplayTask(TaskMode.DailyTask)[0]);
        for (int i = 0; i < 3; i++) Raise(EventEnum.Hero_UpgradeSkill, Client.Me.DefaultRoleID, 800121, 1, 2);

        int pills = Client.Item.Item(30401)!.NowAmount;
        game.Tap("任务");
        ClaimInDialog($"{LevelUps}");
        // One claim brings 10 points and 3 pills, which isn't enough for the first box at 20.
        Assert.Equal((10, pills + 3, TaskState.Doing), (Client.Task.DailyScoreGet, Client.Item.Item(30401)!.NowAmount, Task(FirstBox).State));
        ClaimInDialog($"{Skills}");
        // The box can be claimed but isn't a row of the list, so it is tapped on the score bar
        // instead.
        Assert.True(Task(FirstBox) is { NotifyMark.IsNotify: true, ShouldDisplay: false });
        ClaimInDialog("20 #2");

        game.LoginAgain();
        // The finished count is 3 because the box counts along with the two tasks, and it brought
        // the other 3 pills.
        Assert.Equal((20, 3, pills + 6), (Client.Task.DailyScoreGet, Client.Task.FinishedDailyTask, Client.Item.Item(30401)!.NowAmount));
        Assert.Equal(TaskState.Rewarded, Task(FirstBox).State);

        game.Tap("任务");
        // Crosses the day change while the dialog is open, so the tasks have to begin anew without
        // a login.
        game.Time.Advance(TimeSpan.FromHours(17));
        game.See("勤练武艺");
        Assert.Equal((0, "0/5", TaskState.Doing), (Client.Task.DailyScoreGet, Task(LevelUps).ProgressStr, Task(FirstBox).State));
        RaiseHero(5);
        Assert.True(game.Claim(Task(LevelUps).GetReward));
    }

    [Fact]
    public void A_reward_for_the_number_of_heroes_waits_only_while_they_stay()
    {
        var gathered = Client.Task.Tasks.Last(task => task.Data.TaskType == "GatherHero" && task.CanGetReward);
        // The goal has to equal the number of heroes exactly; only then does the loss of one take
        // the reward away.
        Assert.Equal(Client.Me.MyHerosCount, gathered.Goal);
        bool? done = null;
        Client.Hero.Defuse([Client.Me.GetMyHeros().Last(hero => !hero.IsInHook)], (success, _, _) => done = success);
        game.Until(() => done is not null);
        Assert.Equal((true, TaskState.Doing), (done, gathered.State));
    }

    [Fact]
    public void Done_tasks_are_told_one_after_the_other_and_never_over_a_dialog()
    {
        // Finding the text isn't enough: it counts as told only while its middle is within the
        // height of the screen.
        static bool IsTold(string name) => ShownElements.Find(name).Any(text => ShownElements.Middle(text)!.Value.Y < Screen.Height);
        OptionDialog.Show();
        bool isFound = false;
        // The condition is asked when the tip's turn comes, not now. isFound is true by then, so
        // this one is dropped although it was the first in line.
        TaskTip.Show("有主线任务已完成： 丁", () => !isFound);
        foreach (var text in new[] { "有日常任务已完成： 甲", "有日常任务已完成： 乙", "有成就任务已完成： 丙" }) TaskTip.Show(text);
        game.Play(4);
        Assert.False(IsTold("乙"));
        isFound = true;
        UI.Dialog.CloseUI();
        game.Until(() => IsTold("乙"), seconds: 2);
        Assert.False(IsTold("丁"));

        // He goes on before he can have read it.
        OptionDialog.Show();
        game.Play(0.2f);
        Assert.False(IsTold("乙"));
        UI.Dialog.CloseUI();
        // The tip that the dialog cut short comes again, and only after it the next one.
        game.Until(() => IsTold("乙"), seconds: 2);
        game.Until(() => IsTold("丙"), seconds: 4);
        Assert.False(IsTold("甲") || IsTold("乙"));
        game.Until(() => !IsTold("丙"), seconds: 4);
    }

    [Fact]
    public void A_gift_of_the_hour_comes_and_goes_by_itself()
    {
        Assert.True(Task(Lunch).CanGetReward);
        Assert.False(Task(Supper).ShouldDisplay);
        // Two hours on, lunch is over and supper hasn't begun, so neither can be claimed. Four
        // more hours bring supper.
        game.Time.Advance(TimeSpan.FromHours(2));
        Assert.Equal("时间未到", Task(Supper).ProgressStr);
        Assert.DoesNotContain(Task(Lunch), Client.Task.GetDisplayTask(TaskMode.DailyTask));
        game.Until(() => !Task(Lunch).NotifyMark.IsNotify, seconds: 3);
        game.Time.Advance(TimeSpan.FromHours(4));
        game.Until(() => Task(Supper).CanGetReward);
        Assert.True(game.Claim(Task(Supper).GetReward));
    }

    [Fact]
    public void An_achievement_makes_room_for_the_next_of_its_chain_which_counts_on()
    {
        TaskDialog.Show(1);
        game.See("步步高升·一");
        // Level 25 meets the second goal already, but the task stays hidden until the one before
        // it is claimed.
        Assert.True(Task(Level20).CanGetReward);
        Assert.False(GameHost.IsShown("步步高升·二"));
        ClaimInDialog("步步高升·一");
        game.See("步步高升·二");

        for (int i = 0; i < 12; i++) Raise(EventEnum.Game_Arena_Start);
        // The chain shares one counter, so the 12 fights that finished the first task also stand
        // in the next, which doesn't start at 0.
        Assert.Equal("12/50", Task(Arena10 + 1).ProgressStr);
        game.LoginAgain();
        Assert.Equal((TaskState.Rewarded, TaskState.Completed, "12/50"), (Task(Level10).State, Task(Arena10).State, Task(Arena10 + 1).ProgressStr));
    }

    [Fact]
    public void The_server_pays_only_what_is_reached_and_only_once()
    {
        var other = game.Join(level: 12);
        Assert.Equal("任务尚未完成！", other.Refused("Task.GetTaskReward", LevelUps));
        Assert.Equal("任务尚未完成！", other.Refused("Task.GetTaskReward", Supper));
        // An achievement isn't paid by the call for daily tasks; it has a request of its own, used
        // below.
        other.Refused("Task.GetTaskReward", Level10);
        other.Refused("Task.GetTaskReward", 77);
        other.Refused("Task.SetDailyTaskStat", "UpgradeHero", -1);

        // What it can see for itself it doesn't take from a counter, and a counter doesn't stand in for the level or the task before.
        other.Ask("Achieve.SetAchieveStat", "PlayerLevel", 99);
        other.Refused("Achieve.GetAchieveReward", Level20);
        other.Ask("Task.SetDailyTaskStat", "DailyScoreGet", 99);
        other.Refused("Task.GetTaskReward", FirstBox);
        other.Ask("Task.SetDailyTaskStat", "PlayTrial", 99);
        other.Refused("Task.GetTaskReward", 2004);

        // The honest way for comparison: the goal of 5 is met, the first claim is paid, and the
        // second is refused with a message of its own.
        other.Ask("Task.SetDailyTaskStat", "UpgradeHero", 5);
        other.Ask("Task.GetTaskReward", LevelUps);
        Assert.Equal("奖励已领取！", other.Refused("Task.GetTaskReward", LevelUps));
    }

    [Fact]
    public void A_refused_claim_loses_nothing_and_a_lost_answer_pays_once()
    {
        game.Expect("GetTaskReward");
        RaiseHero(5);
        // The counter must have reached the server before its daily record is removed, or a late
        // write would bring it back.
        game.WaitForAnswers();
        game.OnServer(me => me.Today.Remove("DailyTask"));
        Assert.False(game.Claim(Task(LevelUps).GetReward));
        // The client may only mark the task and add the score once the server agrees.
        Assert.Equal((TaskState.Completed, 0), (Task(LevelUps).State, Client.Task.DailyScoreGet));

        int gems = Client.Me.Gem.Amount;
        game.ExpectLosses();
        // The connection breaks at the next request, so the client can't know whether it was paid
        // and asks to try again.
        game.Server.GameFaults.Next(Fault.Close);
        Task(Level10).GetRewardAndShow();
        game.Tap("重试");
        game.See(TaskInfo.RewardHint);
        game.LoginAgain();
        // The new login reads the server's amount: 30 gems more, where a claim paid twice would
        // give 60.
        Assert.Equal(gems + 30, Client.Me.Gem.Amount);
    }

    [Fact]
    public void Go_to_buttons_arrive()
    {
        TaskGoToButton.GoTo("CharacterBoard", $"{Client.Me.DefaultRoleID}");
        TaskGoToButton.GoTo(" EquipBoard", "3");
        TaskGoToButton.GoTo("EquipBoard", "x");
        game.Step();
        // None of the three calls above may leave a window over the main menu.
        Assert.True(UI.Dialog.IsOnTop(UIType.Dialog_MainMenu_Main));
        TaskGoToButton.GoTo("AdventureWorldBoard", "1120");
        game.See("章节未解锁");
        // The leading 1 picks the achievements, and the entries after it must not keep the dialog
        // from opening.
        TaskGoToButton.GoTo("TaskDialog", "1|9|x");
        game.See("步步高升·一");
        game.Tap("日常");
        game.Play(1);
        TaskDialog.instance!.looplistDaily.Index = 2;
        game.Play(1);
        float scrolled = TaskDialog.instance.looplistDaily.BarValue;
        game.Tap("勤练武艺 > 前往");
        game.Until(() => UI.Dialog.CurrentMenu == HeroListBoard.ThisInfo.Type);
        UI.Dialog.CloseUI();
        game.Play(1);
        // A list that was never scrolled would pass the comparison below with 0, so the position
        // has to be above 0.
        Assert.True(scrolled > 0);
        Assert.Equal(scrolled, TaskDialog.instance!.looplistDaily.BarValue, 0.01);
        TaskGoToButton.GoTo(" PackageBoard ", "");
        game.Until(() => UI.Dialog.CurrentMenu == PackageBoard.ThisInfo.Type);
    }

    [Fact]
    public void The_table_can_be_played()
    {
        var tasks = Client.Task.Tasks.ToList();
        Assert.All(tasks, task =>
        {
            // The task before must stand earlier in the list. One that isn't there has the index
            // -1 and falls out of the range as well.
            if (task.Data.RequireTaskID is { } before) Assert.InRange(tasks.IndexOf(Task(before)), 0, tasks.IndexOf(task) - 1);
            if (task.Data.GotoViewName is not { Length: > 0 } view) return;
            // The arguments are whole numbers parted by bars, so 1|9 becomes 1 and 9. Anything
            // else makes the parsing throw and fails the test.
            if (task.Data.GotoViewArgs is { Length: > 0 } args) Assert.NotNull(GotoViewRegistry.Find(view, [.. args.Split('|').Select(int.Parse)]));
            else Assert.True(GotoViewRegistry.Find(view) is not null, view);
        });
        // A task that opens before its function would announce itself and stay hidden.
        Assert.All(tasks.Where(task => task.TaskChecker is CountChecker { FuncName: not null }), task =>
            Assert.True(task.Data.RequireLevel >= Client.FuncMgr.GetFunc(task.TaskChecker.FuncName!)!.TargetPlayerLevel,
                $"{task.Data.Name} opens before {task.TaskChecker.FuncName}"));
        // Two that are open together would count each deed twice.
        var heads = tasks.Where(task => task is { TaskChecker: CountChecker, Data.RequireTaskID: null });
        // Only the first task of each chain is compared, since the later ones share its counter on
        // purpose. The same key may appear in two modes.
        Assert.Distinct(heads.Select(task => (task.Data.TaskMode, ((CountChecker)task.TaskChecker).Key)));
        // The daily tasks open by level 17 must together give enough points for the last box, or a
        // player of that level could never open it.
        Assert.True(tasks.Where(task => task.Data is { TaskMode: TaskMode.DailyTask, RequireLevel: <= 17 }).Sum(task => task.Data.ScoreGet)
            >= tasks.Last(task => task.TaskChecker is DailyScoreGetChecker).Goal);
    }
}
