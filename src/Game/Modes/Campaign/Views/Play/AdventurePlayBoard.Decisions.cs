/*
 * Answers the board's buttons for fighting, automatic runs and moving on. FightButton calls the
 * boss while it is unbeaten and turns to EnterNextLevel afterwards; EnableAutoFight falls back to
 * FightButton when a boss fight keeps the campaign busy. EnterNextLevel checks loot and story,
 * Enter checks the level's own state, and Start asks for the change and waits for the reply. In
 * each chain the first match wins, so moving a check changes which message the player gets.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What stands between the player and the boss, a run of bosses, or the next level. The first gate that refuses says why.</summary>
public partial class AdventurePlayBoard
{
    private static string Green(string text) => UIData.StrColorGreen + text + UIData.StrColorEnd;

    public void FightButton()
    {
        // Comes before the check for a boss under way, because otherwise the text about waiting
        // could hide the offer to end the run.
        if (Campaign.IsVipAutoFightBoss) NoticeTip.Warn(new("是否关闭自动连续挑战", Campaign.FinishAutoFight));
        else if (Campaign.IsBossUnderWay) TextTip.Show("等待当前大妖挑战结束再来吧！");
        else if (campaignInfo.IsKillBoss) EnterNextLevel();
        else if (IsCoolingDown) TextTip.Show("等待挑战CD结束再来挑战吧！");
        else FightBoss();
    }

    private static void FightBoss()
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
        FightBossBoard.Show(campaignInfo);
    }

    /// <summary>
    /// The energy for the whole run has to be there at the start: 5 fights at a cost of 2 need a
    /// NowValue of at least 10.
    /// </summary>
    public void EnableAutoFight()
    {
        var task = Client.MainTask.CurTaskInfo;
        if (Campaign.IsBusyWithBoss) FightButton();
        else if (Campaign.VipAutoFightBossTotalTimes < 1) TextTip.Show("提升VIP等级可以开启连续挑战");
        else if (Campaign.BoxCount > 0) TextTip.Show("请领完当前战利品再来自动挑战吧");
        else if (task is { IsPlayerLevelTask: true, State: not TaskState.Rewarded })
            TextTip.Show($"完成主线到达{Green(task.mTaskData.TaskParam + "级")}再来挑战下一关吧");
        else if (task is { IsCampaignTask: true, IsCompleted: true })
        {
            TextTip.Show($"前往主线中{Green("领取奖励并接取新的任务")}方可开启自动挑战");
            TaskDialog.ShowMainTask();
        }
        else if (Client.Me.AdventureValue.NowValue < Campaign.VipAutoFightBossTotalTimes * Client.Me.AdventureValue.CostAmout)
        {
            TextTip.Show("探索次数不足，等待恢复或去购买吧！");
            BuyAdvValueDialog.Show();
        }
        else
        {
            // The run is started first, so that it is already set when FightBossBoard.Show decides
            // whether to call the boss.
            Campaign.StartAutoFightBoss();
            FightBoss();
        }
    }

    /// <summary>
    /// After the loot is claimed this method is the callback and runs again from the top, so the
    /// story is checked against the state of that moment. A next level whose boss was already
    /// beaten skips the story checks.
    /// </summary>
    public void EnterNextLevel()
    {
        var task = Client.MainTask.CurTaskInfo;
        if (campaignInfo.NextCampaign is not { } next)
        {
            if (task is { IsCompleted: true }) ClaimStoryReward(task);
            else TextTip.Show("当前已是最后一关");
        }
        else if (Campaign.BoxCount > 0)
            NoticeTip.Show(new("是否领取当前战利品并进入下一关？", () => onlineAddtiveReward.GetReward(EnterNextLevel)) { OkText = "领取" });
        else if (!next.IsKillBoss && task is { IsPlayerLevelTask: true, State: TaskState.Doing })
            TextTip.Show($"完成主线到达{Green(task.mTaskData.GoalParam)}级再来挑战下一关吧");
        else if (!next.IsKillBoss && task is { IsCompleted: true }) ClaimStoryReward(task);
        else Enter(next);
    }

    private void Enter(CampaignInfo next)
    {
        // Set before the checks, so the level is recorded even if entry is refused or the player
        // declines.
        UIInfo.battleLevel = next;
        var state = next.GetEnterState();
        if (state == CampaignEnterState.CanEnter) Start(next);
        else if (state != CampaignEnterState.RequireBattlePoint) CampaignEnterMsg.ShowEnterState(state);
        else NoticeTip.Show(new(
            $"下一关卡建议战斗力为{UIData.StrColorDarkGreen}{next.Data.BattlePoint}{UIData.StrColorEnd}，队伍当前战斗力为{Campaign.Team.TotalBattlePoint}，是否决定前往？",
            () => Start(next)));
    }

    private void Start(CampaignInfo next)
    {
        // campaignInfo is looked up anew on each read and may already be the next level when the
        // reply comes, so the old one is kept for the tip.
        var last = campaignInfo;
        AudioController.Instance?.PauseBGM();
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
        next.StartGame(success =>
        {
            // The board may be closed or hidden by the time the reply comes. The music paused
            // above is resumed here only on failure.
            if (!success) AudioController.Instance?.ResumeBGM();
            else if (this.Exists() && Host.ActiveInTree) smallHookTip.Show(last, next);
        });
    }

    private static void ClaimStoryReward(MainTaskInfo task)
    {
        // The reward is claimed only if Fit accepts the whole list.
        if (BagRooms.Fit(task.mTaskData.RewardList)) task.ClaimAndShow();
    }
}
