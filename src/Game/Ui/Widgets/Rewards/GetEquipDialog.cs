/*
 * Shows a single EquipInfo in a dialog that UI.Dialog opens; the data reaches it through the
 * callback that Show passes, which plays the reward sound and fills the icon.
 */
namespace GameUI;

using GameClient;

/// <summary>One piece of equipment that the player was given. Scripts open it.</summary>
public class GetEquipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/GetEquipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetEquip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonEquipIcon Equip;

    public static void Show(EquipInfo equipInfo) => UI.Dialog.ShowUI<GetEquipDialog>(ThisInfo, dialog => dialog.UpdateInfo(equipInfo));

    public void UpdateInfo(EquipInfo equipInfo)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        Equip.SetItemIconData(equipInfo);
    }
}
