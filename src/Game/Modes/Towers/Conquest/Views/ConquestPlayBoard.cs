namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The menu over a fight of the conquest. Its <see cref="ConquestPlayPage"/> does the work.</summary>
public class ConquestPlayBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Conquest/ConquestPlayBoard";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_ConquestPlay, [ITEM_NAME], 0);

    public static void Show()
    {
        UI.Dialog.ShowUI<ConquestPlayBoard>(ThisInfo);
        AudioController.Instance.PlayBGM(Client.Game.MapData!.BgMusic, true);
    }
}

/// <summary>The stage, the two sides' life and the artifact. Cards and skill buttons look after themselves.</summary>
public class ConquestPlayPage : Component, IArenaUI
{
    public Text labLevelName;
    public DuelHead head;
    public BuffList myBuffList;
    public SkillButton skiArtifact;

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        labLevelName.Value = $"第{CommonUtil.GetChineseNum((Client.Game.MapInfo as ConquestInfo)?.Data.MapID ?? 1)}层";
        myBuffList.Show(Client.Conquest.Team);
    }

    protected override void OnDisabled()
    {
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    public void SetHpLeftMe(float hp) => head.myHPBar.Value = hp;
    public void SetHpLeftEnemy(float hp) => head.enemyHPBar.Value = hp;
    public void ShowPlayUi(bool show) => Host.Active = show;

    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) =>
        (skiArtifact.Host.Active, skiArtifact.skillInfo) = (skillInfo is not null, skillInfo);
}
