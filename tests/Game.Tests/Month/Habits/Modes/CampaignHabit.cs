namespace Tests.Month;

using Game;
using GameClient;
using GameUI;

/// <summary>Goes from boss to boss as far as the story lets him. After two defeats by one of them he waits for the next visit.</summary>
public sealed class CampaignHabit : Habit
{
    /// <summary>After so many he looks after his heroes and the story.</summary>
    private const int BossesInARow = 2;

    private const int Tries = 2;

    private Visit? givenUp;

    private static ModCampaign Campaign => Client.Campaign;
    private static bool HasEnergy => Client.Me.AdventureValue.NowValue >= Client.Me.AdventureValue.CostAmout;

    public override Stage When => Stage.Campaign;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        for (int bosses = 0; bosses < BossesInARow && givenUp != visit && ReachUnbeatenLevel(visit); bosses++)
            if (!Enumerable.Range(0, Tries).Any(_ => HasEnergy && FightBoss(visit))) givenUp = visit;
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
        visit.Chronicle.Fights.Add(new BossFight(visit.Day, visit.Seconds, level.Data.MapID, Campaign.Team.TotalBattlePoint, isWon));
        visit.GoHome();
        return isWon;
    }
}
