/*
 * Offers the ways of training and passes the chosen one to the callback given to Show. SetData
 * lists the values of Client.Home.PracticeItem, a cell's BtnChoose finds the dialog above it, and
 * Choose decides whether the way is accepted.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>How a hero is to train.</summary>
public class HomePracticeItemDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomePracticeItems, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomePracticeItemDialog"]);

    public LoopListContent lplItems;
    private Action<PracticeItem>? OnClick;

    public static void Show(Action<PracticeItem> onChosen) => UI.Dialog.ShowWith<HomePracticeItemDialog>(ThisInfo, dialog => dialog.OnClick = onChosen);

    public override void SetData() => lplItems.setData([.. Client.Home.PracticeItem.Values], lplItems.FocusFirst);

    /// <summary>
    /// The lock is tested before the cost, so one tap gives one reason. Only an accepted way closes
    /// the dialog; after a refusal the player can pick again.
    /// </summary>
    public void Choose(PracticeItem way)
    {
        if (!way.IsUnlock) TextTip.Show($"需要修炼池等级到达{way.UnlockLv}");
        else if (!way.CostItem.IsHeld()) Shortages.Tell(way.CostItem.Data, $"物品{way.CostItem.Data?.Name}不足");
        else
        {
            OnClick?.Invoke(way);
            CloseIfOnTop();
        }
    }
}

public class HomePracticePropItem : BaseLoopListItem<PracticeItem>
{
    public Image imgIcon, imgCost, imgSelect;
    public Text txtName, txtTime, txtCost;

    protected override void Draw(PracticeItem item)
    {
        imgIcon.Show(item.Icon);
        imgCost.Show(item.CostItem.Data?.Icon.Content);
        txtName.Value = item.Name;
        txtTime.Value = DateTimeExt.toDayHourMinSceStr(item.Time);
        // Without a catalogue item the held amount counts as 0.
        txtCost.ShowCost(item.CostItem.Amount, item.CostItem.Data?.NowAmount ?? 0, $"X{item.CostItem.Amount}");
        UIGrey.SetGreyMaterail(imgSelect, !item.IsUnlock);
    }

    public void BtnChoose() => this.GetAbove<HomePracticeItemDialog>()?.Choose(info);
}
