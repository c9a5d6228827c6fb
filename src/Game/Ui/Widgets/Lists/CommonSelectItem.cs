/*
 * Supplies list entries for choosing items. CommonSelectItem reports clicks through callbacks and
 * keeps its own selection while MultiSelect is on; CommonSelectItemIcon keeps none and hands its
 * item straight to the open dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>An entry that can be one of several chosen.</summary>
public interface IMultiSelect : IPointerClick
{
    /// <summary>Whether a click selects and deselects the entry.</summary>
    bool MultiSelect { get; set; }
}

/// <summary>An item with its amount, to choose one or several.</summary>
public class CommonSelectItem : BaseLoopListItem, IMultiSelect
{
    public SceneObject? goSelectFlag;
    public Image? imgItemFrame, imgItemIcon;
    public Text? txtName, txtAmount;

    public Action<CommonSelectItem>? OnClieck;

    /// <summary>The entry and whether it is selected now.</summary>
    public Action<CommonSelectItem, bool>? OnMutilSelect;

    [State] public ItemAmount? data;
    [State] public bool isSelect;
    [State] private bool multiSelect;

    public bool MultiSelect
    {
        get => multiSelect;
        set
        {
            // Leaving the mode hides the flag but keeps isSelect, so switching it on again before
            // another binding brings the flag back.
            ShowFlag(value && isSelect);
            multiSelect = value;
        }
    }

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        // A null row keeps the former data, which is then drawn again; an entry that never had any
        // shows 0.
        if (obj is not null) data = (ItemAmount)obj;
        if (data?.Data is { } item)
        {
            imgItemFrame.Show(item.Icon.Frame);
            imgItemIcon.ShowInFrame(item.Icon.Content);
            if (txtName.Exists() && item.Name.Length > 0) txtName.Value = item.Name;
        }
        txtAmount.SetText((data?.Amount ?? 0).ToString());
        // Binding ends multiple choice, so MultiSelect has to be set after it; the setter also
        // brings the flag in line with the cleared isSelect.
        isSelect = multiSelect = false;
    }

    public override void RefreshData()
    {
        multiSelect = false;
        ShowFlag(false);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (multiSelect)
        {
            isSelect = !isSelect;
            ShowFlag(isSelect);
            OnMutilSelect?.Invoke(this, isSelect);
        }
        // Runs in both modes and after the toggle, so a handler already sees the new isSelect.
        OnClieck?.Invoke(this);
    }

    private void ShowFlag(bool isShown) => goSelectFlag.SetShown(isShown);
}

/// <summary>An item to choose in the open <see cref="SelectItemDialog"/>.</summary>
public class CommonSelectItemIcon : BaseLoopListItem, IPointerClick
{
    public CommonItemIcon Icon;
    [State] public ItemData? data;

    public override void OnSetItemData(int index, object obj)
    {
        if (obj is null) return;
        data = (ItemData)obj;
        Icon.SetItemIconData(data, data.NowAmount);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // Without an open dialog the click has no effect.
        if (data is not null && SelectItemDialog.instance.Exists()) SelectItemDialog.instance.OnSelectItem(data);
    }
}
