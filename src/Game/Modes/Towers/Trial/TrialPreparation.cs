/*
 * Offers the chapter's admitted heroes and a team taken from the trial's; confirming checks entry
 * and team, saves the team on the server, then starts the fight.
 */
namespace GameUI;

using GameClient;

/// <summary>The team of a trial, of those heroes whom its chapter admits.</summary>
public class TrialPreparation(TrialInfo trial) : FightPreparation
{
    public override string ConfirmText => StartsFight;
    public override string Advice => trial.Data.Chapter.Advice;

    public override List<HeroInfo> GetHeros() => trial.GetAvailableHeros();
    public override TeamInfo CopyTeam() => CopyOrCampaign(trial.Team);

    public override void Confirm(TeamInfo team)
    {
        if (!trial.CanEnter) CampaignEnterMsg.ShowEnterState(trial.GetEnterState());
        else FightCheck.CheckAdventure(team, trial.LevelData, () => AskIfNotFull(team, GetHeros().Count, () => trial.SaveTeam(team, Start)));
    }

    /// <summary>
    /// Runs with the outcome of the save, so no fight begins with a team that failed to be saved.
    /// </summary>
    private void Start(bool isSaved)
    {
        if (!isSaved) return;
        PlayStartSound();
        trial.StartGame(ResumeMusicUnless);
    }
}
