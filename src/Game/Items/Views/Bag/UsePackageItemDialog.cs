/*
 * Lets the player choose how many units of an item to use, and then uses them. SetData keeps the
 * item and its limit and starts at 1, ChangeUseAmount keeps the choice in range, and UseButton
 * checks the room for equipment before it closes the dialog and starts the use. The use itself
 * goes to the stack in PackageBoard.ShowItemInfo, so that must still be the item shown here.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Opens several boxes at once.</summary>
public class UsePackageItemDialog : DialogUI
{
    private const int MaxBoxes = 10;

    public const string ITEM_NAME = "UI/Dialog/Package/UsePackageItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_UsePackageItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its amount buttons reach it through this.</summary>
    public static UsePackageItemDialog? instance => Newest.Of<UsePackageItemDialog>();

    public CommonItemIcon itemIcon;
    public Text labName, labNowAmount, labUseAmount, labMaxAmount;
    private ItemData? data;
    [State] private int chipAmount = 1, maxCount = 1;

    public static void Show(ItemData data, int maxCount) => UI.Dialog.ShowUI<UsePackageItemDialog>(ThisInfo, dialog => dialog.SetData(data, maxCount));

    /// <summary>After a step back, which brings nothing along, the bag knows what the player was looking at.</summary>
    public override void SetData()
    {
        // The limit is the smaller of the stack and the item's MaxAmount; an emptied stack fills
        // nothing.
        if (data is null && PackageBoard.ShowItemInfo is { Amount: > 0 } stack) SetData(stack.Data!, Math.Min(stack.Amount, stack.Data!.MaxAmount));
    }

    public void SetData(ItemData data, int maxCount)
    {
        this.data = data;
        this.maxCount = maxCount;
        chipAmount = 1;
        itemIcon.SetItemIconData(data);
        labName.Value = data.Name;
        labNowAmount.Value = $"拥有 {UIData.StrColorDarkGreen}{data.NowAmount}{UIData.StrColorEnd} 件";
        labUseAmount.Value = chipAmount.ToString();
        labMaxAmount.Value = maxCount.ToString();
    }

    public void ChangeUseAmount(int amount, bool isMax)
    {
        // Math.Clamp throws when its upper bound is below its lower one, so maxCount must be at
        // least 1.
        chipAmount = isMax ? maxCount : Math.Clamp(chipAmount + amount, 1, maxCount);
        // With a limit of 30 and 8 chosen, +5 gives 13, which is cut to 10 for boxes and stays 13
        // for other items.
        if (chipAmount > MaxBoxes && data?.ItemType is ItemType.RewardBox or ItemType.RewardEquipBox)
        {
            chipAmount = MaxBoxes;
            TextTip.Show("一次性最多开启10个");
        }
        labUseAmount.Value = chipAmount.ToString();
    }

    public void UseButton()
    {
        // Counts one free place per box: 5 boxes with 4 places left lead to the extension dialog,
        // and nothing is used.
        if (data?.ItemType == ItemType.RewardEquipBox && Client.Bag.GetBagInfoByType(ItemClass.Equipment) is { } bag && bag.RemainRoom < chipAmount)
        {
            TextTip.Show("装备背包空间不足，快去扩充背包空间吧！");
            BagExtendDialog.Show(bag);
            return;
        }
        UI.Dialog.CloseUI();
        PackageBoard.ShowItemInfo?.Use(chipAmount, [], success =>
        {
            if (success) PackageBoard.RefreshOpen();
        });
    }
}
