namespace GameUI;

using GameClient;

/// <summary>The campaign's team is saved, and sets out for the level that was chosen, or else for the idle one.</summary>
public class CampaignPreparation : FightPreparation
{
    public override string ConfirmText => StartsFight;

    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();

    public override void Confirm(TeamInfo team)
    {
        if ((UIInfo.battleLevel as CampaignInfo ?? Client.Campaign.GetNowHookCampaign()) is not { } level) return;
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
