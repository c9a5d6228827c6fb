/*
 * Saves the chosen team and, only when the save succeeds, sends it to the field held in
 * WorldBossBoard.ShowWorldBossInfo. StartOrRevive decides what follows: a revival offer, a hint
 * about the team, or the fight. It takes field and team afresh from shared state, not from
 * Confirm, so it can also be called by itself once a team is saved.
 */
namespace GameUI;

using GameClient;

/// <summary>The team is saved and sets out for the field that is shown; while it is down, he is offered its revival.</summary>
public class WorldBossPreparation : FightPreparation
{
    public override string ConfirmText => StartsFight;
    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();
    public override TeamInfo CopyTeam() => Client.WorldBoss.Team is { } team ? new WorldBossTeamInfo(team) : new WorldBossTeamInfo();

    public override void Confirm(TeamInfo team) => Client.WorldBoss.SetTeam(team, isSaved =>
    {
        if (isSaved) StartOrRevive();
    });

    public static void StartOrRevive()
    {
        if (WorldBossBoard.ShowWorldBossInfo is not { } field) return;
        // Tested before the team, so a running countdown brings the revival offer even when the
        // team is empty.
        if (field.TeamReviveCD > 0) OfferRevival(field);
        else if (Client.WorldBoss.Team is not { ActualCount: > 0 } team)
        {
            TextTip.Show("请先设置出战队伍哦！");
            NoticeTip.Show(new("队伍未设置，请先设置队伍。", () => FightPrepareBoard.Show(FightPrepareClass.WorldBoss)));
        }
        else if (team.HasWorkingHero) TextTip.Show(WorkingHeroTip);
        else
        {
            field.StartGame();
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
        }
    }

    private static void OfferRevival(WorldBossInfo field)
    {
        if (Client.Me.Gem.Amount < field.GemReviveCost) TextTip.Show("您的元宝不足！");
        else NoticeTip.Show(new($"是否花费{field.GemReviveCost}元宝立即复活？", () => field.GemRevive(success => TextTip.Show(success ? "复活成功" : "复活失败"))));
    }
}
