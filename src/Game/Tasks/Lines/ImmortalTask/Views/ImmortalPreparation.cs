/*
 * Fits a guild task to the team selection: it offers the heroes of the wanted type, shows the time
 * saved and starts the task on confirmation.
 */
namespace GameUI;

using GameClient;

/// <summary>The team for one of the guild's tasks. Its worth is the time that it saves.</summary>
public class ImmortalPreparation(ImmortalTaskInfo task) : FightPreparation
{
    public override string ConfirmText => StartsTask;
    public override string NoHeroText => task.RequirementStr;
    public override bool NeedsIdleHeroes => true;
    public override string StrengthIcon => "ico-timer";

    public override List<HeroInfo> GetHeros() => task.GetAvailableHeros();
    public override TeamInfo CopyTeam() => new(task.Team);

    /// <summary>
    /// A guild boost of 10 and three heroes give 10 + 5 * 2 = 20 percent. Max keeps an empty team
    /// from counting as -5.
    /// </summary>
    public override string Strength(TeamInfo team) =>
        (Client.Me.Guild?.LevelData.ImmortalBoost ?? 0) + ImmortalTaskInfo.BoostPerHero * Math.Max(0, team.ActualCount - 1) is > 0 and var percent
            ? $"时间 -{percent}%" : "无加速";

    public override void Confirm(TeamInfo team) => task.Start(team, success =>
    {
        // After a failure the selection stays open.
        if (success) UI.Dialog.CloseIfOnTop(UIType.Menu_FightPrepare);
    });
}
