/*
 * Reads a task's fixed settings from a table row or from JSON, and writes them out as JSON. The
 * constructors set them once, while progress and state live in the TaskInfo that MyInfo looks up.
 * The row constructor also enters the task in the get-ways of its reward items, which the JSON
 * constructor doesn't do. ToJson writes the keys that the JSON constructor reads, so a key must
 * change in both.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A task as it is configured: a row of the table "Task", or part of an activity.</summary>
public class TaskData
{
    private const int RewardSlots = 7;

    public int ID { get; }
    public int Sort { get; }
    public string Name { get; }
    public SpriteData Icon { get; }
    public string Description { get; }
    public TaskMode TaskMode { get; }
    public int RequireLevel { get; }
    /// <summary>
    /// Null when the task waits for no other; TaskInfo looks the number up when it is enabled.
    /// </summary>
    public int? RequireTaskID { get; }

    /// <summary>The kind of condition: the name of its class without "Checker".</summary>
    public string TaskType { get; }
    public string TaskParam { get; }
    public int TaskGoal { get; }
    public string? GotoBtnText { get; }
    public string? GotoViewName { get; }
    public string? GotoViewArgs { get; }
    public List<ItemAmount> RewardList { get; }

    /// <summary>What it adds to the day's activity score, or to that of the achievements.</summary>
    public int ScoreGet { get; }

    /// <summary>
    /// Looked up by ID at each access, so it follows what the task module holds at that moment.
    /// </summary>
    public TaskInfo? MyInfo => Client.Task.Item(ID);

    public TaskData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Sort = row.OptValue("Sort", 0);
        Name = row.OptValue("Name", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        Description = row.OptValue("Description", "");
        // The cast doesn't check the number: 7, which the enum doesn't name, would be kept as it
        // is.
        TaskMode = (TaskMode)(int)row.GetValue("TaskMode");
        RequireLevel = (int)row.GetValue("RequireLevel");
        RequireTaskID = row.GetNullable<int>("RequireTask");
        TaskType = row.OptValue("TaskType", "");
        TaskParam = row.OptValue("TaskParam", "");
        TaskGoal = (int)row.GetValue("TaskGoal");
        GotoBtnText = row.GetNullableString("GotoBtnText");
        GotoViewName = row.GetNullableString("GotoViewName");
        GotoViewArgs = row.GetNullableString("GotoViewArgs");
        RewardList = ReadRewards(row, RewardSlots);
        ScoreGet = row.OptValue("TaskScore", 0);
        // Comes after TaskMode and TaskType are set, since AddTo chooses by them. Rewards without
        // item data or get-ways are passed over.
        foreach (var reward in RewardList)
            if (reward.Data is { GetWayInfo: var ways }) AddTo(ways);
    }

    /// <summary>The tasks of the tower and of the world boss stand on their own boards.</summary>
    private void AddTo(ItemGetWayInfo ways)
    {
        // The mode is tested first, so a tower task counts for the maze whatever its type. Other
        // tasks add their mode, once per item however many tasks share it.
        if (TaskMode == TaskMode.MazeTower) ways.DroppedInMaze = true;
        else if (TaskType == "WorldBossFloor") ways.DroppedInWorldBoss = true;
        else ways.DroppedTasks.AddOnce(TaskMode);
    }

    /// <summary>
    /// Leaves ScoreGet at 0, as no key is read for it.
    /// </summary>
    public TaskData(JObject json)
    {
        ID = json["ID"].AsInt();
        Sort = json["Sort"].OptInt();
        Name = json["Name"].AsString();
        Icon = Client.Icon.Item(json["Icon"].OptInt());
        Description = json["Description"].OptString();
        TaskMode = (TaskMode)json["TaskMode"].AsInt();
        RequireLevel = json["RequireLevel"].OptInt(1);
        RequireTaskID = json["RequireTask"].GetInt();
        TaskType = json["TaskType"].AsString();
        TaskParam = json["TaskParam"].OptString();
        TaskGoal = json["TaskGoal"].AsInt();
        GotoBtnText = json["GotoBtnText"].GetString();
        GotoViewName = json["GotoViewName"].GetString();
        GotoViewArgs = json["GotoViewArgs"].GetString();
        RewardList = [.. json["Reward"].OptArray().Select(reward => new ItemAmount(reward["ItemID"].AsInt(), reward["Amount"].AsInt()))];
    }

    /// <summary>The columns "Reward1_ID", "Reward1_Amount" and so on, without the empty ones.</summary>
    public static List<ItemAmount> ReadRewards(DbReader row, int slots)
    {
        List<ItemAmount> rewards = [];
        // Slots count from 1, and an empty one is skipped without ending the loop: with only slots
        // 1 and 3 filled, the list has two entries. The amount is read only where there is an
        // item.
        for (int slot = 1; slot <= slots; slot++)
            if (row.GetNullable<int>($"Reward{slot}_ID") is { } item) rewards.Add(new ItemAmount(item, (int)row.GetValue($"Reward{slot}_Amount")));
        return rewards;
    }

    /// <summary>
    /// A reward without item data is written with ItemID 0.
    /// </summary>
    public JObject ToJson() => new()
    {
        ["ID"] = ID,
        ["Sort"] = Sort,
        ["Name"] = Name,
        ["Icon"] = Icon.ID,
        ["Description"] = Description,
        ["TaskMode"] = (int)TaskMode,
        ["RequireLevel"] = RequireLevel,
        ["RequireTask"] = RequireTaskID,
        ["TaskType"] = TaskType,
        ["TaskParam"] = TaskParam,
        ["TaskGoal"] = TaskGoal,
        ["GotoBtnText"] = GotoBtnText,
        ["GotoViewName"] = GotoViewName,
        ["GotoViewArgs"] = GotoViewArgs,
        ["Reward"] = JArray.From(RewardList, reward => new JObject { ["ItemID"] = reward.Data?.ID ?? 0, ["Amount"] = reward.Amount }),
    };
}
