/*
 * Shows a possible drop as an icon with an optional boss mark. DropItemListIcon wraps DropItemIcon
 * for loop lists and hides its entry when the list hands it something other than DropItemData.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Something that a map may drop. A tap explains it.</summary>
[UiElement]
public class DropItemIcon : Component, IPointerClick
{
    public CommonItemIcon itemIcon;
    public SceneObject? goBossTag;
    [State] private DropItemData? data;

    public void SetItemIconData(DropItemData _data)
    {
        data = _data;
        itemIcon.SetItemIconData(_data.Item);
        goBossTag.SetShown(_data.IsBossDrop);
    }

    /// <summary>
    /// Before any data is set this passes null, which the tip dialog answers with an error text.
    /// </summary>
    public void OnPointerClick(PointerEvent e) => ItemInfoTipDialog.Show(data?.Item);
}

/// <summary>The same as an entry of a list.</summary>
public class DropItemListIcon : BaseLoopListItem
{
    public DropItemIcon itemIcon;
    [State] private DropItemData? data;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        data = obj as DropItemData;
        Host.Active = data is not null;
        if (data is not null) itemIcon.SetItemIconData(data);
    }

    public override void RefreshData()
    {
        // The picture was drawn in OnSetItemData; a refresh only keeps an empty entry hidden.
        if (data is null) Host.Active = false;
    }
}
