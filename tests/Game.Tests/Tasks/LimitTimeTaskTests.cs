/*
 * Plays the time-limited tasks through a running client and its local server: when their windows
 * open, how a win or a miss shifts the later ones, and what is still paid. Each test starts with
 * Enter, which logs in and waits for the task list, then moves the game clock, clears maps and
 * compares HoursLeft with the expected hours. Dispose ends the host that Enter made, so a test has
 * to call Enter first.
 */
namespace Tests.Tasks;

using GameClient;
using GameUI;
using static TaskPlay;

[Collection("client")]
public sealed class LimitTimeTaskTests : IDisposable
{
    private const int Hour = 3600;

    private GameHost game = null!;

    private void Enter(int level = 6)
    {
        game = LoggedIn(level);
        game.Until(() => Client.LimitTimeTask.IsLimitTaskInited);
    }

    public void Dispose() => game.Dispose();

    private static List<LimitTimeTaskInfo> Tasks => Client.LimitTimeTask.TaskInfoList;
    /// <summary>
    /// Rounds to whole hours so that the seconds a test spends playing don't matter: 86,390 seconds
    /// left still give 24. A window that closed an hour ago gives -1.
    /// </summary>
    private static IEnumerable<long> HoursLeft => Tasks.Select(task => (long)Math.Round((double)task.RemainTime / Hour));

    [Fact]
    public void The_first_window_opens_when_the_player_can_see_it()
    {
        Enter(level: 5);
        Assert.False(GameHost.IsShown("limitTimeTask"));
        // He reaches its level while he is away.
        game.Time.Advance(TimeSpan.FromHours(30));
        game.Until(() => GameHost.IsShown("limitTimeTask"));
        Assert.Equal([24, 48, 72], HoursLeft);
    }

    [Fact]
    public void A_win_leaves_every_later_task_its_time()
    {
        Enter();
        game.Time.Advance(TimeSpan.FromHours(2));
        game.Clear(1012);
        // 27 hours have passed since login. The win after 2 hours lets the second window end at 26
        // and the third at 50, which leaves -1 and 23.
        game.Time.Advance(TimeSpan.FromHours(25));
        // Unclaimed or not, the second is missed 24 hours after the win, and then comes the third.
        Assert.Equal([-1, 23], HoursLeft.Skip(1));
        game.LoginAgain();
        game.Until(() => Client.LimitTimeTask.IsLimitTaskInited);
        Assert.Equal([-1, 23], HoursLeft.Skip(1));
        // About one of the 23 hours remains, so the win at 1060 still falls inside the third
        // window.
        game.Time.Advance(TimeSpan.FromHours(22));
        game.Clear(1060);
        Assert.True(game.Claim(Tasks[2].GetReward));
    }

    [Fact]
    public void A_goal_reached_in_time_is_paid_however_late_and_opens_the_next_window()
    {
        Enter();
        Assert.Equal([24, 48, 72], HoursLeft);
        Assert.True(Client.LimitTimeTask.NotifyMark.IsNotify);
        game.Tap("limitTimeTask");
        // Maps count from 1001, so ClearLevel less 1000 is the progress, and map 1012 reaches the
        // goal of 12.
        game.See($"{Client.Campaign.ClearLevel - 1000}/12");
        game.LoginAgain();
        game.Until(() => Client.LimitTimeTask.IsLimitTaskInited);
        Assert.False(Client.LimitTimeTask.NotifyMark.IsNotify);

        game.Time.Advance(TimeSpan.FromHours(20));
        game.Clear(1012);
        Assert.True(Client.LimitTimeTask.NotifyMark.IsNotify);
        game.Time.Advance(TimeSpan.FromHours(10));
        game.Tap("初试锋芒");
        game.Tap("领取奖励");
        game.Until(() => Tasks[0].Rewarded);
        Assert.True(Client.Me.HasHeroInClass(8005));
        Assert.Same(Tasks[1], Client.LimitTimeTask.GetShowTask());
        // The second window runs for 24 hours from the win, not from the claim: 10 hours later 14
        // are left.
        Assert.Equal(14, HoursLeft.ElementAt(1));
    }

    [Fact]
    public void A_window_that_closes_moves_the_dialog_on_and_a_late_win_brings_nothing()
    {
        Enter();
        var other = game.Join(level: 6);
        other.Ask("LimitTimeTask.UpdateInfo");
        // The counter is accepted, yet the claim after it is refused: a number sent by the client
        // doesn't stand for a cleared map.
        other.Ask("LimitTimeTask.SetLimitTimeTaskStat", "1", "TaskCampaign", 1);
        Assert.Equal("任务未完成！", other.Refused("LimitTimeTask.GetReward", "1"));

        LimitTimeTaskDialog.Show();
        game.Time.Advance(TimeSpan.FromHours(25));
        game.See("再接再厉");
        game.Clear(1012);
        game.LoginAgain();
        game.Until(() => Client.LimitTimeTask.IsLimitTaskInited);
        Assert.Same(Tasks[1], Client.LimitTimeTask.GetShowTask());
        game.Expect("任务已超时");
        Assert.False(game.Claim(Tasks[0].GetReward));

        LimitTimeTaskDialog.Show();
        game.See("再接再厉");
        // 25 + 48 = 73 hours lie past the third window's end at 72, so no task is left to show.
        game.Time.Advance(TimeSpan.FromHours(48));
        game.Until(() => UI.Dialog.CurrentDialog == UIType.None && !GameHost.IsShown("limitTimeTask"));
    }
}
