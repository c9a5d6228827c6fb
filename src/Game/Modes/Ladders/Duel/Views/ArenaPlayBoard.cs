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

/// <summary>Here the opponent brings his buffs and his artifact, too.</summary>
public class ArenaPlayPage : DuelPlayPage
{
    public SceneObject goQuickButton, enemybuffs;
    public SkillButton EnemyArtifactSkill;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Opponent is { } other) ShowBuffs(enemybuffs, other.Team, other, other.Officer, other.Stamp);
        goQuickButton.Active = !UIInfo.IsFirstArena;
    }

    public override void InitEnemyArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) =>
        EnemyArtifactSkill.ShowArtifact(skillInfo, artifactInfo);
}

/// <summary>Gives the fight up, after asking.</summary>
public class SurrenderButton : Component
{
    public void Ask()
    {
        var fight = GameManager.ins;
        if (!fight.Exists() || fight.gameIsOver || fight.NotInBattle) return;
        fight.PauseGame();
        NoticeTip.Warn(new("甘拜下风，确定认输？", 2, "认输", "取消", () => GiveUp(fight), fight.ResumeGame));
    }

    private static void GiveUp(GameManager fight)
    {
        // The report waits on game time, which the pause has stopped.
        fight.ResumeGame();
        fight.GameFail();
        if (fight.GameMode == GameMode.Arena) Client.EventMgr.SendEvent(EventEnum.Game_Arena_Surrender);
    }
}

/// <summary>A tap turns the camera to a fighter. Opponents are counted among those who still live.</summary>
public class ArenaChangeCamera : Component, IPointerClick
{
    public int heroIndex;
    public bool isEnemy;

    public void OnPointerClick(PointerEvent e) => UIInterface.ChangeCameraTarget(heroIndex, isEnemy, false);
}
