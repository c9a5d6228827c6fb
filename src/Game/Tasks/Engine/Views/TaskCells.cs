/*
 * Draws tasks as list cells and claims their rewards on a tap. BaseTaskItem fills the parts that
 * the cells share; the derived cells call its Draw first, then add to or overwrite the result.
 * Claim is static, so that the score boxes can use the same path.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>A task in a list. A tap claims it, or tells why not.</summary>
public abstract class BaseTaskItem : BaseLoopListItem<TaskInfo>, IPointerClick
{
    public Text labName, labDescribe, labProgress;
    public Image sprItemIcon;
    [Own] public Image background;
    public SceneObject imgStateTag, stamp, posReward;
    public CommonRewardItem reward;

    /// <summary>What the dialog of rewards says; null for its usual words.</summary>
    protected abstract string? RewardHint { get; }

    protected override void Draw(TaskInfo task)
    {
        Host.Name = $"{task.Data.ID}";
        background.Sprite = Sprites.Find(task.CanGetReward ? "cell-selected" : "cell-normal");
        sprItemIcon.Show(task.Data.Icon);
        labName.Value = task.Data.Name;
        labDescribe.Value = task.Data.Description;
        labProgress.Value = task.ProgressStr;
        imgStateTag.Active = task.State is TaskState.Completed or TaskState.Rewarded;
        // Searches hidden objects too, so the text is found and set even while it isn't shown.
        stamp.GetBelow<Text>(hiddenToo: true)!.Value = task.CanGetReward ? "领取" : "完成";
        // Rewards without item data are left out, as they have nothing to draw.
        posReward.ShowCopies(reward, task.Data.RewardList.Where(line => line.Data is not null), (part, line) => part.SetItemData(line, false));
        // Null is written as well, so a cell drawn anew for another task doesn't keep the forced
        // position.
        this.Get<FocusItem>()?.ForceFocusPos = task.CanGetReward ? imgStateTag : null;
    }

    public void OnPointerClick(PointerEvent e)
    {
        // A cell without a task matches no case, nor does a failed task, so the tap does nothing.
        switch (info?.State)
        {
            case TaskState.Locked: TextTip.Show("任务尚未开启"); break;
            case TaskState.Doing: TextTip.Show("任务尚未完成"); break;
            case TaskState.Rewarded: TextTip.Show("奖励已领取"); break;
            case TaskState.Completed: Claim(info, RewardHint); break;
        }
    }

    /// <summary>
    /// Room for the rewards is checked before anything is requested; without it the task stays
    /// claimable. A failed claim or an empty reward list opens no dialog.
    /// </summary>
    internal static void Claim(TaskInfo task, string? hint)
    {
        if (!UI.Interface.CheckRoom(task.Data.RewardList)) return;
        task.GetReward((success, lines) =>
        {
            if (success && lines is { Count: > 0 }) GetItemDialog.Show("任务完成", lines, hint);
        });
    }
}

/// <summary>A daily task or one of the maze tower, with the way to where it is done.</summary>
public class TaskListItem : BaseTaskItem
{
    /// <summary>A card with fewer days left shows them in red.</summary>
    private const int FewDays = 4;

    public Text txtActivity;
    public TaskGoToButton goToButton;

    protected override string RewardHint => TaskInfo.RewardHint;

    protected override void Draw(TaskInfo task)
    {
        base.Draw(task);
        // For a special card the progress is the days left: 3 are shown in red, 4 in green, and at
        // 0 the plain name from the base stays.
        if (task is { TaskChecker: SpecialCardChecker, Progress: >= 1 and var days })
            labName.Value = $"{task.Data.Name} {(days < FewDays ? UIData.StrColorRed : UIData.StrColorDarkGreen)}{days}天{UIData.StrColorEnd}";
        txtActivity.Host.Active = task.Data.ScoreGet != 0;
        txtActivity.Value = $"{UIData.StrColorDarkGreen}活跃度+{task.Data.ScoreGet}{UIData.StrColorEnd}";
        if (task.State == TaskState.Locked) labProgress.Value = "未开启";
        // Reads the tag that the base has just set, so progress gives way to the tag once the task
        // is completed or claimed.
        labProgress.Host.Parent!.Active = !imgStateTag.Active;
        goToButton.SetData(task.Data.GotoViewName, task.Data.GotoViewArgs, task.Data.GotoBtnText);
        goToButton.Host.Active = !string.IsNullOrEmpty(task.Data.GotoViewName);
    }
}

public class AchieveTaskListItem : BaseTaskItem
{
    public Slider sliProgress;

    protected override string? RewardHint => null;

    protected override void Draw(TaskInfo task)
    {
        base.Draw(task);
        sliProgress.Host.Active = !imgStateTag.Active;
        // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0. A goal
        // of 0 is skipped, since it can't be divided by.
        if (task.Goal != 0) sliProgress.Value = (float)task.Progress / task.Goal;
    }
}
