namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The board of a fight that has none of its own: the team with its skills, a boss's life, and the wave where there are some.</summary>
public class PlainFightBoard : DialogUI, ICampaignUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_PlainFight, ["UI/Dialog/Tutorial/PlainFightBoard"], 0);

    public HUDProgressTeam bossBar;
    public FightTeam team;
    public SceneObject goWave;
    public Text txtWave;

    public static PlainFightBoard? instance => Newest.Of<PlainFightBoard>();

    public static void Show() => UI.Dialog.ShowUI<PlainFightBoard>(ThisInfo);

    protected override void OnEnabled() => GameModeBase.gameUIInterface = this;

    protected override void OnDisabled()
    {
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    public void ShowPlayUi(bool show) => team.SetShown(show);
    public void ShowBossHP(EnemyDef bossInfo, CharacterHealth characterHealth) => bossBar.Show(bossInfo, characterHealth);
    public void GetPackage() => PackageIcon.ins?.Collect();

    public void UpdateWave(int waveCount)
    {
        goWave.Active = true;
        txtWave.Value = $"第{waveCount}波";
    }
}
