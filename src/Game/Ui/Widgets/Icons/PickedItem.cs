namespace GameUI;

using Engine;
using GameClient;

/// <summary>An item of which units are picked: how many of how many, with a minus while there are any. Grey when the player has none.</summary>
[UiElement]
public class PickedItem : Component
{
    public CommonItemIcon itemIcon;
    public Text txtAmount;
    public EnchantItemCutButton cutButton;

    public void Show(ItemData item, int picked)
    {
        var owned = item.NowAmount;
        itemIcon.SetItemIconData(item);
        if (owned == 0) itemIcon.sprFrame.ShowGrade(0);
        UIGrey.SetGreyMaterail(itemIcon.sprIcon, owned == 0);
        txtAmount.Value = picked > 0 ? $"{picked}/{owned}" : $"{owned}";
        cutButton.Host.Active = picked > 0;
    }
}
