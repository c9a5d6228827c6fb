/*
 * Lets the player pick a number of shakes, shows their gem price and orders them. ChangeShakeCount
 * keeps the number within what is left today; Shake checks the gems, closes the dialog and sends
 * the requests.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Shakes the money tree several times.</summary>
public class MoneyTreeContinueDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/MoneyTree/MoneyTreeContinueDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MoneyTreeContinue, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static MoneyTreeContinueDialog? instance => Newest.Of<MoneyTreeContinueDialog>();

    public Text labUseCount, labGemCount;

    [State] private int shakeCount = 1;

    public static void Show() => UI.Dialog.ShowUI<MoneyTreeContinueDialog>(ThisInfo);

    public override void SetData() => ChangeShakeCount(0, false);

    public void ChangeShakeCount(int count, bool isMax)
    {
        // With nothing left the limit is still 1, since Clamp throws when its maximum is below its
        // minimum.
        int most = Math.Max(1, Client.MoneyTree.RemainShakeCount);
        shakeCount = isMax ? most : Math.Clamp(shakeCount + count, 1, most);
        labUseCount.Value = $"{shakeCount}";
        int cost = Client.MoneyTree.CostGemByShakeCount(shakeCount);
        labGemCount.ShowCost(cost, Client.Me.Gem.Amount, $"x{cost}");
    }

    public void Shake()
    {
        var tree = Client.MoneyTree;
        Newest.Of<MoneyTreeDialog>()?.ShakeCount = shakeCount;
        if (!UI.Interface.CheckGems(tree.CostGemByShakeCount(shakeCount))) return;
        UI.Dialog.CloseUI();
        // Free shakes go first: 5 asked with 2 free sends 2 free and 3 paid. A negative free
        // remainder counts as 0.
        int free = Math.Clamp(tree.RemainFreeShakeCount, 0, shakeCount);
        if (free > 0) tree.ShakeMoneyTreeFree(free, null);
        if (shakeCount > free) tree.ShakeMoneyTreePay(shakeCount - free, null);
    }
}
