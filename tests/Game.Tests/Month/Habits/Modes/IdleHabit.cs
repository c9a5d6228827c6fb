/*
 * Collects income that has built up without a fight. Play takes the idle reward, the level
 * rewards, the boxes and the online gifts on each call, and on the day's last visit also spends
 * sweep tickets. OpenSpoils is shared with CampaignHabit, which calls it before it moves on to the
 * next level.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Takes what the time away, the time online and new levels have brought.</summary>
public sealed class IdleHabit : Habit
{
    private static ModCampaign Campaign => Client.Campaign;

    public override Stage When => Stage.Collect;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        // The time away is both the test against MinHookTime and the span for which the reward is
        // asked.
        long away = Client.System.NowTimeStamp - Campaign.HookTime;
        if (Campaign.CanGetHookReward && away >= Campaign.MinHookTime) visit.Do(done => Campaign.GetHookReward(away, (success, _, _) => done(success)));
        visit.Do(done => Client.Me.GetLevelUpReward((success, _, _, _) => done(success)));
        OpenSpoils(visit);

        if (Campaign.IsGetAllOnlineRewards) visit.Do(Campaign.RefreshOnlineReward);
        foreach (var gift in Campaign.GetRewardInfoList().Where(gift => gift.CanGetReward)) visit.Get<List<RewardItemInfo>>(gift.GetReward);

        // The smaller number counts: 5 tickets with 3 uses left make 3.
        int scrolls = Math.Min(Client.Item.FindItemByType(ItemType.SweepTicket)!.NowAmount, Campaign.RemainSpeedUpTimes);
        if (scrolls == 0 || !visit.IsLastOfDay) return;
        visit.Do(done => Campaign.GetNowHookCampaign()!.SpeedUp(scrolls, (success, _, _) => done(success)));
        // The day's count is raised here, after the request.
        Campaign.TodayUseSpeedTimes += scrolls;
    }

    public static void OpenSpoils(Visit visit)
    {
        if (Campaign.BoxCount > 0) visit.Do(done => Campaign.UseOnlineProgressBox((success, _, _) => done(success)));
    }
}
