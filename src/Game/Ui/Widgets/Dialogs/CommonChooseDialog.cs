namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets the player pick one of a few items. It can stay open, so that he uses several in a row.</summary>
public class CommonChooseDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/CommonChooseDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CommonChoose, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static CommonChooseDialog? instance => Newest.Of<CommonChooseDialog>();

    /// <summary>Each entry stands in a holder of its own.</summary>
    public CommonChooseItem[] Item;
    public Text txtTitle, txtTips;
    public ItemData? selectedData { get; private set; }
    private Action<ItemData>? onSelect;
    private List<ItemAmount> itemList = [];
    [State] private bool isCloseOK = true;

    /// <param name="isCloseOK">Whether a pick closes the dialog.</param>
    public static void Show(List<ItemAmount> itemList, Action<ItemData>? onSelect, string title, string tips, bool isCloseOK = true) =>
        UI.Dialog.ShowUI<CommonChooseDialog>(ThisInfo, dialog => dialog.SetData(itemList, onSelect, title, tips, isCloseOK));

    public void SetData(List<ItemAmount> itemList, Action<ItemData>? onSelect, string title, string tips, bool isCloseOK)
    {
        this.itemList = itemList;
        this.onSelect = onSelect;
        this.isCloseOK = isCloseOK;
        txtTitle.Value = title;
        txtTips.Value = tips;
        RefreshData();
    }

    public void RefreshData()
    {
        for (int i = 0; i < Item.Length; i++)
        {
            bool isUsed = i < itemList.Count && itemList[i].Data is not null;
            Item[i].Host.Parent!.Active = isUsed;
            if (!isUsed) continue;
            Item[i].SetData(itemList[i].Data!);
            if (selectedData is null && itemList[i].Amount > 0) SelectIntensifySymbol(itemList[i].Data!);
        }
    }

    public void SelectIntensifySymbol(ItemData data)
    {
        selectedData = data;
        foreach (var entry in Item) entry.SelectIntensifySymbol(data);
    }

    /// <param name="flag">True for the OK button.</param>
    public void BtnOKorCancel(bool flag)
    {
        if (flag && onSelect is not null && selectedData is null)
        {
            TextTip.Show("没有可以使用的物品哦,快去获取吧!");
            return;
        }
        if (!flag || isCloseOK) UI.Dialog.CloseUI();
        if (!flag) return;
        onSelect?.Invoke(selectedData!);
        if (!isCloseOK) RefreshData();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        if (itemList.Count == 0) UI.Dialog.AfterChange(UI.Dialog.CloseUI);
    }
}
