namespace GameUI;

using Engine;
using GameClient;

/// <summary>A question about automatic runs that the player can ask not to hear again. That choice counts only with an answer.</summary>
public class EnableAutoFightDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/EnableAutoFightDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EnableAutoFight, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Toggle toggle;
    public Text txtTip;
    private Action? okAction, cancleAction;

    /// <summary>The actions close the dialog.</summary>
    public static void Show(string tip, Action? okAction, Action? cancleAction) => UI.Dialog.ShowWith<EnableAutoFightDialog>(ThisInfo,
        dialog =>
        {
            dialog.txtTip.Value = tip;
            dialog.okAction = okAction;
            dialog.cancleAction = cancleAction;
        });

    public override void SetData() => toggle.IsOn = !Client.Campaign.IsRemindAutoFight;

    public void OnClickOk() => Answer(okAction);
    public void OnClickCancle() => Answer(cancleAction);

    private void Answer(Action? action)
    {
        Client.Campaign.IsRemindAutoFight = !toggle.IsOn;
        action?.Invoke();
    }
}
