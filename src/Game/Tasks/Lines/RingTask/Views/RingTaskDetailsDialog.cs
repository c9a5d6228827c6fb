/*
 * Shows one task of the offer before the player commits to it, with the rewards the server has
 * promised for it. Show hands the task to the dialog, and SetData draws from that copy of the
 * reference. StartTask sends the request through the module, whose event then turns the board from
 * offer to errand.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What an offered errand asks, costs and pays.</summary>
public class RingTaskDetailsDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/RingTask/RingTaskDetailsDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_RingTaskDetails, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text TaskRingNum, TaskName, TaskDescriptionTitle, TaskDescription, TxtGoldCost;
    public CommonItemIcon DevoteItem;
    public RingTaskItem kind;
    public RewardRow RewardItems;
    private RingTaskData? ringTaskData;

    public static void Show(RingTaskData data) => UI.Dialog.ShowWith<RingTaskDetailsDialog>(ThisInfo, dialog => dialog.ringTaskData = data);

    public override void SetData()
    {
        if (ringTaskData is not { } task) return;
        TaskRingNum.Value = $"第 {Client.RingTask.RingCount} 环";
        TaskName.Value = task.GetTaskTypeDesc + task.Name;
        TaskDescriptionTitle.Value = $"任务描述 （{task.Time / 60 % 60}分{task.Time % 60}秒）";
        TaskDescription.Value = RingTaskBoard.Describe(task);
        TxtGoldCost.Value = $"x{CommonUtil.GetAbbreviatedNumber(task.GoldCost)}";
        RewardItems.Show(Client.RingTask.RewardOf(task));
        RingTaskBoard.ShowGoal(task, kind, DevoteItem);
    }

    public void StartTask()
    {
        // Checked again although the tile has done so, since gold or the day's count may have
        // changed while the dialog was open. A failed request leaves it open.
        if (ringTaskData is null || !RingTaskBoard.CheckStart(ringTaskData)) return;
        Client.RingTask.StartTask(ringTaskData.ID, success =>
        {
            if (success) CloseIfOnTop();
        });
    }
}
