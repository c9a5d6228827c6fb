/*
 * Lists the heroes of sufficient level, the fallen too, but lets only the living into the copied
 * team. Confirm runs the checks, and Start then hands the team over and begins the fight.
 */
namespace GameUI;

using GameClient;

/// <summary>The team for a stage of the conquest, of heroes with the wounds that they have.</summary>
public class ConquestPreparation(ConquestInfo stage) : FightPreparation
{
    public override string ConfirmText => StartsFight;
    public override string NoHeroText => $"英雄等级需达到{Client.Conquest.HeroRequireLevel}级";
    public override bool ShowsLife => true;
    public override string? Advice => GetHeros() is [_, ..] heroes && heroes.TrueForAll(hero => hero.ConquestLife <= 0) ? "英雄均已阵亡，重置登仙台即可全部恢复" : null;

    public override List<HeroInfo> GetHeros() => Client.Conquest.GetAvailableHeros(false);

    public override TeamInfo CopyTeam()
    {
        var team = CopyOrCampaign(Client.Conquest.GetBattleTeam());
        // Filters here as well, so that no fallen hero stays in, whichever team CopyOrCampaign
        // returns.
        team.SetHeros(team.Members.Where(hero => hero.ConquestLife > 0));
        return team;
    }

    public override void Confirm(TeamInfo team)
    {
        if (stage.State != ConquestState.UnPass) TextTip.Show("当前层数不可进入");
        else FightCheck.CheckAdventure(team, stage.LevelData, () => AskIfNotFull(team, Client.Conquest.GetAvailableHeros(true).Count, () => Start(team)));
    }

    private void Start(TeamInfo team)
    {
        // Must come before StartGame, which reads the leader and the IDs from
        // Client.Conquest.Team.
        Client.Conquest.SetTeam(team);
        PlayStartSound();
        stage.StartGame(ResumeMusicUnless);
    }
}
