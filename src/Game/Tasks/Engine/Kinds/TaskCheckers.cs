namespace GameClient;

using Engine;

// Conditions about other tasks, first steps and switches.

/// <summary>A step of the day's activity score; the score bar shows these as boxes.</summary>
public class DailyScoreGetChecker : TaskChecker, INotShowInTaskListButShowRedPoint
{
    public override int TaskProgress => Client.Task.DailyScoreGet;
    public override EventEnum[] EventEnums => [EventEnum.Task_GetDailyTaskReward];
}

public class DailyTaskFinishChecker() : CountChecker("DailyTaskFinish", EventEnum.Task_GetDailyTaskReward);
public class FinishDailyTaskChecker() : CountChecker("FinishDailyTask", EventEnum.Task_GetDailyTaskReward);

/// <summary>Claims in activities of one type, named by the parameter.</summary>
public class FinishTaskChecker() : CountChecker("", EventEnum.Activity_GetTaskReward)
{
    private ActivityType activityType;

    public override void SetTaskParam(string? paramStr)
    {
        string name = string.IsNullOrEmpty(paramStr) ? "OpenServer" : paramStr;
        if (!Enum.TryParse(name, out activityType)) Log.Error($"[Activity]type of {name}is not a  ActivityType,Check it");
        Key = $"Finish{name}Task";
    }

    protected override long Count(EventEnum type, object?[] args) => args switch
    {
        [_, _, ActivityType claimedIn, ..] => Once(claimedIn == activityType),
        [_, _, int claimedIn, ..] => Once(claimedIn == (int)activityType),
        _ => 0,
    };
}

/// <summary>The player has done a certain thing once, whatever the goal. The parameter is the number of the operation.</summary>
public class TaskOperateChecker() : NumberCountChecker("TaskOperate")
{
    /// <summary>By their numbers; 11 and 12 don't exist.</summary>
    private static readonly EventEnum[] Operations =
    [
        EventEnum.Task_RatingBreak, EventEnum.Task_ChestCall, EventEnum.Task_WearEquip, EventEnum.Task_UnLockHero, EventEnum.Task_CompoundEquip,
        EventEnum.Task_UnLockSkill, EventEnum.Task_MeridianUp, EventEnum.Task_UseMoneyTree, EventEnum.Hero_IntensifyRating,
        EventEnum.Task_EquipIntensify, EventEnum.Equip_DefuseEquip, EventEnum.None, EventEnum.None, EventEnum.Hero_ResetTalent,
        EventEnum.Hero_UpgradeMantraBuff,
    ];

    public override EventEnum[] EventEnums => Array.FindAll(Operations, operation => operation != EventEnum.None);
    protected override long Count(EventEnum type, object?[] args) => Array.IndexOf(Operations, type) == Wanted ? TaskGoal - TaskProgress : 0;
}

/// <summary>The server's feature configuration switches something on. Written as "key|true", with the value for a missing key.</summary>
public class FuncConfigChecker : TaskChecker
{
    private string key = "";
    private bool def;

    public override void SetTaskParam(string? paramStr)
    {
        var parts = (paramStr ?? "").Split('|');
        if (parts.Length < 2 || !bool.TryParse(parts[1], out def))
            throw new FormatException($"FuncConfig wants \"key|true\" or \"key|false\", not \"{paramStr}\"");
        key = parts[0];
    }

    public override int TaskProgress => Client.FuncMgr.FuncConfig[key].OptBool(def) ? 1 : 0;
}

/// <summary>The client can't see it, so it is met at once.</summary>
public class PhoneBindChecker : TaskChecker
{
    public override int TaskProgress => 1;
}

/// <inheritdoc cref="PhoneBindChecker"/>
public class TVScanChecker : TaskChecker
{
    public override int TaskProgress => 1;
}
