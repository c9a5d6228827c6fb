namespace GameUI;

using Engine;
using GameClient;

/// <summary>What to do next, on the main screen: the step of the story, its open branches and the first daily task.</summary>
public class MainTaskContent : Component
{
    private const int MaxMainTaskLines = 5;

    /// <summary>The panel is as high as its lines, up to this many; the others are scrolled to.</summary>
    public float linesInSight = 2;
    public float lineHeight = 48, margin = 16;
    public SceneObject goMainTask, noTaskTip;
    public MainBoardTaskItem mainTaskLine;
    public MainDailyTaskItem mainDailyItem;
    public CommonRedPoint redPoint;
    private List<MainTaskInfo> mainTaskInfos = [];
    [State] private bool isStale;

    public static MainTaskContent? instance => Newest.Of<MainTaskContent>();

    protected override void OnCreated() => this.ListenWhileAlive(AnnounceBranches, EventEnum.Task_Talk);

    protected override void OnEnabled()
    {
        // Drawn a frame later, since the conditions may hear of an event after the panel.
        this.ListenWhileShown(() => isStale = true, EventEnum.UI_EnterDialog, EventEnum.Task_CompleteMainTask, EventEnum.Task_GetDailyTaskReward,
            EventEnum.System_OnlineTime, EventEnum.System_OverDay, EventEnum.Player_LevelUp, EventEnum.Game_Campaign_Win);
        redPoint.SetData(Client.Task.MainTaskNotifyMark);
        UpdateTask();
    }

    protected override void OnFrame()
    {
        if (isStale) UpdateTask();
    }

    public void UpdateTask()
    {
        isStale = false;
        mainTaskInfos = Client.MainTask.NowTaskList();
        foreach (var task in mainTaskInfos) task.CheckProgress();
        goMainTask.ShowCopies(mainTaskLine, mainTaskInfos.Take(MaxMainTaskLines), (line, task) => line.SetItemData(task));
        goMainTask.Active = mainTaskInfos.Count > 0;
        var daily = Client.Task.GetDisplayTask(TaskMode.DailyTask).FirstOrDefault();
        mainDailyItem.Host.Active = daily is not null;
        if (daily is not null) mainDailyItem.SetItemData(daily);
        noTaskTip.Active = mainTaskInfos.Count == 0 && daily is null;
        int lines = Math.Min(mainTaskInfos.Count, MaxMainTaskLines) + (daily is null ? 0 : 1);
        Host.Rect!.SizeOffset = Host.Rect.SizeOffset with { Y = Math.Clamp(lines, 1, linesInSight) * lineHeight + margin };
    }

    public void Show()
    {
        if (mainTaskInfos.Count > 0) TaskDialog.ShowMainTask();
        else TaskDialog.Show(TaskDialog.DailyPage);
    }

    private void AnnounceBranches()
    {
        foreach (var task in mainTaskInfos.Where(task => task.mTaskData.IsBranchTask))
            Client.EventMgr.SendEvent(EventEnum.Task_BranchTaskStart, task.mTaskData.ID);
    }
}

/// <summary>A line of the panel that shows a task of the story.</summary>
public class MainBoardTaskItem : Component
{
    public Text txtTaskName;
    public Image imgTaskType;
    public TextEx txtExTaskGoal;
    public Color colMainNameColor, colBranchNameColor;
    [State] private MainTaskInfo? info;
    [State] private bool isShownCompleted;

    public void SetItemData(MainTaskInfo task)
    {
        info = task;
        Host.Name = task.mTaskData.ID;
        txtTaskName.Value = MainTaskViews.Title(task.mTaskData.Name);
        txtTaskName.Color = task.mTaskData.IsMainTask ? colMainNameColor : colBranchNameColor;
        imgTaskType.Sprite = AtlasManager.GetSprite(task.mTaskData.IsMainTask ? "Text_Task_Main" : "Text_Task_Other");
        RefreshTask();
    }

    public void RefreshTask()
    {
        if (info is null) return;
        isShownCompleted = info.IsCompleted;
        txtExTaskGoal.mContent = info.GoalText();
    }

    protected override void OnFrame()
    {
        if (info?.IsCompleted != isShownCompleted) RefreshTask();
    }
}

/// <summary>The line of the first daily task. A tap opens the daily tasks.</summary>
public class MainDailyTaskItem : Component, IPointerClick
{
    public Text txtTaskName;
    public TextEx txtExTaskGoal;

    public void SetItemData(TaskInfo task)
    {
        txtTaskName.Value = MainTaskViews.Title(task.Data.Name);
        txtExTaskGoal.mContent = $"{task.Data.Description}（{(task.CanGetReward ? MainTaskViews.Done : task.ProgressStr)}）";
    }

    public void OnPointerClick(PointerEvent e) => TaskDialog.Show(TaskDialog.DailyPage);
}
