namespace GameUI;

using Engine;
using GameClient;

/// <summary>What all views of the story say and do alike.</summary>
public static class MainTaskViews
{
    internal const string Done = "[00FF00FF][u]已完成[/u][-]", NotDone = "未完成";

    internal static string Title(string name) => $"【{name}】";
    internal static string GoalText(this MainTaskInfo task) => $"{task.mTaskData.GoalDesc}（{(task.IsCompleted ? Done : NotDone)}）";

    /// <summary>Claims a task and shows its rewards. When the player has seen those of a step, the next one begins with its talk.</summary>
    public static void ClaimAndShow(this MainTaskInfo task) => task.GetReward((success, lines) =>
    {
        if (!success) return;
        GetItemDialog.Show("任务完成", lines, () => Client.EventMgr.SendEvent(EventEnum.Task_MainTaskGetReward, task.mTaskData.IsMainTask), canClick: false);
        Client.EventMgr.SendEvent(EventEnum.Task_StartTalk, Client.MainTask.CurTaskID);
    });
}

/// <summary>Begins the talk of a step that still waits for it, because the player quit or went elsewhere before its end.</summary>
public class MainTaskTalkResumer : Component
{
    /// <summary>Long enough for what the main screen offers by itself, and for the rewards of a claim, to come first.</summary>
    private const float QuietTime = 1;

    /// <summary>The dialog that this component lies in; none on a menu.</summary>
    public UIType dialog;
    [State] private float quiet;

    private bool IsTime =>
        Client.Inited && Client.MainTask.CurTaskInfo is { IsTalkTask: true, State: TaskState.Doing }
        && UI.Dialog.CurrentDialog == dialog && UI.Help.CurrentHelp == UIType.None && UI.Load.CurrentLoad == UIType.None && !Client.Script.IsScriptRunning;

    protected override void OnFrame()
    {
        quiet = IsTime ? quiet + Clock.RealDelta : 0;
        if (quiet < QuietTime) return;
        quiet = 0;
        Client.MainTask.CurTalkManager.StartTalk();
    }
}
