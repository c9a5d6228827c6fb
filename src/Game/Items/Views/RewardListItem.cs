/*
 * Draws one list entry as either an item with its amount or a piece of equipment. OnSetItemData
 * sorts the object by type into info or equipInfo, and both drawing and taps go by which of them
 * is set.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A reward: an item or a piece of equipment. A tap explains it.</summary>
public class RewardListItem : BaseLoopListItem, IPointerClick
{
    public CommonItemIcon item;
    public CommonEquipIcon? equip;
    [State] private ItemAmount? info;
    [State] private EquipInfo? equipInfo;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        // A failed cast gives null, which also clears what a reused entry held before.
        info = obj as ItemAmount;
        equipInfo = obj as EquipInfo;
        RefreshData();
    }

    public override void RefreshData()
    {
        item.Host.Active = info is not null;
        Host.Active = info is not null || equipInfo is not null;
        if (info is not null) item.SetItemIconData(info.Data, info.Amount, "x");
        // The equipment icon is optional, so the lines that touch it come after this check.
        if (!equip.Exists()) return;
        equip.Host.Active = equipInfo is not null;
        if (equipInfo is not null) equip.SetItemIconData(equipInfo);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) ItemInfoTipDialog.Show(info.Data);
        else if (equipInfo is not null) EquipInfoTipDialog.Show(equipInfo, null);
    }
}
