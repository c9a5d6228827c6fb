/*
 * Sets the boss's name with the rest held back, reveals it after the given delay, and on the
 * button closes itself and moves on to the fight's scene.
 */
namespace GameUI;

using Engine;

/// <summary>Lies over the boss's entrance, and at its end names him and leads into the fight.</summary>
public class WorldBossNameBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_BossName, ["UI/Dialog/WorldBoss/WorldBossNameBoard"], 0);

    public Text nameText;
    public SceneObject latershowObject;

    public static void Show(float timeDelay, string name) => UI.Dialog.ShowUI<WorldBossNameBoard>(ThisInfo, board => board.SetName(timeDelay, name));

    public void SetName(float time, string bossName)
    {
        nameText.Value = bossName;
        latershowObject.Active = false;
        this.Delay(Reveal, time);
    }

    private void Reveal() => latershowObject.Active = true;

    /// <summary>
    /// The entrance is marked as seen even if the scene selecter no longer exists; only the change
    /// of scene depends on it.
    /// </summary>
    public void ButtonOK()
    {
        UI.Dialog.CloseUI();
        BossSceneSelecter.SetBossCGReaded();
        if (BossSceneSelecter.Ins.Exists()) BossSceneSelecter.Ins.EnterGameScene();
    }
}
