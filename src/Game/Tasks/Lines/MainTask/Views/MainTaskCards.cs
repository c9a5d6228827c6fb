namespace GameUI;

using Engine;
using GameClient;

/// <summary>The story's page of the task dialog: a card for its step and one for each open branch, those first that wait to be claimed.</summary>
public class MainTaskCards : Component
{
    /// <summary>Columns, which take the cards in turns. Those that the layout has no room for are hidden.</summary>
    public SceneObject[] cards;
    public SceneObject noTaskTip, landscape;
    public MainTaskItem card;

    /// <summary>Fewer cards than these leave room for the landscape.</summary>
    public int cardsToFill;

    public void UpdateTask()
    {
        var tasks = Client.MainTask.NowTaskList().OrderByDescending(static task => task.IsCompleted).ToList();
        var columns = Array.FindAll(cards, static column => column.Active);
        foreach (var (index, column) in columns.Index())
            column.ShowCopies(card, tasks.Where((_, place) => place % columns.Length == index), static (part, task) => part.SetItemData(task));
        noTaskTip.Active = tasks.Count == 0;
        landscape.Active = tasks.Count < cardsToFill;
    }
}

/// <summary>A task of the story with its rewards. A tap folds its description in or out.</summary>
public class MainTaskItem : Component, IPointerClick
{
    public Text labName, labProgress, txtDescription, txtExTarget;
    [Own] public Image background;
    public RewardRow Rewards;
    public SceneObject imgStateTag, goDetail, MainType, branchType, gotoButton, claimButton;
    public bool isShowDetail = true;
    [State] private MainTaskInfo? info;

    public void SetItemData(MainTaskInfo? task)
    {
        if (task is null) return;
        info = task;
        task.CheckProgress();
        var data = task.mTaskData;
        Host.Name = data.ID;
        background.Sprite = Sprites.Find(task.IsCompleted ? "cell-selected" : "cell-normal");
        MainType.Active = data.IsMainTask;
        branchType.Active = data.IsBranchTask;
        labName.Value = data.Name;
        labProgress.Value = $"当前进度（{(task.Progress < task.Goal ? "<color=#FF0000>未完成</color>" : "<color=#359040FF>已完成</color>")}）";
        txtExTarget.Value = TextEx.ParseChar(data.GoalDesc);
        txtDescription.Value = $"任务需求\n<size=28>{data.Description}</size>";
        goDetail.Active = isShowDetail;
        imgStateTag.Active = task.State is TaskState.Completed or TaskState.Rewarded;
        gotoButton.Active = data.IsMainTask && task is { IsCampaignTask: true, IsCompleted: false };
        claimButton.Active = !gotoButton.Active;
        UIGrey.SetGreyMaterailAll(claimButton, !task.IsCompleted);
        // They take the room that the buttons leave.
        Rewards.Show(data.RewardList);
    }

    public void RefreshData() => SetItemData(info);

    public void OnPointerClick(PointerEvent e) => goDetail.Active = isShowDetail = !isShowDetail;

    public void BtnGetRewards()
    {
        switch (info?.State)
        {
            case TaskState.Locked: TextTip.Show("任务尚未开启"); break;
            case TaskState.Doing: TextTip.Show("任务尚未完成"); break;
            case TaskState.Completed when UI.Interface.CheckRoom(info.GetTaskReward()): info.ClaimAndShow(); break;
            case TaskState.Rewarded:
                TextTip.Show("奖励已领取");
                Host.Active = false;
                break;
        }
    }

    public void GotoCampiagn() => AdventureWorldBoard.Show((info?.TaskChecker as TaskCampaignChecker)?.Level?.Data, false);
}
