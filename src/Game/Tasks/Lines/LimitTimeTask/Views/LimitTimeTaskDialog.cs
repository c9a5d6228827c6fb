/*
 * Shows whichever task GetShowTask picks and lets the player claim its reward. Opening, resuming,
 * a claim and the end of a window lead to UpdateInfo, which picks anew and draws through
 * ShowTaskInfo. In between, a timer runs UpdateDesc to keep the remaining time current.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>The task of the timed challenge that is due, with its reward. It closes when none is left.</summary>
public class LimitTimeTaskDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/LimitTimeTaskDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_LimitTimeTask, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public Image imgBG;
    public Text txtName, txtTip, txtTaskProgress;
    public Slider sliTaskProgress;
    public CommonItemIcon iconReward;
    public SceneObject goRewardButton;
    public TaskGoToButton goToButton;
    [State] private LimitTimeTaskInfo? nowInfo;

    public static void Show()
    {
        if (Client.LimitTimeTask.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<LimitTimeTaskDialog>(ThisInfo);
    }

    /// <summary>
    /// Paired with the removal in OnDisabled, so the text is refreshed only while the dialog is
    /// enabled.
    /// </summary>
    protected override void OnEnabled() => Client.Timer.AddUpdateTimer(1, UpdateDesc);
    protected override void OnDisabled() => Client.Timer.RemoveUpdateTimer(1, UpdateDesc);

    public override void SetData()
    {
        base.SetData();
        UpdateInfo();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        UpdateInfo();
    }

    public void UpdateInfo() => ShowTaskInfo(Client.LimitTimeTask.GetShowTask());

    public void UpdateDesc()
    {
        if (nowInfo is null) return;
        txtTip.Value = nowInfo.Desc;
        // When time runs out the choice is made again, which brings up the next open task or
        // closes the dialog. A completed task with an unclaimed reward is picked again and stays.
        if (nowInfo.IsTimeUp) UpdateInfo();
    }

    public void ShowTaskInfo(LimitTimeTaskInfo? info)
    {
        nowInfo = info;
        if (info is null)
        {
            // Under another dialog it waits until it is on top again.
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        // Showing the task counts as reading it, which puts out its dot unless a reward waits.
        info.Read();
        imgBG.Sprite = AtlasManager.GetSpriteNotAtlas(info.Data.BGImage.AtlasName, info.Data.BGImage.SpriteName);
        txtName.Value = info.Data.Name;
        txtTip.Value = info.Desc;
        // A fraction of the levels: goal 1040 with 1012 cleared gives 12 / 40 = 0.3.
        sliTaskProgress.Value = info.Progress;
        txtTaskProgress.Value = info.IsCompleted ? "已完成" : info.ProgressStr;
        goToButton.SetData(info.Data.GotoViewName, info.Data.GotoViewArgs, info.Data.GotoBtnText);
        goToButton.Host.Active = info is { IsCompleted: false, IsTimeUp: false };
        goRewardButton.Active = info.CanGetReward;
        iconReward.Host.Active = info.Data.RewardList.Count > 0;
        // Only the first reward is drawn; an empty list doesn't match, and its icon was hidden
        // above.
        if (info.Data.RewardList is [var reward, ..]) iconReward.SetItemIconData(reward.Data, reward.Amount, "");
    }

    public void BtnGetReward()
    {
        if (nowInfo is null) return;
        // Completion is tested before the time, so a goal reached within its window can still be
        // claimed after it closes.
        if (!nowInfo.IsCompleted) TextTip.Show(nowInfo.IsTimeUp ? "任务已超时" : "任务未完成");
        else if (nowInfo.Rewarded) TextTip.Show("奖励已领取");
        else nowInfo.GetReward(OnClaimed);
    }

    private void OnClaimed(bool success, List<RewardItemInfo>? lines)
    {
        if (!success) return;
        // The task is already marked as rewarded here, so this moves on to the next one. The gain
        // is shown even if the dialog has gone meanwhile.
        if (this.Exists()) UpdateInfo();
        GetItemDialog.Show("获得奖励", lines);
        LimitTimeTaskName.instacne?.RefreshData();
    }
}
