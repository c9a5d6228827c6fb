/*
 * Lets the player pick an amount between 1 and what he owns, and gives that many devotion items.
 * SetData resets the choice, ChangeUseAmount moves it, and UseButton sends it and closes the
 * dialog on success.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Asks how many items to give for devotion points.</summary>
public class UseDevotionDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_UseDevotion, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Activity/UseDevotionDialog"]);

    public static UseDevotionDialog? instance => Newest.Of<UseDevotionDialog>();

    public CommonItemIcon itemIcon;
    public Text labName, labNowAmount, labUseAmount, labMaxAmount;

    [State] private int chipAmount = 1, maxCount = 1;

    public static void Show() => UI.Dialog.ShowUI<UseDevotionDialog>(ThisInfo, null);

    public override void SetData()
    {
        if (Client.DevotionValue.DevotionItem is not { } item) return;
        chipAmount = 1;
        // At least 1 even when none is owned, since Math.Clamp throws when its minimum is above
        // its maximum.
        maxCount = Math.Max(1, item.NowAmount);
        itemIcon.SetItemIconData(item);
        labName.Value = item.Name;
        labUseAmount.Value = "1";
        labMaxAmount.Value = $"{maxCount}";
        labNowAmount.Value = $"拥有 {UIData.StrColorDarkGreen}{item.NowAmount}{UIData.StrColorEnd} 件";
    }

    public void ChangeUseAmount(int amount, bool isMax)
    {
        // With maxCount 5 and chipAmount 3, an amount of 10 gives 5 and one of -10 gives 1.
        chipAmount = isMax ? maxCount : Math.Clamp(chipAmount + amount, 1, maxCount);
        labUseAmount.Value = $"{chipAmount}";
    }

    public void UseButton() => Client.DevotionValue.UseDevotionValueTool(chipAmount, Completion.OnSuccess(CloseIfOnTop));
}
