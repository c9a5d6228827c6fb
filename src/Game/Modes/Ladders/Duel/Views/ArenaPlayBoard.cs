namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The board over a fight against another player's team.</summary>
public class ArenaPlayBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Arena/ArenaPlayBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ArenaPlay, [ITEM_NAME], 0);

    public static void Show()
    {
        UI.Dialog.ShowUI<ArenaPlayBoard>(ThisInfo);
        if (Enum.TryParse(Client.Game.MapData?.BgMusic, out AudioName music)) AudioController.Instance?.PlayBGM(music, true);
    }

    protected override void OnDisabled() => AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
}

/// <summary>Both players with their buffs and what is left of their teams, the clock, and the own heroes.</summary>
public class ArenaPlayPage : Component, IArenaUI
{
    private const float TrailShare = 0.15f;
    private const int WarningSeconds = 20;

    public SceneObject goThis, goQuickButton, mybuffs, enemybuffs;
    public Text TimeLabel;
    public Image imgTimeOut;
    public TweenAlpha tweTimeOut;
    public CommonPlayerIcon MeIcon, EnemyIcon;
    public Slider myHPBar, enemyHPBar, myCenterBar, enemyCenterBar;
    public SkillButton MeArtifactSkill, EnemyArtifactSkill;
    [State] private int shownTime = -1;

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        var opponent = (Client.Game.MapInfo as DuelMapInfo)?.Opponent;
        MeIcon.SetData(Client.Me);
        EnemyIcon.SetData(opponent);
        ShowBuffs(mybuffs, Client.Game.GameInfo.Team);
        ShowBuffs(enemybuffs, opponent?.Team);
        goQuickButton.Active = !UIInfo.IsFirstArena;
    }

    protected override void OnDisabled()
    {
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    private static void ShowBuffs(SceneObject place, TeamInfo? team)
    {
        foreach (var old in place.AllBelow<BuffIcon>(hiddenToo: true)) old.Host.Destroy();
        if (team is null) return;
        foreach (var buff in (team.ComboSkillList ?? []).Select(combo => combo.SkillInfo).Concat(team.BuffInfos).Take(6))
            BuffIcon.Instantiate(place)?.SetData(buff);
    }

    protected override void OnFrame()
    {
        myCenterBar.Value += (myHPBar.Value - myCenterBar.Value) * TrailShare;
        enemyCenterBar.Value += (enemyHPBar.Value - enemyCenterBar.Value) * TrailShare;
        // The page is up before its scene, while the clock is still that of the idle level.
        bool isRunning = GameManager.ins.Exists() && GameManager.ins.gameModeBase is GameModeDuel;
        int time = isRunning ? Math.Max(0, UIInterface.CurrentTime()) : Client.Game.TimeLimit;
        if (time == shownTime) return;
        TimeLabel.Value = CommonUtil.GetSimpleFormatTime(shownTime = time);
        imgTimeOut.Host.Active = tweTimeOut.IsEnabled = time <= WarningSeconds;
    }

    public void SetHpLeftMe(float hp) => myHPBar.Value = hp;
    public void SetHpLeftEnemy(float hp) => enemyHPBar.Value = hp;
    public void ShowPlayUi(bool show) => goThis.Active = show;
    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => Bind(MeArtifactSkill, skillInfo);
    public void InitEnemyArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => Bind(EnemyArtifactSkill, skillInfo);

    private static void Bind(SkillButton button, CharacterSkillSlot? skill) => (button.Host.Active, button.skillInfo) = (skill is not null, skill);
}

/// <summary>Gives the fight up, after asking.</summary>
public class SurrenderButton : Component
{
    public void Ask()
    {
        var fight = GameManager.ins;
        if (!fight.Exists() || fight.gameIsOver || fight.NotInBattle) return;
        fight.PauseGame();
        NoticeTip.Show(new("甘拜下风，确定认输？", 2, "认输", "取消", () => GiveUp(fight), fight.ResumeGame));
    }

    private static void GiveUp(GameManager fight)
    {
        // The report waits on game time, which the pause has stopped.
        fight.ResumeGame();
        fight.GameFail();
        if (fight.GameMode == GameMode.Arena) Client.EventMgr.SendEvent(EventEnum.Game_Arena_Surrender);
    }
}
