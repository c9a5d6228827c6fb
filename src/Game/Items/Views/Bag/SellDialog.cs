/*
 * Lets the player pick how many units of the item in PackageBoard.ShowItemInfo to sell, then sends
 * the sale. SetData starts at one unit, ChangeSellAmount keeps the amount within what is owned and
 * redraws, and BtnSell reports the outcome and closes only on success.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Sells units of the item that the bag is showing.</summary>
public class SellDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Package/SellDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Sell, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its amount buttons reach it through this.</summary>
    public static SellDialog? instance => Newest.Of<SellDialog>();

    public Text txtTitle, txtPreTip, txtPrice, txtAmount;
    private ItemData? data;
    [State] private int sellAmount;

    public static void Show() => UI.Dialog.ShowUI<SellDialog>(ThisInfo);

    public override void SetData()
    {
        data = PackageBoard.ShowItemInfo?.Data;
        if (data is null) return;
        sellAmount = 0;
        txtTitle.Value = "售出" + data.Name;
        ChangeSellAmount(1, false);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Starts over on return, since the owned amount may have changed meanwhile; the chosen
        // amount is lost.
        SetData();
    }

    public void ChangeSellAmount(int _amount, bool _isMax)
    {
        if (data is null) return;
        int owned = data.NowAmount;
        // Owning 5 with 3 chosen, +10 gives 5 and -10 gives 0.
        sellAmount = _isMax ? owned : Math.Clamp(sellAmount + _amount, 0, owned);
        txtPreTip.Value = sellAmount == 0 ? "售出单价：" : "获得总额：";
        // At 0 the price of one unit is shown, matching the label above; long keeps a large total
        // from overflowing int.
        txtPrice.Value = ((long)Math.Max(1, sellAmount) * data.SellingPrice).ToString();
        txtAmount.Value = $"{sellAmount}/{owned}";
    }

    public void BtnSell() => data?.MyInfo?.Sell(sellAmount, success =>
    {
        if (!success)
        {
            TextTip.Show("出售失败");
            return;
        }
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Sale_Buy);
        TextTip.Show("出售成功");
        PackageBoard.RefreshOpen();
        CloseIfOnTop();
    });
}
