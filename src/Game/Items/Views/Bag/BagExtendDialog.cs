/*
 * Lets the player choose how many rooms to add to a bag, shows the price in gems and asks the bag
 * to grow. Show stores the bag, the number of rooms and the callback; the plus and minus buttons
 * change the number, and each change redraws the price.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>More rooms for a bag.</summary>
public class BagExtendDialog : DialogUI
{
    private const int MaxRooms = 10;

    public const string ITEM_NAME = "UI/Dialog/Package/BagExtendDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_PackageExtend, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtExtend, txtCostAmount;
    private BagInfo? bagInfo;
    private Action<bool>? onDone;
    [State] private int extendRoom = 1;

    public static void Show(BagInfo bagInfo) => Show(bagInfo, 1, null);

    /// <param name="onDone">Whether the bag has grown.</param>
    public static void Show(BagInfo bagInfo, int extendRooms, Action<bool>? onDone) => UI.Dialog.ShowUI<BagExtendDialog>(ThisInfo, dialog =>
    {
        dialog.bagInfo = bagInfo;
        dialog.extendRoom = extendRooms;
        dialog.onDone = onDone;
    });

    public override void SetData()
    {
        // A step back doesn't say which.
        bagInfo ??= PackageBoard.instance?.ShowBagInfo ?? Client.Bag.GetBagList().FirstOrDefault();
        Draw();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        Draw();
    }

    /// <summary>
    /// Worked out anew at each reading, so it follows extendRoom. Without a bag it is 0.
    /// </summary>
    private long Cost => bagInfo?.GetExtendCost(extendRoom, ItemType.Gem) ?? 0;

    private void Draw()
    {
        txtExtend.Value = extendRoom.ToString();
        txtCostAmount.Value = (Client.Me.Gem.Amount < Cost ? UIData.StrColorRed : UIData.StrColorDarkGreen) + $"x{Cost}" + UIData.StrColorEnd;
    }

    /// <summary>
    /// At the limit the step is 0, so the buttons keep the number from 1 to 10: a tap at 10 only
    /// redraws.
    /// </summary>
    public void BtnAdd() => Change(extendRoom < MaxRooms ? 1 : 0);
    public void BtnReduce() => Change(extendRoom > 1 ? -1 : 0);

    private void Change(int rooms)
    {
        extendRoom += rooms;
        Draw();
    }

    public void BtnExtend()
    {
        if (!UI.Interface.CheckGems(Cost)) return;
        // The dialog closes before the caller is told, and on failure too; success only reaches
        // onDone, which is null when none was given.
        bagInfo?.Extend(extendRoom, success =>
        {
            CloseIfOnTop();
            onDone?.Invoke(success);
        });
    }
}
