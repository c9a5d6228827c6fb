/*
 * Offers owned items in a list and hands the chosen one to a callback. Both Show overloads go
 * through SetData to Fill, which keeps the callback and filters the items; a chosen entry is then
 * reported to OnSelectItem.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets the player choose one of his items.</summary>
public class SelectItemDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/SelectItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SelectItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static SelectItemDialog? instance => Newest.Of<SelectItemDialog>();

    public LoopListContent content;
    public SceneObject goEmpty;
    private Action<ItemData>? onSelect;
    public ItemData? selectedData { get; private set; }

    public static void Show(ItemType type, Action<ItemData>? onSelect) =>
        UI.Dialog.ShowUI<SelectItemDialog>(ThisInfo, dialog => dialog.SetData(type, onSelect));

    /// <summary>Offers everything that the player owns.</summary>
    public static void Show(Action<ItemData>? onSelect) => UI.Dialog.ShowUI<SelectItemDialog>(ThisInfo, dialog => dialog.SetData(onSelect));

    public void SetData(ItemType type, Action<ItemData>? onSelect) => Fill(Client.Item.GetItems(type), onSelect);
    public void SetData(Action<ItemData>? onSelect) => Fill(Client.Item.GetItems(ItemClass.All), onSelect);

    private void Fill(List<ItemData> items, Action<ItemData>? onSelect)
    {
        this.onSelect = onSelect;
        // Items with an amount of 0 are left out, so goEmpty goes by the filtered count and not by
        // what the client returned.
        var owned = items.FindAll(item => item.NowAmount > 0);
        content.setData([.. owned]);
        goEmpty.Active = owned.Count == 0;
    }

    public void OnSelectItem(ItemData data)
    {
        // Set before the callback, so that it can already read selectedData; the dialog closes
        // after the callback returns.
        selectedData = data;
        onSelect?.Invoke(data);
        UI.Dialog.CloseUI();
    }
}
