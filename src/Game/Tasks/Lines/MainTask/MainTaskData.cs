namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the table "MainTask": a step of the story, or a side task that hangs off one.</summary>
public class MainTaskData(DbReader row)
{
    private const int RewardSlots = 4;

    /// <summary>Chapter and step, such as "3-12".</summary>
    public string ID { get; } = (string)row.GetValue("ID");
    public string? ParentID { get; } = row.GetNullableString("ParentID");
    public string Name { get; } = row.OptValue("Name", "");
    public string Description { get; } = row.OptValue("Description", "");

    /// <summary>What is to be done, with the marks of <c>TextEx</c>.</summary>
    public string GoalDesc { get; } = row.OptValue("GoalDesc", "");

    /// <summary>For texts only; the condition is made of the three "Goal" values.</summary>
    public string TaskType { get; } = row.OptValue("DoTaskType", "");
    public string TaskParam { get; } = row.OptValue("DoTaskParam", "");
    public string GoalType { get; } = row.OptValue("TaskType", "");
    public string GoalParam { get; } = row.OptValue("TaskParam", "");
    public int GoalNum { get; } = (int)row.GetValue("TaskGoal");
    public List<ItemAmount> RewardList { get; } = TaskData.ReadRewards(row, RewardSlots);

    /// <summary>The next row of the table, main or branch. The last row only marks the end of the story.</summary>
    public MainTaskData? NextData { get; internal set; }

    /// <summary>What is said when the task begins.</summary>
    public List<MainTaskTalkData>? TalkItems { get; private set; }

    public bool IsMainTask => string.IsNullOrEmpty(ParentID);
    public bool IsBranchTask => !IsMainTask;
    public bool IsCampaignTask => GoalType == "TaskCampaign";
    public List<MainTaskInfo> BranchTaskList => [.. Client.MainTask.Branches.Where(branch => branch.mTaskData.ParentID == ID)];

    public void AddTalkData(MainTaskTalkData talkData) => (TalkItems ??= []).Add(talkData);
}

/// <summary>A line of a talk.</summary>
public class MainTaskTalkData(DbReader row)
{
    public string TaskID { get; } = (string)row.GetValue("TaskID");
    public int? TalkerID { get; } = row.GetNullable<int>("ID");
    public string Content { get; } = row.OptValue("Msg", "");
    public bool IsLeft { get; } = row.OptValue("IsLeft", false);
    public string? AudioName { get; } = row.GetNullableString("AudioName");
}
