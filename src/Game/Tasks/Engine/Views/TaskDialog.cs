namespace GameUI;

using Engine;
using GameClient;

/// <summary>The tasks of the story, those of the day with their score, and the achievements.</summary>
public class TaskDialog : DialogUI
{
    public const int DailyPage = 0, AchievePage = 1;
    private const int MainTaskPage = 2;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Task, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/TaskDialog"]);

    // The page and how far the daily list was scrolled: a step back finds both as they were.
    private static int currentToggle;
    private static float dialyBarValue;

    public Text txtTitle;
    public LoopListContent looplistDaily, looplistAchieve;
    public Toggle togDaily, togAchieve, togStory;
    public DailyScoreReward RewardScript;
    public MainTaskCards storyCards;
    public CommonRedPoint redPointDailyTask, redPointAchieveTask, redPointStory;

    public static TaskDialog? instance => Newest.Of<TaskDialog>();

    /// <summary>Set by whoever opens it from the campaign: the main screen then leads back there.</summary>
    public static bool IsEnterFromAdv { get; set; }

    /// <param name="index">1 for the achievements; any other opens the daily tasks.</param>
    public static void Show(int index) => Open(index == AchievePage ? AchievePage : DailyPage);

    public static void ShowMainTask() => Open(MainTaskPage);

    private static void Open(int page)
    {
        if (!Client.Task.GetFunc().CheckUnlocked()) return;
        currentToggle = page;
        dialyBarValue = 0;
        UI.Dialog.ShowUI<TaskDialog>(ThisInfo);
    }

    protected override void OnEnabled() =>
        this.ListenWhileShown(RedrawSoon, EventEnum.Task_GetDailyTaskReward, EventEnum.Task_GetAchieveTaskReward, EventEnum.Task_CompleteMainTask,
            EventEnum.Task_Talk, EventEnum.System_OverDay, EventEnum.System_OnlineTime, EventEnum.Player_LevelUp);

    public override void SetData()
    {
        base.SetData();
        txtTitle.Value = Client.Task.GetFunc()?.DisplayName ?? "";
        (currentToggle switch { AchievePage => togAchieve, MainTaskPage => togStory, _ => togDaily }).IsOn = true;
        redPointDailyTask.SetData(Client.Task.DailyTaskNotifyMark);
        redPointAchieveTask.SetData(Client.Task.AchieveTaskNotifyMark);
        redPointStory.SetData(Client.Task.MainTaskNotifyMark);
        ShowPage(currentToggle == DailyPage ? dialyBarValue : 0, isAnimated: dialyBarValue == 0);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        UpdateTaskInfo();
    }

    public override void HideUI()
    {
        if (currentToggle == DailyPage) dialyBarValue = looplistDaily.BarValue;
        base.HideUI();
    }

    /// <summary>Reads the page anew, and leaves it scrolled as it is.</summary>
    public void UpdateTaskInfo() => ShowPage((currentToggle == AchievePage ? looplistAchieve : looplistDaily).BarValue, isAnimated: false);

    public void TogShowDailyTask(bool isShow) => TurnTo(DailyPage, isShow);
    public void TogShowAchieveTask(bool isShow) => TurnTo(AchievePage, isShow);
    public void TogShowStory(bool isShow) => TurnTo(MainTaskPage, isShow);

    private void TurnTo(int page, bool isShow)
    {
        if (!isShow || page == currentToggle) return;
        currentToggle = page;
        ShowPage(0, isAnimated: true);
    }

    /// <summary>In the next frame, since the conditions may hear of an event after the screen.</summary>
    private void RedrawSoon()
    {
        this.CancelDelay(nameof(UpdateTaskInfo));
        this.Delay(UpdateTaskInfo, 0);
    }

    private void ShowPage(float scrolled, bool isAnimated)
    {
        switch (currentToggle)
        {
            case MainTaskPage:
                storyCards.UpdateTask();
                break;
            case AchievePage:
                // The first of each chain that isn't claimed.
                Fill(looplistAchieve, Client.Task.GetDisplayTask(TaskMode.AchieveTask)
                    .Where(task => task is { State: not TaskState.Rewarded, RequireTaskInfo: null or { State: TaskState.Rewarded } }));
                break;
            default:
                Fill(looplistDaily, Client.Task.GetDisplayTask(TaskMode.DailyTask));
                RewardScript.ReFreshProgress();
                break;
        }

        void Fill(LoopListContent list, IEnumerable<TaskInfo> tasks) =>
            list.setData([.. tasks], isAnimated, scrolled > 0 ? () => list.BarValue = scrolled : null);
    }
}
