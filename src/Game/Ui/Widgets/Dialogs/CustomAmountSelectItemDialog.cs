/*
 * Lists items and reports the one that is tapped. Show opens the dialog, and SetData fills the
 * loop list, whose entries draw themselves from their ItemAmount. A tapped entry finds the dialog
 * through instance and calls OnSelectItem, which ends the choice: there is no separate
 * confirmation.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets the player pick one of a list of items.</summary>
public class CustomAmountSelectItemDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/CustomAmountSelectItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CustomAmountSelectItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static CustomAmountSelectItemDialog? instance => Newest.Of<CustomAmountSelectItemDialog>();

    public LoopListContent content;
    public SceneObject goEmpty;
    private Action<ItemData>? onSelect;
    public ItemData? selectedData { get; private set; }

    public static void Show(List<ItemAmount> list, Action<ItemData>? onSelect) =>
        UI.Dialog.ShowUI<CustomAmountSelectItemDialog>(ThisInfo, dialog => dialog.SetData(list, onSelect));

    public void SetData(List<ItemAmount> list, Action<ItemData>? onSelect)
    {
        this.onSelect = onSelect;
        // The list gets a new collection, so adding to or removing from the caller's list later
        // doesn't change the rows.
        content.setData([.. list]);
        goEmpty.Active = list.Count == 0;
    }

    public void OnSelectItem(ItemData data)
    {
        selectedData = data;
        // Closes before the callback runs, so that a dialog opened by the callback comes after
        // this close and isn't hit by it.
        UI.Dialog.CloseUI();
        onSelect?.Invoke(data);
    }
}

/// <summary>An entry of the <see cref="CustomAmountSelectItemDialog"/>.</summary>
public class CustomAmountSelectItem : BaseLoopListItem<ItemAmount>, IPointerClick
{
    public CommonItemIcon Icon;

    protected override void Draw(ItemAmount item) => Icon.SetItemIconData(item.Data, item.Amount);

    public void OnPointerClick(PointerEvent e)
    {
        // A tap does nothing when the row has no item or the dialog is gone.
        if (info?.Data is { } item && CustomAmountSelectItemDialog.instance.Exists()) CustomAmountSelectItemDialog.instance.OnSelectItem(item);
    }
}
