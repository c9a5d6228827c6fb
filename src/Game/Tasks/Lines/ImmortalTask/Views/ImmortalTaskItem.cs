/*
 * Draws one task and passes its buttons on to the task's record. SetItemData fills the card and
 * remembers the state it drew; OnFrame redraws when the record's state has moved on. So starting,
 * giving up, claiming and the end of the time need no message to the card.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A task's card. A tap shows who was sent in place of the rewards, and back.</summary>
public class ImmortalTaskItem : Component, IPointerClick
{
    public SceneObject goTeam, goFightButton, goGiveUp, goFinishNow, goGetReward, goDoing, goCompleted;
    public Image imgIcon;
    public Text txtTitle, txtTime, txtRequirement, txtHonour;
    public RewardRow Rewards;
    public CommonHeroIconBase[] Heros;
    public CommonRedPoint redPoint;

    [State] private ImmortalTaskInfo? info;
    /// <summary>
    /// The state that the buttons were last set for, not necessarily the present one.
    /// </summary>
    [State] private ImmortalTaskState shownState;

    public void SetItemData(ImmortalTaskInfo task)
    {
        // Must run before info is replaced, since it compares with the old task: a redraw of the
        // same task keeps the team open, while another task starts with its rewards.
        ShowTeam(task, goTeam.Active && task == info);
        info = task;
        shownState = task.GetState();
        Host.Name = $"{task.Data.ID}";
        redPoint.SetData(task.NotifyMark);
        imgIcon.Show(task.Data.Icon);
        txtTitle.Value = task.Data.Title;
        txtRequirement.Value = task.RequirementStr;
        txtTime.CountDown(() => task.LeftSeconds, _ => task.LeftTimeStr);
        txtHonour.Value = $"{task.Honour}";
        Rewards.Show(task.RewardList);
        goFightButton.Active = shownState == ImmortalTaskState.None;
        goFinishNow.Active = goGiveUp.Active = goDoing.Active = shownState == ImmortalTaskState.Doing;
        goGetReward.Active = goCompleted.Active = shownState == ImmortalTaskState.Completed;
    }

    protected override void OnFrame()
    {
        if (info is not null && info.GetState() != shownState) SetItemData(info);
    }

    public void OnPointerClick(PointerEvent e) => ToggleTeam();

    /// <summary>A remote control does it by the picture.</summary>
    public void ToggleTeam() => ShowTeam(info!, !goTeam.Active);

    public void BtnSetTeam()
    {
        // Set before the board opens, because Show is told only the kind of preparation and not
        // the task.
        ImmortalTaskBoard.NowInfo = info;
        FightPrepareBoard.Show(FightPrepareClass.ImmortalTask);
    }

    public void BtnGetReward()
    {
        if (info is { } task && UI.Interface.CheckRoom(task.RewardList)) task.GetReward(ShowRewards(task.Data.Title));
    }

    public void BtnGiveUp()
    {
        // The local variable ties the answer to the task that was asked about, even if the card
        // shows another by then. No callback is needed, as OnFrame sees the state fall back to
        // None.
        if (info is { } task) NoticeTip.Warn(new("立即结束任务将无法获得奖励，结束后该任务将不会消失，是否确定结束？", () => task.GiveUp(null)));
    }

    public void BtnFinishNow()
    {
        if (info is not { } task) return;
        // The price is that of this moment and falls as time passes: at 2 a minute, 90 seconds
        // cost 3. FinishNow works it out again when confirmed.
        string cost = UIData.StrColorDarkGreen + task.FinishNowCost + UIData.StrColorEnd;
        if (Client.Me.Gem.Amount < task.FinishNowCost) NoticeTip.Show(new($"立即完成任务需花费{cost}元宝，您的元宝不足!\n是否充值？", 2, "充值", DiamondDialog.Show));
        else if (UI.Interface.CheckRoom(task.RewardList))
            NoticeTip.Show(new($"是否花费{cost}元宝，立即完成任务并获得所有奖励？", () => task.FinishNow(ShowRewards(task.Data.Title))));
    }

    /// <param name="title">Taken beforehand: the answer puts another task in this one's place.</param>
    private static Action<bool, List<RewardItemInfo>?> ShowRewards(string title) => (success, lines) =>
    {
        if (success) GetItemDialog.Show(title, lines);
    };

    private void ShowTeam(ImmortalTaskInfo task, bool isWanted)
    {
        // A task without heroes has no team to show, so a tap leaves the rewards in place.
        bool isShown = isWanted && task.HeroCount > 0;
        goTeam.Active = isShown;
        Rewards.Host.Active = !isShown;
        if (!isShown) return;
        foreach (var (place, icon) in Heros.Index())
        {
            // Places beyond the end of the team give null, and their icons are hidden.
            var hero = task.Team.Members.ElementAtOrDefault(place);
            icon.Host.Active = hero is not null;
            icon.SetData(hero);
        }
    }
}
