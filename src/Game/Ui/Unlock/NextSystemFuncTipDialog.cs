/*
 * Fills a dialog with the icon, name and description of one function: the one passed to Show, or
 * else the next that a level unlocks.
 */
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

    public static void Show(SystemFunc func) => UI.Dialog.ShowUI<NextSystemFuncTipDialog>(ThisInfo, dialog => dialog.SetData(func));

    public override void SetData()
    {
        // A function shown before wins over the lookup; with neither, the widgets stay untouched.
        if ((func ?? Client.FuncMgr.GetNextLevelUnlockFunc()) is { } next) SetData(next);
    }

    public void SetData(SystemFunc func)
    {
        // Remembered even when it came from the lookup, so later argumentless calls repeat it.
        this.func = func;
        sprIcon.Sprite = AtlasManager.GetSprite(func.Icon);
        labFuncName.Value = func.DisplayName;
        labDescribe.Value = func.Description;
    }
}
