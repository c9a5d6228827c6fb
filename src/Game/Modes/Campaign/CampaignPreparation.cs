namespace GameUI;

using GameClient;

/// <summary>The campaign's team is saved, and sets out for the level that was chosen, or else for the idle one.</summary>
public class CampaignPreparation : FightPreparation
{
    public override string ConfirmText => StartsFight;

    /// <param name="level">Where the team will go; null to stay on the idle level.</param>
    public static void Open(CampaignInfo? level = null)
    {
        if (!CheckTeamIsFree()) return;
        UIInfo.battleLevel = level;
        FightPrepareBoard.Show(FightPrepareClass.Adventure);
    }

    private static bool CheckTeamIsFree()
    {
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("挑战大妖中不能更换阵容");
        return !Client.Campaign.IsBusyWithBoss;
    }

    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();

    public override void Confirm(TeamInfo team)
    {
        // A step back may have led here from a fight that was begun meanwhile.
        if (!CheckTeamIsFree() || (UIInfo.battleLevel as CampaignInfo ?? Client.Campaign.GetNowHookCampaign()) is not { } level) return;
        var state = level.GetEnterState();
        if (state != CampaignEnterState.CanEnter && !level.Unlocked) CampaignEnterMsg.ShowEnterState(state, level);
        else AskIfNotFull(team, GetHeros().Count, () => Client.Campaign.SaveTeam(team, isSaved =>
        {
            if (isSaved) FightCheck.CheckAdventure(team, level.LevelData, () => Start(level));
        }));
    }

    private static void Start(CampaignInfo level)
    {
        PlayStartSound();
        level.StartGame(_ => AdventurePlayBoard.Show());
    }
}
