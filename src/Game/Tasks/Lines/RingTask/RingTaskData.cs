namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>An errand: a journey, and something to do at its end.</summary>
public class RingTaskData(DbReader row)
{
    public string ID { get; } = (string)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public int Grade { get; } = (int)row.GetValue("Grade");

    /// <summary>Seconds of the journey.</summary>
    public int Time { get; } = (int)row.GetValue("Time");
    public int GoldCost { get; } = (int)row.GetValue("GoldCost");

    /// <summary>What finishing at once costs beside the minutes that are left.</summary>
    public int GemCost { get; } = (int)row.GetValue("GemCost");

    /// <summary>"$" stands for the destination.</summary>
    public string Description { get; } = (string)row.GetValue("Description");
    public string TaskType { get; } = (string)row.GetValue("TaskType");
    public string TaskParam { get; } = row.OptValue("TaskParam", "");
    public int TaskGoal { get; } = (int)row.GetValue("TaskGoal");
    public string GotoBtnText { get; } = row.OptValue("GotoBtnText", "");
    public string GotoViewName { get; } = row.OptValue("GotoViewName", "");
    public string GotoViewArgs { get; } = row.OptValue("GotoViewArgs", "");
    public List<RingTaskTalkData> TalkItems { get; } = [];

    public bool IsDevoteTask => TaskType == "DevoteItem";
    public bool IsTalkTask => TaskType == "RingTaskTalk";
    public bool IsFightTask => TaskType is "ArenaStart" or "PlayConquest";
    public string GetTaskTypeDesc => IsDevoteTask ? "【材料】" : IsTalkTask ? "【交谈】" : IsFightTask ? "【挑战】" : "【试炼】";

    /// <summary>What has to be handed in; null for other kinds.</summary>
    public ItemAmount? GetDevoteItem => IsDevoteTask ? new ItemAmount(int.Parse(TaskParam), TaskGoal) : null;
}

public class RingTaskTalkData(DbReader row)
{
    public string TaskID { get; } = (string)row.GetValue("TaskID");
    public int? TalkerID { get; } = row.GetNullable<int>("TalkerID");
    public string Msg { get; } = (string)row.GetValue("Msg");
    public bool IsLeft { get; } = (bool)row.GetValue("IsLeft");
}

/// <summary>What tasks of a grade pay from a ring on. The rules list these; what a task really pays, the server promises with the offer.</summary>
public class RingTaskRewardData(DbReader row)
{
    public int Ring { get; } = (int)row.GetValue("Ring");
    public int Grade { get; } = (int)row.GetValue("Grade");

    public List<ItemAmount> RewardList { get; } = [.. Enumerable.Range(1, 4)
        .Select(i => new ItemAmount(row.OptValue($"Reward{i}_ID", 0), row.OptValue($"Reward{i}_Amount", 0)))
        .Where(reward => reward is { Data: not null, Amount: > 0 })];
}
