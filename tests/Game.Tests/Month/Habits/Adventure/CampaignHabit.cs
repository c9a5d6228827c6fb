namespace Tests.Month;

using Game;
using GameClient;
using GameUI;

/// <summary>Goes from boss to boss as far as the story lets him. One who has beaten him is tried again at the next visit, or with a stronger team.</summary>
public sealed class CampaignHabit : Habit
{
    /// <summary>After so many he looks after his heroes and the story.</summary>
    private const int BossesInARow = 2;

    private const float GrowthForAnotherTry = 1.02f;

    private (Visit Visit, int Power)? lastLoss;

    private static ModCampaign Campaign => Client.Campaign;
    private static int Power => Campaign.Team.TotalBattlePoint;

    public override Stage When => Stage.Campaign;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        if (lastLoss?.Visit == visit && Power < lastLoss.Value.Power * GrowthForAnotherTry) return;
        for (int fights = 0; fights < BossesInARow && ReachUnbeatenLevel(visit); fights++)
        {
            if (Client.Me.AdventureValue.NowValue < Client.Me.AdventureValue.CostAmout) return;
            if (FightBoss(visit)) continue;
            lastLoss = (visit, Power);
            return;
        }
    }

    private static bool ReachUnbeatenLevel(Visit visit)
    {
        if (Campaign.GetNowHookCampaign() is not { IsKillBoss: true } level) return true;
        if (level.NextCampaign is not { } next || Client.MainTask.CurTaskInfo is { IsPlayerLevelTask: true } or { IsCompleted: true }) return false;
        IdleHabit.OpenSpoils(visit);
        visit.Do(next.StartGame);
        visit.GoHome();
        return true;
    }

    private static bool FightBoss(Visit visit)
    {
        var level = Campaign.GetNowHookCampaign()!;
        visit.Wait(Campaign.MazeCountTime + 1);
        AdventurePlayBoard.Show();
        visit.Until(() => UI.Dialog.IsOnTop(UIType.Menu_AdventurePlay));
        bool isWon = visit.Fight(AdventurePlayBoard.instance!.FightButton);
        visit.Chronicle.Fights.Add(new BossFight(visit.Day, visit.Seconds, level.Data.MapID, Power, isWon));
        visit.GoHome();
        return isWon;
    }
}
