namespace GameUI;

using GameClient;

/// <summary>
/// What setting up a team means for one kind of fight or task: who may be chosen, which team is changed, and what confirming does.
/// Each mode derives one and names it in <see cref="Of"/>. This one itself offers nobody and does nothing.
/// </summary>
public class FightPreparation
{
    public const string WorkingHeroTip = "队伍中含有勤务殿任务中英雄，请重新选择";
    protected const string StartsFight = "开始战斗", StartsTask = "开始任务";

    public static FightPreparation Of(FightPrepareClass fightClass) => fightClass switch
    {
        FightPrepareClass.None or FightPrepareClass.Adventure => new CampaignPreparation(),
        FightPrepareClass.WorldBoss => new WorldBossPreparation(),
        FightPrepareClass.Trials when UIInfo.battleLevel is TrialInfo trial => new TrialPreparation(trial),
        FightPrepareClass.Conquest when UIInfo.battleLevel is ConquestInfo stage => new ConquestPreparation(stage),
        FightPrepareClass.Maze => new MazePreparation(),
        FightPrepareClass.ArenaDefence => new DefencePreparation(Client.Arena.DefenceTeam, Client.Arena.SaveDefenceTeam),
        FightPrepareClass.MineDefence => new DefencePreparation(Client.Mine.Team, Client.Mine.SaveTeam),
        FightPrepareClass.Glory => new DefencePreparation(Client.Glory.Team, Client.Glory.SaveDefenceTeam),
        FightPrepareClass.ArenaBattle => new ArenaPreparation(),
        FightPrepareClass.Mine => new MinePreparation(),
        FightPrepareClass.ImmortalTask when ImmortalTaskBoard.NowInfo is { } task => new ImmortalPreparation(task),
        _ => new FightPreparation(),
    };

    /// <summary>Those who may be chosen.</summary>
    public virtual List<HeroInfo> GetHeros() => [];

    /// <summary>A copy to work on; the board never writes it back.</summary>
    public virtual TeamInfo CopyTeam() => new(Client.Campaign.Team);

    /// <summary>The same for a mode with a team of its own, which begins as the campaign's.</summary>
    protected static TeamInfo CopyOrCampaign(TeamInfo? own) => new(own is { Leader: not null } ? own : Client.Campaign.Team);

    /// <summary>The team has a leader, and nobody of it is away.</summary>
    public virtual void Confirm(TeamInfo team) { }

    public virtual string ConfirmText => "保存阵容";
    public virtual string NoHeroText => "当前没有可用英雄";

    /// <summary>A warning in place of the usual hint.</summary>
    public virtual string? Advice => null;

    /// <summary>Heroes keep their wounds from fight to fight, and the fallen can't be chosen.</summary>
    public virtual bool ShowsLife => false;

    /// <summary>Those who fight in the campaign can't be chosen.</summary>
    public virtual bool NeedsIdleHeroes => false;

    /// <summary>The picture beside <see cref="Strength"/>.</summary>
    public virtual string StrengthIcon => "ico-power";

    /// <summary>What the team is worth.</summary>
    public virtual string Strength(TeamInfo team) => $"{Math.Max(0, team.TotalBattlePoint)}";

    /// <summary>Goes on at once, or after asking when a place is free that one of those available could take.</summary>
    protected static void AskIfNotFull(TeamInfo team, int available, Action goOn)
    {
        if (team.ActualCount < Math.Min(team.HerosLimit, available)) NoticeTip.Show(new("还有英雄可以加入出战阵容，是否继续？", 2, "继续", "取消", goOn));
        else goOn();
    }

    protected static void PlayStartSound()
    {
        AudioController.Instance?.PauseBGM();
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
    }

    /// <summary>For the completion of a start that the server may refuse.</summary>
    protected static void ResumeMusicUnless(bool hasStarted)
    {
        if (!hasStarted) AudioController.Instance?.ResumeBGM();
    }
}
