namespace GameClient;

/// <summary>The story has reached a step, written as "3-12".</summary>
public class TaskCompleteChecker : TaskChecker
{
    private int mainTaskId, subTaskId;

    public string? MainTaskId { get; private set; }

    public override void SetTaskParam(string? paramStr)
    {
        MainTaskId = paramStr;
        CommonUtil.SplitTaskId(paramStr ?? "", ref mainTaskId, ref subTaskId);
    }

    public override int TaskProgress => CompareTaskId(Client.MainTask.CurTaskID);
    public override EventEnum[] EventEnums => [EventEnum.Task_CompleteMainTask];

    /// <summary>The goal when a step is the wanted one or a later one, else one less.</summary>
    public int CompareTaskId(string desTaskId)
    {
        int task = 0, step = 0;
        CommonUtil.SplitTaskId(desTaskId, ref task, ref step);
        return mainTaskId < task || mainTaskId == task && step >= subTaskId ? TaskGoal : TaskGoal - 1;
    }
}
