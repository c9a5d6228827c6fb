/*
 * Plays the ring tasks from the offer through the journey to the reward, on the client's board and
 * by direct requests to the server. The constructor opens the board for each test, and Start
 * refreshes the offers until one fits, accepts it and waits until the journey is on its way. The
 * tests then move the clock to reach the destination, spend gems or finish the goal there. The
 * server test joins a second player and needs no board.
 */
namespace Tests.Tasks;

using Engine;
using Game;
using GameClient;
using GameUI;
using static TaskPlay;

[Collection("client")]
public sealed class RingTaskTests : IDisposable
{
    private readonly GameHost game = LoggedIn(level: 60);

    /// <summary>
    /// The test framework makes a new instance for each test, so every one begins with its own host
    /// and the first ring on offer.
    /// </summary>
    public RingTaskTests()
    {
        RingTaskBoard.Show();
        game.See("请选择第 1 环任务");
    }

    public void Dispose() => game.Dispose();

    private static ModRingTask Ring => Client.RingTask;
    private static (int Map, float X) Hero => Newest.Of<RingTaskMap>()!.Locate();

    [Fact]
    public void A_journey_outlasts_a_restart_and_its_talk_brings_the_reward_unasked()
    {
        var task = Start(task => task is { IsTalkTask: true, Time: < ModRingTask.ChangeMapTime });
        game.See("任务目标 (正在前往)");
        // The talk is reported while the hero is still on his way. It must not finish the task, as
        // the running journey after the login shows.
        Raise(EventEnum.RingTask_Talk);
        game.Time.Advance(TimeSpan.FromSeconds(task.Time / 2));
        game.LoginAgain();
        RingTaskBoard.Show();
        game.See("元宝完成");
        // Half the time has passed, which puts him near 600; the margin of 20 covers the seconds
        // the login takes.
        Assert.InRange(Hero.X, 580, 620);
        Assert.False(Ring.NotifyMark.IsNotify);

        // The reward and the amount held are read before the claim, because afterwards the current
        // task is no longer this one.
        var pill = Ring.CurTaskInfo!.NowTaskReward()[2];
        int held = pill.Data!.NowAmount;
        game.Time.Advance(TimeSpan.FromSeconds(task.Time));
        game.Tap("跳过");
        game.See("完成环任务奖励");
        Assert.Equal((2, 1, held + pill.Amount), (Ring.RingCount, Ring.RingTodayCount, pill.Data.NowAmount));
        Assert.Equal((new RingPlace(0, 1), false), (RingPlace.Stored, Ring.NotifyMark.IsNotify));
    }

    [Fact]
    public void Goods_are_handed_in_at_the_destination()
    {
        var wanted = Start(task => task.GetDevoteItem?.Data?.ItemType == ItemType.DevotionItem).GetDevoteItem!;
        // The reward may contain the very item that is handed in, so it is added first. With 20
        // held, 2 in the reward and 5 wanted, 22 - 5 = 17 must remain.
        int held = wanted.Data!.NowAmount + Ring.CurTaskInfo!.NowTaskReward().Where(line => line.Data == wanted.Data).Sum(line => line.Amount);
        game.Time.Advance(TimeSpan.FromHours(1));
        foreach (var step in new[] { "前往捐赠", "交付", "确定" }) game.Tap(step);
        Assert.Equal(held - wanted.Amount, wanted.Data.NowAmount);
    }

    [Theory]
    [InlineData("踢馆", "认输", "认输")]
    [InlineData("磨剑", "退出", "确定")]
    [InlineData("问道", "认输", "认输")]
    public void The_way_to_a_fight_leads_there_and_back_and_the_fight_counts_although_it_is_given_up(string task, string giveUp, string confirm)
    {
        game.Join(level: 60).Ask("Arena.GetArenaState");
        Start(offer => offer.Name == task);
        MainUI.Show();
        game.Time.Advance(TimeSpan.FromHours(1));
        // The main menu is up instead of the board, so the arrival has to be noticed without it.
        game.Until(() => Ring.NotifyMark.IsNotify);
        RingTaskBoard.Show();
        game.Tap("btnGotoTask");
        // This task leads to a list of trials rather than to one fight, so a chapter that can be
        // entered today and its first trial are picked here.
        if (task == "磨剑")
        {
            var chapter = Client.Trial.GetAllChapters().Find(static chapter => chapter.TodayCanEnter)!;
            game.Tap(chapter.Name);
            game.Tap(chapter.Trials.Values.First().Data.MapName);
        }
        game.Tap("挑战");
        game.Tap("开始战斗");
        game.Until(() => GameManager.ins is { NotInBattle: false });
        game.Tap(giveUp);
        // The button and its confirmation can bear the same text. Seeing the cancel button proves
        // that the question is up before the next tap looks for that text.
        game.See("取消");
        game.Play(0.5f);
        foreach (var step in new[] { confirm, "点击任意位置继续" }) game.Tap(step);
        // The number of menus on the way back differs by fight, so it goes back until the board is
        // reached.
        while (UI.Dialog.CurrentMenu != RingTaskBoard.ThisInfo.Type)
        {
            game.Tap("btnBack");
            game.Play(1);
        }
        game.See("完成环任务奖励");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Gems_end_a_long_journey_exactly_one_map_further_and_leave_no_dot()
    {
        var task = Start(task => task.Time >= ModRingTask.ChangeMapTime);
        // 100 seconds before the end the hero has already changed maps, since the task lasts at
        // least ChangeMapTime.
        game.Time.Advance(TimeSpan.FromSeconds(task.Time - 100));
        game.Until(() => Hero.Map == 1);
        int gems = Client.Me.Gem.Amount;
        game.Tap("元宝完成");
        game.Tap("确定");
        game.See($"{task.Name}奖励");
        Assert.Equal([UIType.Dialog_GetItem], UI.Dialog.CurrentStack.DialogList);
        // Outlasts the 100 seconds that were left. A journey that went on in spite of the payment
        // would move the stored place again or light the dot.
        game.Play(200, step: 5);
        Assert.Equal((gems - task.GemCost - 2, new RingPlace(1, 0), false), (Client.Me.Gem.Amount, RingPlace.Stored, Ring.NotifyMark.IsNotify));
    }

    [Fact]
    public void The_server_holds_the_journey_the_goods_and_the_limits_itself()
    {
        var other = game.Join(level: 60);
        var offer = other.Ask("RingTask.RefreshInfo", false)[0]!;
        // Asking without a refresh must return the same offer, or a player could draw new tasks
        // for nothing.
        Assert.Equal(offer.ToJsonString(), other.Ask("RingTask.RefreshInfo", false)[0]!.ToJsonString());
        for (int ring = 1; ring <= 10; ring++)
        {
            var task = Ring.Item((string)offer[0]!)!;
            other.Ask("RingTask.StartTask", task.ID);
            other.Refused("RingTask.RefreshInfo", true);
            // Raises the goal's counter far beyond need, under the key that the kind of task uses,
            // so that the refusal below can't come from a low count.
            other.Ask("RingTask.SetTaskStat", task.ID, task.IsDevoteTask ? $"DevoteItem_{task.TaskParam}" : task.TaskType, 9999);
            // Only a task with goods gets its travel time, so its claim is refused for the missing
            // goods. The others are refused because the journey isn't over.
            if (task.IsDevoteTask) game.Time.Advance(TimeSpan.FromSeconds(task.Time));
            Assert.Equal("任务未完成！", other.Refused("RingTask.GetReward", task.ID));
            other.Ask("RingTask.FinishNow", task.ID);
            // The fourth entry of the answer is the next offer, from which the next round takes
            // its task.
            offer = other.Ask("RingTask.GetReward", task.ID)[3]!;
            other.Refused("RingTask.GetReward", task.ID);
        }
        Assert.Equal("今日环任务次数已达上限", other.Refused("RingTask.StartTask", (string)offer[0]!));
        // From the eleventh ring on, tasks pay more.
        foreach (var promise in other.Ask("RingTask.RefreshInfo", false)[2]!.AsArray())
            Assert.Equal(2500 * Ring.Item((string)promise!["TaskID"]!)!.Grade, (int)promise["Rewards"]![0]!["Amount"]!);
        game.Time.Advance(TimeSpan.FromDays(7));
        Assert.Equal(1, (int)other.Ask("RingTask.RefreshInfo", false)[1]!);
    }

    /// <summary>Refreshes, and buys the refreshes back, until such a task is offered.</summary>
    private RingTaskData Start(Predicate<RingTaskData> fits)
    {
        while (!Ring.CurTaskList!.Exists(fits))
        {
            // Read before the tap, because the refresh itself uses up one of the free times. Once
            // they are used up, the purchase must be confirmed.
            bool isFree = Ring.TodayRefreshedTimes < Ring.TodayCanRefreshTimes;
            game.Tap("刷新");
            if (!isFree) game.Tap("butOK");
            // Until the answer is in, the loop would judge the old offers and refresh once too
            // often.
            game.WaitForAnswers();
        }
        var task = Ring.CurTaskList.Find(fits)!;
        game.Tap(task.Name);
        game.Tap("接受任务");
        game.See("元宝完成");
        return task;
    }
}
