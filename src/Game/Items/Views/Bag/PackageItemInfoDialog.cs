namespace GameUI;

using Engine;
using GameClient;

/// <summary>One item of the bag: what it is, where more comes from, and the ways to sell and to use it.</summary>
public partial class PackageItemInfoDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Package/PackageItemInfoDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_PackageItemInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public CommonItemIcon itemIcon;
    public Text txtItemName, txtItemAmount, txtItemIntro, txtItemStroy, txtItemSalePrice;
    public SceneObject goUseButton;
    public GetWayContent GetWayContent;

    private GridBagItemInfo? info;

    public static void Show(GridBagItemInfo info)
    {
        PackageBoard.ShowItemInfo = info.BagItemInfo;
        UI.Dialog.ShowUI<PackageItemInfoDialog>(ThisInfo, dialog => dialog.SetData(info));
    }

    /// <summary>After a step back, which brings nothing along, the bag knows what the player was looking at.</summary>
    public override void SetData()
    {
        if (info is null && PackageBoard.ShowItemInfo is { } stack) SetData(new GridBagItemInfo(stack, 0, 0));
    }

    public void SetData(GridBagItemInfo info)
    {
        this.info = info;
        var item = info.Data;
        Client.Bag.SetRead(item);
        itemIcon.SetItemIconData(item);
        txtItemName.Value = item.Name;
        ShowAmount();
        txtItemIntro.Value = item.GetDescription();
        // Some items have no story but their description.
        txtItemStroy.Value = item.Story == txtItemIntro.Value ? "" : item.Story;
        txtItemSalePrice.Value = item.SellingPrice.ToString();
        goUseButton.Active = Uses.ContainsKey(item.ItemType);
        GetWayContent.SetData(item.GetWayInfo.GetWayList);
    }

    private void ShowAmount() => txtItemAmount.Value = $"拥有 {UIData.StrColorDarkGreen}{info!.Amount}{UIData.StrColorEnd} 件";

    public override void ResumeUI()
    {
        base.ResumeUI();
        if (info is not { Amount: > 0 })
        {
            // Used up; whatever comes up here later isn't ours to close.
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        ShowAmount();
        GetWayContent.RefreshData();
    }

    public void BtnSale()
    {
        if (PackageBoard.ShowItemInfo is null) return;
        if (Client.Shop.GetFunc(ShopType.Normal) is { Unlocked: false } func) TextTip.Show(func.Description);
        else SellDialog.Show();
    }
}
