/*
 * Keeps an amount between 1 and a maximum and shows it while the player changes it. Show leads to
 * SetData, which resets the amount; the amount buttons then reach the newest dialog through
 * instance and call ChangeMeridianChipAmount. Confirming only closes the dialog, and chipAmount
 * keeps the choice.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// For scripts: lets the player choose how many of an item go into the meridians. What is done with <see cref="chipAmount"/> is theirs to say.
/// </summary>
public class AddMeridianChipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/AddMeridianChipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_AddMeridianChipDialog, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    private static readonly Color amountColor = Color.FromBytes(0, 200, 0);

    public static AddMeridianChipDialog? instance => Newest.Of<AddMeridianChipDialog>();

    public CommonItemIcon itemIcon;
    public Text labName, labNowAmount, labUseAmount, labMaxAmount, labButton;
    [State] public int chipAmount { get; private set; } = 1;
    [State] private int maxCount = 1;

    public static void Show(ItemData data, int maxCount) => UI.Dialog.ShowWith<AddMeridianChipDialog>(ThisInfo, dialog => dialog.SetData(data, maxCount));

    public void SetData(ItemData data, int maxCount)
    {
        chipAmount = 1;
        // At least 1, because Math.Clamp throws when its maximum is below its minimum.
        this.maxCount = Math.Max(1, maxCount);
        itemIcon.SetItemIconData(data);
        labName.Value = data.Name;
        labNowAmount.Value = $"{UIData.StrColorDarkRed}拥有 {UIData.ColorText($"{data.NowAmount}", amountColor)} 件{UIData.StrColorEnd}";
        labMaxAmount.Value = $"{this.maxCount}";
        // A step of 0 fills the amount and button labels; it needs maxCount to be set already.
        ChangeMeridianChipAmount(0, false);
    }

    public void ChangeMeridianChipAmount(int amount, bool isMax)
    {
        // From 3, a step of +10 with a maximum of 8 gives 8; a step of -10 gives 1.
        chipAmount = isMax ? maxCount : Math.Clamp(chipAmount + amount, 1, maxCount);
        labUseAmount.Value = $"{chipAmount}";
        labButton.Value = chipAmount == maxCount ? "修炼" : "确定";
    }

    public void UseButton() => CloseIfOnTop();
}

public class AddMeridianUseAmountButton : AmountButton
{
    protected override void Step() => AddMeridianChipDialog.instance?.ChangeMeridianChipAmount(changeAmount, isMax);
}
