namespace Tests.Month;

using GameClient;

/// <summary>He waits for a short journey, and leaves the best long one running until he comes again.</summary>
public sealed class RingTaskHabit : Habit
{
    private const int ShortJourney = 300, RingsAVisit = 3;

    public override Stage When => Stage.Claim;
    public override string Function => "RingTask";

    public override void Play(Visit visit)
    {
        var ring = Client.RingTask;
        if (ring.CurTaskInfo is { } running && !Finish(visit, running)) return;
        visit.Do(done => ring.RefreshInfo(false, done));
        for (int number = 1; ring.LimitReached is null; number++)
        {
            var offers = ring.CurTaskList!.Where(task => task.GoldCost <= Client.Me.Gold.NowValue).OrderBy(task => (IsAtHand(task), task.Grade)).ToList();
            var quick = number < RingsAVisit ? offers.FindLast(task => task.Time <= ShortJourney && IsAtHand(task)) : null;
            if ((quick ?? offers.LastOrDefault()) is not { } chosen) return;
            visit.Do(done => ring.StartTask(chosen.ID, done));
            if (quick is null || !Finish(visit, ring.CurTaskInfo!)) return;
        }
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.RingTask.RingTodayCount} today, now {Client.RingTask.CurTaskInfo?.Data.Name}"];

    private static bool IsAtHand(RingTaskData task) => task.IsTalkTask || task.GetDevoteItem?.IsOwned() is true;

    /// <summary>What he can't do on the spot, and his fights haven't done, he buys off.</summary>
    private static bool Finish(Visit visit, RingTaskInfo task)
    {
        if (task.RemainSecs > ShortJourney) return false;
        visit.Wait(task.RemainSecs + 2);
        if (task.State == RingTaskState.Doing && IsAtHand(task.Data))
        {
            if (task.Data.IsDevoteTask) visit.Do(task.Devote);
            else Talk(visit);
            visit.Until(() => task.State == RingTaskState.Completed);
        }
        if (task.State == RingTaskState.Doing && Client.Me.Gem.Amount < task.FinishNowCostGem) return false;
        visit.Get<List<RewardItemInfo>>(task.FinishNow);
        return true;
    }

    private static void Talk(Visit visit)
    {
        var talk = Client.RingTask.CurTalkManager;
        for (talk.StartTalk(), visit.Wait(1); talk.IsTalked; visit.Wait(1)) talk.OnNextTalk();
    }
}
