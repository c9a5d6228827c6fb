namespace GameUI;

/// <summary>Stands over a fight that is held, and holds the music too.</summary>
public class PauseDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Pause, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Common/PauseDialog"]);

    public static void Show() => UI.Dialog.ShowUI<PauseDialog>(ThisInfo);

    public override void ShowUI()
    {
        base.ShowUI();
        AudioController.Instance.PauseBGM();
    }

    public override void HideUI()
    {
        base.HideUI();
        AudioController.Instance.ResumeBGM();
    }
}
