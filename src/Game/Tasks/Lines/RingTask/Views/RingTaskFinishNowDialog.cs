/*
 * Shows the price of ending the errand at once, then pays and claims in one step. The claim
 * removes the errand and raises RingTask_RefreshInfo, at which SetData finds none and has the
 * dialog closed.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Ends the running errand for gems.</summary>
public class RingTaskFinishNowDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/RingTask/RingTaskFinishNowDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_RingTaskFinishNow, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtFinishNowCost;
    public RewardRow rewards;

    public static void Show() => UI.Dialog.ShowUI<RingTaskFinishNowDialog>(ThisInfo);

    /// <summary>The task may end beneath it, by its talk.</summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.RingTask_RefreshInfo);

    public override void SetData()
    {
        if (Client.RingTask.CurTaskInfo is not { } task)
        {
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        txtFinishNowCost.Value = $"x{task.FinishNowCostGem}";
        rewards.Show(task.NowTaskReward());
    }

    public void FinishNow()
    {
        // Room comes before gems, as the payment is sent before the claim. The price is reckoned
        // anew: 90 seconds left at 2 gems a minute add 3 to GemCost.
        if (Client.RingTask.CurTaskInfo is not { } task || !RingTaskBoard.CheckRoom(task) || !UI.Interface.CheckGems(task.FinishNowCostGem)) return;
        task.FinishNow((success, lines) =>
        {
            if (success) GetItemDialog.Show($"{task.Data.Name}奖励", lines);
        });
    }
}
