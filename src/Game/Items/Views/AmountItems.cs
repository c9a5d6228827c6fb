namespace GameUI;

using Engine;
using GameClient;

/// <summary>What something costs, beside the picture of the item.</summary>
public class ItemAmountTipItem : BaseItem
{
    public Text txtAmount;
    public Image imgIcon;
    [State] private ItemData? item;

    /// <summary>Needed and owned; red when there isn't enough.</summary>
    public void SetData(ItemAmount itemAmount)
    {
        int owned = itemAmount.Data?.NowAmount ?? 0;
        Show(itemAmount, $"{Short(itemAmount.Amount)}/{Short(owned)}", owned < itemAmount.Amount ? UIData.StrColorRed : UIData.StrColorDarkGreen);
    }

    public void SetData(ItemAmount itemAmount, string unit) => Show(itemAmount, Short(itemAmount.Amount) + unit, UIData.StrColorDarkGreen);
    public void SetData(BagItemInfo info) => Show(info, Short(info.Amount), UIData.StrColorDarkGreen);

    public void SetData(ItemAmount itemAmount, Color color)
    {
        item = itemAmount.Data;
        imgIcon.Show(itemAmount.Data?.Icon.Content);
        txtAmount.Value = Short(itemAmount.Amount);
        txtAmount.Color = color;
    }

    /// <summary>What it is, and where it comes from.</summary>
    public void Explain() => ItemInfoTipDialog.Show(item);

    private void Show(ItemAmount pair, string text, string tag)
    {
        item = pair.Data;
        imgIcon.Show(pair.Data?.Icon.Content);
        txtAmount.Value = tag + text + UIData.StrColorEnd;
    }

    private static string Short(int amount) => CommonUtil.GetAbbreviatedNumber(amount);
}

/// <summary>A currency and how much of it, as an entry of a list.</summary>
public class CommonCoinItem : BaseLoopListItem<ItemAmount>
{
    public Image sprFrame, sprIcon;
    public Text labAmount;

    protected override void Draw(ItemAmount coins)
    {
        var icon = coins.GetIcon();
        sprFrame.Show(icon.Frame);
        sprIcon.ShowInFrame(icon.Content);
        labAmount.Value = icon.Amount.ToString()!;
    }
}
