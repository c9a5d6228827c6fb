/*
 * Opens a dialog with a title and a row of rewards, both filled in by the callback given to
 * ShowWith. A null list is logged and leaves the row untouched, though the title is already set.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a box holds, before it can be opened.</summary>
public class TaskRewardListDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_TaskRewardList, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Common/TaskRewardListDialog"]) { IsNotCloseClear = true };

    public Text txtTitle;
    public RewardRow rewards;

    public static void Show(string title, List<RewardItemInfo>? rewards) => UI.Dialog.ShowWith<TaskRewardListDialog>(ThisInfo, dialog =>
    {
        dialog.txtTitle.Value = title;
        if (rewards is null) Log.Error("************* Reward List is null ! ************");
        else dialog.rewards.Show(rewards);
    });
}
