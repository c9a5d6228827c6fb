/*
 * Pages through the tasks of the first payment activity, one tier at a time, with buttons to pay
 * or to claim. Opening, resuming and the arrows all go through Turn, which moves the index and has
 * ShowTaskInfo draw the tier. ShowTaskInfo also sets the task that GetReward will claim.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the first payments bring, a tier on each page.</summary>
public class FirstRechargeDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_FirstRecharge, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Activity/FirstRechargeDialog"]) { IsNotCloseClear = true };

    public Text txtRechargeTip, txtValue, txtProgress, txtReward;
    public RewardRow scrollContent;
    public SceneObject goRechargeButton, goRewardButton, goLeftButton, goRightButton;
    public float ClickInterval = 0.15f;

    [State] private readonly HashSet<int> readList = [];
    [State] private TaskInfo? nowTaskInfo;
    [State] private int index;
    [State] private double clickTime;

    private static ActivityInfo? Activity => Client.Activity.GetActivityByType(ActivityType.FirstPay);

    public static void Show()
    {
        if (!Client.Activity.GetFunc(ActivityType.FirstPay).CheckUnlocked()) return;
        // Stepping back by its own index puts the dialog on the first page wherever it was left: 2
        // - 2 = 0.
        if (Activity is not { TaskList.Count: > 0 }) TextTip.Show("未查询到活动");
        else UI.Dialog.ShowUI<FirstRechargeDialog>(ThisInfo, dialog => dialog.Turn(-dialog.index));
    }

    public override void SetData() => Turn(0);

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void ShowNextRecharge() => TurnByHand(1);
    public void ShowPreRecharge() => TurnByHand(-1);
    public void Recharge() => TaskGoToButton.GoTo(nameof(DiamondDialog), "");

    public void GetReward()
    {
        if (nowTaskInfo is not null) ActivityTaskItem.Claim(nowTaskInfo);
    }

    private void TurnByHand(int step)
    {
        if (Clock.GameTime - clickTime <= ClickInterval) TextTip.Show("点太快啦");
        else Turn(step);
        // Noted for refused taps too, so hurried tapping stays refused until a pause longer than
        // ClickInterval.
        clickTime = Clock.GameTime;
    }

    private void Turn(int step)
    {
        if (Activity is not { TaskList.Count: > 0 and var count } activity) return;
        // In C# the remainder keeps the sign, so count is added before the second one. With 3
        // tiers, back from 0 gives (-1 + 3) % 3 = 2, and on from 2 gives 0.
        index = ((index + step) % count + count) % count;
        goLeftButton.Active = goRightButton.Active = count > 1;
        ShowTaskInfo(activity.TaskList.Values.ElementAt(index));
        // The set holds task IDs, so a page seen twice counts once. This must follow ShowTaskInfo,
        // which adds the current one.
        if (readList.Count >= count) activity.Read();
    }

    private void ShowTaskInfo(TaskInfo task)
    {
        nowTaskInfo = task;
        readList.Add(task.Data.ID);
        txtRechargeTip.Value = Prices.MoneyText((task.TaskChecker as FirstPayChecker)?.Amount ?? task.Goal) + "及以上";
        txtValue.Value = task.Data.Name;
        // A finished tier shows its goal as reached, such as 6/6, whatever ProgressStr would say.
        txtProgress.Value = "进度：" + (task.State >= TaskState.Completed ? $"{task.Goal}/{task.Goal}" : task.ProgressStr);
        scrollContent.Show(task.Data.RewardList);
        // Hidden only while there is something to claim, so a tier already taken shows this button
        // beside the one marked as received.
        goRechargeButton.Active = !task.CanGetReward;
        goRewardButton.Active = task.State is TaskState.Completed or TaskState.Rewarded;
        txtReward.Value = task.State == TaskState.Rewarded ? "已领取" : "领取奖励";
    }
}
