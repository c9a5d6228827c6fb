/*
 * Compares the player's holding with the goods the running errand wants, and hands them in when
 * they suffice. SetData draws the count, and has the window closed when nothing is wanted. Devote
 * reads the errand again and closes the window before it sends the request.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Hands in what the running errand asks for.</summary>
public class DevoteItemDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/DevoteItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_DevoteItem, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public CommonItemIcon item;
    public Text txtCount;

    /// <summary>
    /// Null without a running errand, and for an errand that does not ask for goods.
    /// </summary>
    private static ItemAmount? Wanted => Client.RingTask.CurTaskInfo?.Data.GetDevoteItem;

    public static void Show() => UI.Dialog.ShowUI<DevoteItemDialog>(ThisInfo);

    /// <summary>What the player has, and what is asked for.</summary>
    public static string Count(ItemAmount wanted) =>
        $"{CommonUtil.GetAbbreviatedNumber((long)wanted.Data!.NowAmount)}/{CommonUtil.GetAbbreviatedNumber(wanted.Amount)}";

    public override void SetData()
    {
        if (Wanted is not { } wanted)
        {
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        item.SetItemIconData(wanted.Data);
        txtCount.Value = (wanted.Data!.NowAmount < wanted.Amount ? UIData.StrColorRed : UIData.StrColorDarkGreen) + Count(wanted) + UIData.StrColorEnd;
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void Devote()
    {
        if (Wanted is not { Data: { } goods } wanted) return;
        // An equal holding is enough: 5 of 5 is sent, while 4 of 5 leads to the gold check or the
        // shortage notice.
        if (goods.NowAmount >= wanted.Amount)
        {
            CloseIfOnTop();
            Client.RingTask.CurTaskInfo!.Devote(null);
        }
        else if (goods.ItemType == ItemType.RewardGold) UI.Interface.CheckGold(wanted.Amount);
        else Shortages.Tell(goods, "物品不足");
    }

    public void FinishNow() => RingTaskFinishNowDialog.Show();
}
