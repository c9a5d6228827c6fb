/*
 * Shows a list of stacks with their total selling price and sells them all on confirmation. Show
 * passes the list in through SetDialogData; without one, SetData falls back to the owned gold
 * tickets. BtnOK starts one sale per stack and counts the answers, and Tell reports once, after
 * the last.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Sells everything that is good for nothing but its gold.</summary>
public class SellGoldItemDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Store/SellGoldItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SellGoldItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public Text labPrice;
    public SceneObject goSimpleItems, goLooplist;
    public CommonItemIcon[] itemList;
    public LoopListContent scrollContent;
    private List<BagItemInfo> infoList = [];

    public static void Show(List<BagItemInfo> _list) => UI.Dialog.ShowUI<SellGoldItemDialog>(ThisInfo, dialog => dialog.SetDialogData(_list));

    /// <summary>A step back brings no list along.</summary>
    public override void SetData()
    {
        if (infoList.Count == 0 && Client.Bag.GetItems(ItemType.GoldTicket) is { Count: > 0 } owned) SetDialogData(owned);
    }

    public void SetDialogData(List<BagItemInfo> _list)
    {
        if (_list.Count == 0)
        {
            Log.Error("list is null");
            return;
        }
        infoList = _list;
        // Summed as long, because price times amount may exceed int; the label then caps it at
        // int.MaxValue.
        long price = infoList.Sum(stack => (long)stack.Data!.SellingPrice * stack.Amount);
        // Shortened from ten thousand on, as an int is.
        labPrice.Value = CommonUtil.GetAbbreviatedNumber((int)Math.Min(price, int.MaxValue));
        // Up to itemList.Length stacks fit the fixed icons, and spare icons are hidden; a longer
        // list goes to the scroll list.
        bool isSimple = infoList.Count <= itemList.Length;
        goSimpleItems.Active = isSimple;
        goLooplist.Active = !isSimple;
        if (!isSimple) scrollContent.setData([.. infoList]);
        else
            for (int i = 0; i < itemList.Length; i++)
            {
                itemList[i].Host.Active = i < infoList.Count;
                if (i < infoList.Count) itemList[i].SetItemIconData(infoList[i].Data, infoList[i].Amount, "x");
            }
    }

    public void BtnOK()
    {
        // Holds the full count before the first sale, so an answer that comes at once can't bring
        // it to 0 early.
        int open = infoList.Count;
        bool isSold = open > 0;
        // Walks a copy, so an answer that changes infoList can't break the loop.
        foreach (var stack in infoList.ToArray())
            stack.Sell(stack.Amount, success =>
            {
                // One failure makes the whole result a failure, even if other stacks were sold.
                isSold &= success;
                if (--open == 0) Tell(isSold);
            });
    }

    private static void Tell(bool isSold)
    {
        TextTip.Show(isSold ? "出售成功" : "未出售成功");
        if (!isSold) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Sale_Buy);
        UI.Dialog.CloseIfOnTop(ThisInfo.Type);
    }
}
