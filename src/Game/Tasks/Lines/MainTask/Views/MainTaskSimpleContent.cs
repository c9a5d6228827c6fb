/*
 * Draws one of two views into a shared panel: the current story step with its rewards, or the idle
 * level with its rates and drops. Refresh sets the visibility of both views in one pass, then has
 * ShowStep or ShowLevel fill in the texts. It runs on enabling, on a change of tab and on a
 * campaign start, while OnFrame polls for changes of the story step.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A small panel with two views: the step of the story, which a tap claims, and what the idle level brings.</summary>
public class MainTaskSimpleContent : Component, IPointerClick
{
    /// <summary>The marks of the two tabs: story, level.</summary>
    public SceneObject[] goSelects;
    public SceneObject goNoTaskTip, goDone, goDoing, goIncome;
    public Text txtTitle, txtReward, txtGold, txtExp, txtStamina;
    public TextEx txtExContent;
    public RewardRow rewardsContent;
    public LoopListContent dropContent;

    /// <summary>The places of the two, of which one is shown.</summary>
    public SceneObject goMainLoop, goDropLoop;
    [State] private bool isMain = true;

    // What the story view was last drawn for.
    [State] private (MainTaskInfo? Task, TaskState? State) shown;

    /// <summary>
    /// Null also for a step already claimed, as at the end of the story, so the view then shows the
    /// no-task tip.
    /// </summary>
    private static MainTaskInfo? Step => Client.MainTask.CurTaskInfo is { State: not TaskState.Rewarded } step ? step : null;

    protected override void OnEnabled()
    {
        // OnFrame watches the story only, so the level view depends on this event to be redrawn.
        this.ListenWhileShown(Refresh, EventEnum.Game_Campaign_Start);
        isMain = true;
        Refresh();
    }

    protected override void OnFrame()
    {
        // Each new step is a new MainTaskInfo, so a change from one step to another shows even
        // when both are Doing.
        if (isMain && shown != (Step, Step?.State)) Refresh();
    }

    public void ChangeShow(bool value)
    {
        if (value == isMain) return;
        isMain = value;
        Refresh();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (isMain && Step is { IsCompleted: true } step) step.ClaimAndShow();
    }

    private void Refresh()
    {
        // Stored before drawing, in either view; otherwise OnFrame would redraw the story every
        // frame.
        shown = (Step, Step?.State);
        var step = isMain ? Step : null;
        var level = isMain ? null : Client.Campaign.GetNowHookCampaign()?.Data;
        goSelects[0].Active = isMain;
        goSelects[1].Active = !isMain;
        goNoTaskTip.Active = isMain && step is null;
        // Both views share these two texts, so they hide only when the chosen view has nothing to
        // show.
        txtTitle.Host.Active = txtReward.Host.Active = step is not null || level is not null;
        goMainLoop.Active = step is not null;
        goDropLoop.Active = level is not null;
        txtExContent.Host.Active = step is not null;
        goDone.Active = step is { IsCompleted: true };
        goDoing.Active = step is { IsCompleted: false };
        goIncome.Active = level is not null;
        if (step is not null) ShowStep(step);
        if (level is not null) ShowLevel(level);
    }

    private void ShowStep(MainTaskInfo step)
    {
        txtTitle.Value = MainTaskViews.Title(step.mTaskData.Name);
        txtExContent.mContent = step.GoalText();
        txtReward.Value = "任务奖励：";
        rewardsContent.Show(step.GetTaskReward());
    }

    private void ShowLevel(CampaignData level)
    {
        txtTitle.Value = MainTaskViews.Title(level.MapName);
        txtGold.Value = $"{level.GoldPerMinute} /分钟";
        txtExp.Value = $"{level.PlayerExpPerMinute} /分钟";
        txtStamina.Value = $"{level.StaminaPerMinute} /分钟";
        txtReward.Value = "关卡掉落：";
        dropContent.setData([.. level.GetDropItems(DisplayDropType.All)]);
    }
}
