namespace GameUI;

using Engine;
using GameClient;

/// <summary>The price of an offer: nothing, money, or an amount of a currency, perhaps beside what it would be without its discount.</summary>
[UiElement]
public class OfferPrice : Component
{
    public Text txtBuy, txtPrice, txtFullPrice;
    public Image imgCurrencyIcon;

    /// <param name="discount">Tenths of the full price; 0 for none.</param>
    public void Show(ItemAmount price, int discount = 0)
    {
        bool isInCurrency = price.Amount > 0 && !price.IsMoney();
        txtBuy.SetShown(!isInCurrency);
        txtBuy.Value = price.Amount == 0 ? "免费" : Prices.MoneyText(price.Amount);
        imgCurrencyIcon.SetShown(isInCurrency);
        imgCurrencyIcon.Show(price.Data?.Icon.Content);
        txtPrice.SetShown(isInCurrency);
        txtPrice.Value = $"{price.Amount}";
        txtFullPrice.SetShown(isInCurrency && discount > 0);
        if (discount > 0) txtFullPrice.Value = $"{MathF.Ceiling(price.Amount * 10f / discount)}";
    }
}

/// <summary>Words on small flags.</summary>
public static class Flags
{
    /// <summary>Shows the flag that a label lies on, or hides it for no text.</summary>
    public static void ShowFlag(this Text label, string? text, string? sprite = null)
    {
        var flag = label.Host.Parent!;
        flag.Active = text is not null;
        label.Value = text ?? "";
        if (sprite is not null) flag.Get<Image>()!.Sprite = AtlasManager.GetSprite(sprite);
    }

    public static void ShowDiscount(this Text label, int tenths) => label.ShowFlag(tenths > 0 ? CommonUtil.GetChineseNum(tenths) + "折" : null);
}
