/*
 * Shows a list of coming rewards and leaves the decision to two callbacks. Show opens the dialog
 * through UI.Dialog and fills it by SetListData, which sets the texts, picks the layout by the
 * number of entries and stores the callbacks for BtnOK and BtnCancle. Without a callback BtnOK
 * does nothing, while BtnCancle closes the dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the player will get, with a button that commits and one that doesn't.</summary>
public class GetItemPreviewDialog : DialogUI
{
    private const int RowLength = 5;

    public const string ITEM_NAME = "UI/Dialog/Common/GetItemPreviewDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetItemPreview, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public SceneObject goSimpleItems, goLooplist, noRewardTip, haveRewards;
    public CommonItemIcon[] itemList;
    public LoopListContent scrollContent;
    public Text labTitle, labTip, labOKText, labCancelText;
    private List<ItemAmount> rewardList = [];
    private Action? onClickOK, onClickCancel;

    /// <param name="onClickOK">Closes the dialog itself when it wants to.</param>
    /// <param name="onClickCancel">Null closes the dialog.</param>
    public static void Show(string title, List<ItemAmount>? itemList, Action? onClickOK, string? contentTip = null, string? okText = null,
        Action? onClickCancel = null, string? cancelText = null) =>
        UI.Dialog.ShowUI<GetItemPreviewDialog>(ThisInfo, dialog =>
            dialog.SetListData(title, contentTip, okText, itemList, onClickOK, cancelText, onClickCancel));

    public void SetListData(string title, string? contentTip, string? okText, List<ItemAmount>? itemList, Action? onClickOK, string? cancelText,
        Action? onClickCancel)
    {
        // A null list ends the filling before texts, icons or callbacks change; an empty one goes
        // on and shows the tip.
        if (itemList is null)
        {
            Log.Error("************* Reward List is null ! ************");
            return;
        }
        labTitle.Value = title;
        Write(labTip, contentTip);
        Write(labOKText, okText);
        Write(labCancelText, cancelText);
        rewardList = itemList;
        noRewardTip.Active = rewardList.Count == 0;
        haveRewards.Active = rewardList.Count > 0;
        // Five entries still fit the fixed row, six go to the scrolling list. With none the row is
        // chosen too, and the loop below switches its icons off.
        goSimpleItems.Active = rewardList.Count <= RowLength;
        goLooplist.Active = rewardList.Count > RowLength;
        if (rewardList.Count > RowLength) scrollContent.setData([.. rewardList]);
        else
            for (int i = 0; i < this.itemList.Length; i++)
            {
                // With three rewards, icons 0 to 2 are filled and the rest hidden, including those
                // that a longer list had shown before.
                bool isUsed = i < rewardList.Count;
                this.itemList[i].Host.Active = isUsed;
                if (isUsed) this.itemList[i].SetItemIconData(rewardList[i].Data, rewardList[i].Amount, "x");
            }
        // Replaced even by null, so that a second filling doesn't keep the callbacks of the first.
        this.onClickOK = onClickOK;
        this.onClickCancel = onClickCancel;
    }

    /// <summary>What isn't given stays as the template has it.</summary>
    private static void Write(Text label, string? text)
    {
        // An empty text counts as not given, so a label can't be blanked this way.
        if (!string.IsNullOrEmpty(text)) label.Value = text;
    }

    public void BtnOK() => onClickOK?.Invoke();

    public void BtnCancle()
    {
        // A given callback takes the place of the closing, so it has to close the dialog itself.
        if (onClickCancel is not null) onClickCancel();
        else UI.Dialog.CloseUI();
    }
}
