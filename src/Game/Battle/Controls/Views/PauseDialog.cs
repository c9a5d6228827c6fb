namespace GameUI;

using Engine;
using GameClient;

/// <summary>Stands over a fight that is held, and holds the music too.</summary>
public class PauseDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Pause, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Common/PauseDialog"]);

    public SceneObject[] waysOut;

    public static void Show() => UI.Dialog.ShowUI<PauseDialog>(ThisInfo);

    /// <summary>The boards of campaign and trial have a way out of their own, which settles the fight.</summary>
    public override void SetData() => Array.ForEach(waysOut, static button => button.Active = Client.Game.Mode is not (GameMode.Campaign or GameMode.Trial));

    public override void ShowUI()
    {
        base.ShowUI();
        AudioController.Instance?.PauseBGM();
    }

    public override void HideUI()
    {
        base.HideUI();
        AudioController.Instance?.ResumeBGM();
    }
}
