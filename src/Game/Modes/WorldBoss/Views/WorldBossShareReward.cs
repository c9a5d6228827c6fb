/*
 * Shows the floor tasks as a bar of chests and pays out the finished ones. The bar is drawn at
 * once from what is known, then again when the server has sent the total damage, when damage or
 * the day changes, and after a claim.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The chests that everybody may open once the boss has been brought to certain floors. Each is a daily task.</summary>
public class WorldBossShareReward : Component
{
    public ChestBar chests;

    /// <summary>By rising floors.</summary>
    private static List<TaskInfo> Tasks => [.. Client.Task.Tasks.Where(task => task.TaskChecker is WorldBossFloorChecker)];

    protected override void OnEnabled()
    {
        this.ListenWhileShown(ReFreshProgress, EventEnum.Game_WorldBoss_OnDamageChange, EventEnum.System_OverDay);
        ReFreshProgress();
        Client.WorldBoss.GetCurrentField()?.GetTotalDamage(success =>
        {
            if (success && this.Exists()) ReFreshProgress();
        });
    }

    public void ReFreshProgress()
    {
        var tasks = Tasks;
        foreach (var task in tasks) task.CheckState();
        // These tasks measure the same floor, so the last one's progress serves for the whole bar.
        // The tap handler looks into the same list that the bar was drawn from, so the indexes
        // agree.
        chests.Show(tasks.LastOrDefault()?.Progress ?? 0, tasks.ConvertAll(task => (task.Goal, task.State == TaskState.Rewarded)), index => Open(tasks[index]));
    }

    private void Open(TaskInfo task)
    {
        switch (task.State)
        {
            case TaskState.Locked: TextTip.Show("任务尚未开启"); break;
            case TaskState.Doing: GetItemPreviewDialog.Show("奖励预览", task.Data.RewardList, UI.Dialog.CloseUI, cancelText: "取消"); break;
            case TaskState.Rewarded: TextTip.Show("已领取该奖励"); break;
            // If the room check fails, no case matches and the reward isn't asked for.
            case TaskState.Completed when UI.Interface.CheckRoom(task.Data.RewardList): task.GetReward(OnClaimed); break;
        }
    }

    private void OnClaimed(bool success, List<RewardItemInfo>? lines)
    {
        if (!success) return;
        GetItemDialog.Show("任务完成", lines, TaskInfo.RewardHint);
        if (this.Exists()) ReFreshProgress();
    }
}
