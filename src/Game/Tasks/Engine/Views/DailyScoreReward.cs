/*
 * Draws the score and its boxes from the tasks whose condition is a DailyScoreGetChecker. It
 * listens to no event, so its owner calls ReFreshProgress after a change.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The day's activity score, with a box for each of its steps.</summary>
public class DailyScoreReward : Component
{
    public Text txtScore;
    public ChestBar boxes;

    public void ReFreshProgress()
    {
        var steps = Client.Task.Tasks.Where(task => task.TaskChecker is DailyScoreGetChecker).ToList();
        txtScore.Value = $"{Client.Task.DailyScoreGet}";
        // The tap keeps this same list, so a box's index still finds its own step.
        boxes.Show(Client.Task.DailyScoreGet, steps.ConvertAll(step => (step.Goal, step.State == TaskState.Rewarded)), index => Tap(steps[index]));
    }

    /// <summary>
    /// Goes by the state at the tap, not at the last drawing; a failed step does nothing.
    /// </summary>
    private static void Tap(TaskInfo step)
    {
        switch (step.State)
        {
            case TaskState.Locked: TextTip.Show("任务尚未开启"); break;
            case TaskState.Doing: GetItemPreviewDialog.Show("奖励预览", step.Data.RewardList, UI.Dialog.CloseUI, cancelText: "取消"); break;
            case TaskState.Completed: BaseTaskItem.Claim(step, TaskInfo.RewardHint); break;
            case TaskState.Rewarded: TextTip.Show("已领取该奖励"); break;
        }
    }
}
