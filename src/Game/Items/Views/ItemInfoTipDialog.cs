namespace GameUI;

using System.Runtime.CompilerServices;
using Engine;
using GameClient;

/// <summary>Explains an item: what it is good for and how many the player has.</summary>
public class ItemInfoTipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/ItemInfoTipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ItemInfoTip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>What was explained at each step of the way back, since a hidden tip is released.</summary>
    private static ConditionalWeakTable<UIStack, ItemData>? dataList;

    public CommonItemIcon itemIcon;
    public Text txtAmount, txtIntro;
    public GetWayContent GetWayContent;
    private ItemData? data;

    public static void Show(ItemData? data)
    {
        if (data is null) TextTip.Show("物品信息出错！");
        else UI.Dialog.ShowUI<ItemInfoTipDialog>(ThisInfo, dialog => dialog.SetData(data));
    }

    public void SetData(ItemData _data)
    {
        data = _data;
        Client.Bag.SetRead(data);
        (dataList ??= []).AddOrUpdate(UI.Dialog.CurrentStack, data);
        RefreshData();
    }

    public void RefreshData()
    {
        if (data is null) return;
        itemIcon.SetItemIconData(data);
        bool isCounted = data.InBag && data.ItemType != ItemType.RewardEquip;
        txtAmount.Value = isCounted ? $"拥有 {UIData.StrColorDkGreen}{data.NowAmount}{UIData.StrColorEnd} 件" : "";
        txtIntro.Value = data.GetDescription();
        GetWayContent.SetData(data.GetWayInfo.GetWayList);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // One tip over another is the same dialog, so it may still hold what the upper one explained.
        if (dataList?.TryGetValue(UI.Dialog.CurrentStack, out var shown) == true) data = shown;
        if (data is null) UI.Dialog.AfterChange(UI.Dialog.CloseUI);
        else RefreshData();
    }
}
