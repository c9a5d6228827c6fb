namespace GameUI;

using GameClient;

/// <summary>The entry of the tasks on the main screen.</summary>
public class TaskName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Task.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Task.TaskNotifyMark;

    public void Show() => TaskDialog.Show(TaskDialog.DailyPage);
}
