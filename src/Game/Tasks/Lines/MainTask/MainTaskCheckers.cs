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

/// <summary>A talk was held or skipped, whichever it was.</summary>
public class TaskTalkChecker() : CountChecker("IsTalked", EventEnum.Task_Talk)
{
    protected override long Count(EventEnum type, object?[] args) => TaskGoal - TaskProgress;
}

/// <summary>The boss of a level is beaten.</summary>
public class TaskCampaignChecker : TaskChecker
{
    private int campaignId;

    public CampaignInfo? Level => Client.Campaign.Item(campaignId);

    public override void SetTaskParam(string? paramStr) => campaignId = Number(paramStr);
    public override int TaskProgress => Level is { IsKillBoss: true } ? 1 : 0;
    public override EventEnum[] EventEnums => [EventEnum.Game_Campaign_Win];
}
