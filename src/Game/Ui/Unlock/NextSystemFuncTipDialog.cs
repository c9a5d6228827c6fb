namespace GameUI;

using Engine;
using GameClient;

/// <summary>Tells of one function that is still to come.</summary>
public class NextSystemFuncTipDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_NextSystemFuncTip, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/NextSystemFuncTipDialog"]);

    public Image sprIcon;
    public Text labFuncName, labDescribe;

    private SystemFunc? func;

    public static void Show(SystemFunc func) => UI.Dialog.ShowUI<NextSystemFuncTipDialog>(ThisInfo, dialog => dialog.func = func);

    public override void SetData()
    {
        func ??= Client.FuncMgr.GetNextLevelUnlockFunc();
        if (func is null) return;
        sprIcon.Sprite = AtlasManager.GetSprite(func.Icon);
        labFuncName.Value = func.DisplayName;
        labDescribe.Value = func.Description;
    }
}
