/*
 * Lists what a chest may hold as one scrolling list, with heroes first, then equipment, then the
 * rest.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What may be in a chest.</summary>
public class ChestItemListDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chest/ChestItemListDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChestItemList, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public Text txtTitle;
    public LoopListContent content;

    [State] private ChestData? chest;

    /// <summary>
    /// A null chest keeps the one from before; if there was none, SetData leaves the dialog as it
    /// is.
    /// </summary>
    public static void Show(ChestData? chest) => UI.Dialog.ShowWith<ChestItemListDialog>(ThisInfo, dialog => dialog.chest = chest ?? dialog.chest);

    public override void SetData()
    {
        if (chest is null) return;
        txtTitle.Value = chest.Item.Name + "可获得物品";
        content.setData([.. chest.GetDisplayItemList().SelectMany(section => section).Select(item => new RewardItemInfo(item, 0))]);
    }
}
