/*
 * Forms the common base of the duel pages and the game's way to reach them through IArenaUI. While
 * enabled, the page is registered in GameModeBase.gameUIInterface, through which health, artifacts
 * and visibility can be set. OnFrame does the rest by itself: it moves the trailing bars and keeps
 * the clock.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>What the boards of all duels show: both players and what is left of their teams, the clock, the own buffs and artifact.</summary>
public abstract class DuelPlayPage : Component, IArenaUI
{
    /// <summary>
    /// The part of the remaining gap that a trailing bar closes per frame. When health falls from 1
    /// to 0.5, the bar goes to 0.925, then to about 0.861.
    /// </summary>
    private const float TrailShare = 0.15f;
    private const int WarningSeconds = 20;

    public SceneObject goThis, mybuffs;
    public Text TimeLabel;
    public Image imgTimeOut;
    public TweenAlpha tweTimeOut;
    public CommonPlayerIcon MeIcon, EnemyIcon;
    public Slider myHPBar, enemyHPBar, myCenterBar, enemyCenterBar;
    public SkillButton MeArtifactSkill;
    /// <summary>
    /// Lies below the clamped clock, so the first frame writes the label.
    /// </summary>
    [State] private int shownTime = -1;

    protected static Opponent? Opponent => (Client.Game.MapInfo as DuelMapInfo)?.Opponent;

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        MeIcon.SetData(Client.Me);
        EnemyIcon.SetData(Opponent);
        ShowBuffs(mybuffs, Client.Game.GameInfo.Team, Client.Me, Client.Officer.GetNowOfficer(), Client.Officer.GetNowStamp());
    }

    protected override void OnDisabled()
    {
        // Another page may have registered itself before this one is disabled; its entry must
        // stay.
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    protected static void ShowBuffs(SceneObject place, TeamInfo? team, PlayerInfo player, OfficerData? officer, StampData? stamp)
    {
        // Copied to an array first, because destroying a child changes the collection being
        // walked.
        foreach (var old in place.Children.ToArray()) old.DestroyNow();
        // A missing team or a null list gives no combo icons; the buffs of VIP level, officer and
        // stamp still follow.
        foreach (var combo in Client.Skill.GetComboSkillList(team?.Heros) ?? []) ComboBuffIcon.Instantiate(place)?.SetData(combo.SkillInfo);
        foreach (var buff in player.VIPLevel.Data.Buffs.Concat(officer?.Buffs ?? [])) BuffIcon.Instantiate(place)?.SetData(buff);
        if (stamp?.Buff is { } ofStamp) BuffIcon.Instantiate(place)?.SetData(ofStamp);
    }

    protected override void OnFrame()
    {
        myCenterBar.Value += (myHPBar.Value - myCenterBar.Value) * TrailShare;
        enemyCenterBar.Value += (enemyHPBar.Value - enemyCenterBar.Value) * TrailShare;
        // The page is up before its scene, while the clock is still that of the idle level.
        bool isRunning = GameManager.ins.Exists() && GameManager.ins.gameModeBase is GameModeDuel;
        // Until the duel's own mode runs, the full time limit is shown; after that the clock,
        // which never shows less than 0.
        int time = isRunning ? Math.Max(0, UIInterface.CurrentTime()) : Client.Game.TimeLimit;
        // The text and the warning are touched only when the shown second changes.
        if (time == shownTime) return;
        shownTime = time;
        TimeLabel.Value = CommonUtil.GetSimpleFormatTime(time);
        // The warning includes its limit: off at 21 seconds, on from 20 down to 0.
        imgTimeOut.Host.Active = tweTimeOut.IsEnabled = time <= WarningSeconds;
    }

    /// <summary>
    /// Sets only the front bar; the centre bar follows in OnFrame.
    /// </summary>
    public void SetHpLeftMe(float hp) => myHPBar.Value = hp;
    public void SetHpLeftEnemy(float hp) => enemyHPBar.Value = hp;
    public void ShowPlayUi(bool show) => goThis.Active = show;
    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => MeArtifactSkill.ShowArtifact(skillInfo, artifactInfo);
    /// <summary>
    /// Empty by default, so only a page that shows the enemy's artifact needs to override it.
    /// </summary>
    public virtual void InitEnemyArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) { }
}
