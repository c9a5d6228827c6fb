/*
 * Shows one of the goods with its story, price and owned amount, and buys it. Show stores the
 * goods in info, SetData draws them, and BtnBuy acts on their state at the moment of the tap. A
 * successful purchase ends in OnBought, which closes the dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One of the goods at close sight, and the button that buys it.</summary>
public class StoreBuyDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Store/StoreBuyDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_StoreBuy, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public CommonItemIcon itemIcon;
    public Image sprCoinIcon;
    public Text labName, labNowAmount, labDescription, labStory, labBuyAmount, labPrice;
    public Color amountColor, buyColor;

    [State] private ShopItemInfo? info;

    public static void Show(ShopItemInfo info) => UI.Dialog.ShowWith<StoreBuyDialog>(ThisInfo, dialog => dialog.info = info);

    public override void SetData()
    {
        if (info is not { Data: { Item: var item } goods }) return;
        itemIcon.SetItemIconData(item);
        labName.Value = item.Name;
        labNowAmount.Value = $"{UIData.StrColorDarkRed}拥有 {UIData.ColorText($"{item.NowAmount}", amountColor)} 件{UIData.StrColorEnd}";
        labDescription.Value = item.GetDescription();
        labStory.Value = item.Story;
        // The story is hidden when it is empty or only repeats the description.
        labStory.SetShown(item.Story.Length > 0 && item.Story != labDescription.Value);
        labBuyAmount.Value = $"{UIData.StrColorBrown}购买 {UIData.ColorText($"{goods.ItemAmount}", buyColor)} 件{UIData.StrColorEnd}";
        sprCoinIcon.Show(goods.Currency.Icon.Content);
        labPrice.ShowCost(goods.CurrencyAmount, goods.Currency.NowAmount, $"{goods.CurrencyAmount}");
    }

    /// <summary>
    /// The owned amount and the balance may have changed under another dialog, so all is drawn
    /// again.
    /// </summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void BtnBuy()
    {
        // Without goods the value is null, which matches no case, and the tap does nothing.
        switch (info?.GetBuyState())
        {
            case ShopItemBuyState.SoldOut: TextTip.Show("该物品已售罄"); break;
            case ShopItemBuyState.NoCurrency: Shortages.Tell(info.Data.Currency, $"您的{info.Data.Currency.Name}数目不足，无法购买"); break;
            case ShopItemBuyState.NeedBagRoom: TextTip.Show("背包空间不足"); break;
            case ShopItemBuyState.CanBuy: info.Buy(OnBought); break;
        }
    }

    private void OnBought(bool success)
    {
        // After a failure the dialog stays open, so the player can try again.
        if (!success) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
        CloseIfOnTop();
    }
}
