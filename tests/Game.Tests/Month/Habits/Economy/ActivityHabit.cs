/*
 * Takes the feast first, then goes page by page through trades and finished tasks, and ends with
 * the carnival's own reward. It belongs to the last stage of a visit, so what the earlier stages
 * have achieved can be claimed at once.
 */
namespace Tests.Month;

using GameClient;

/// <summary>The tasks and trades of all activities and of the carnival, and the feast.</summary>
public sealed class ActivityHabit : Habit
{
    public override Stage When => Stage.Claim;
    public override string Function => "Activity.Normal";

    private static IEnumerable<ActivityInfo> Pages =>
        Client.Activity.activityDict.Values.Concat(Client.Carnival.Activity?.DayActivites.SelectMany(day => day.ActivityInfos) ?? []);

    public override void Play(Visit visit)
    {
        if (Visit.IsOpen("Activity.DevotionValue")) Feast(visit);
        foreach (var page in Pages.Where(page => page.AreTasksOpen))
        {
            // Each trade is made at most once a turn, and only if every item that it costs passes
            // IsSurplus.
            foreach (var trade in page.TaskList.Values.Select(task => task.TaskChecker).OfType<ExchangeChecker>())
                if (trade.GetExchangeState() == ExchangeState.CanExchange && trade.CostList.TrueForAll(IsSurplus))
                    visit.Get<List<RewardItemInfo>>(trade.Exchange);
            while (page.GetTaskList().Find(task => task.CanGetReward) is { } task) visit.Get<List<RewardItemInfo>>(task.GetReward);
        }
        if (Client.Carnival.Activity is not { CanGetReward: true } carnival) return;
        visit.Notes.Add($"carnival {carnival.TaskProgress}/{carnival.TaskGoal}");
        visit.Get<List<RewardItemInfo>>(carnival.GetReward);
    }

    public override IEnumerable<string> Beliefs() =>
        from page in Pages
        from task in page.TaskList.Values
        where task.State == TaskState.Rewarded
        select $"task {task.Data.ID} is claimed";

    /// <summary>
    /// The bag must hold three times the price: at a cost of 10 he needs 30, which leaves him 20.
    /// </summary>
    private static bool IsSurplus(ItemAmount cost) => Thrift.CanSpare(cost) && cost.Data!.NowAmount >= 3 * cost.Amount;

    private static void Feast(Visit visit)
    {
        var feast = Client.DevotionValue;
        visit.Do(feast.GetShowDevotionValue);
        // Dishes pile up until the day's last visit and then go in one call.
        if (visit.IsLastOfDay && feast.DevotionItem!.NowAmount is > 0 and var dishes) visit.Do(done => feast.UseDevotionValueTool(dishes, done));
    }
}
