/*
 * Holds one step of the timed challenge, read once from its row and unchanged afterwards.
 * ModLimitTimeTask builds the steps in table order and hands each the one before, so the order of
 * the rows is the order of the chain. LimitTimeTaskInfo follows that link to find when a window
 * closes.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the table "LimitTime".</summary>
public class LimitTimeTaskData(DbReader row, LimitTimeTaskData? before)
{
    /// <summary>
    /// The table gives hours and time stamps count seconds: 2 becomes 7200.
    /// </summary>
    private const int SecondsPerHour = 3600;

    public string ID { get; } = (string)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public string Description { get; } = row.OptValue("Description", "");

    /// <summary>The length of its window, in seconds.</summary>
    public int Time { get; } = (int)row.GetValue("Time") * SecondsPerHour;
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public SpriteData BGImage { get; } = Client.Icon.Item(row.GetNullable<int>("BGImage"));
    public string TaskType { get; } = row.OptValue("TaskType", "");
    /// <summary>
    /// Goes to the checker, and is also parsed as the number of the map to clear.
    /// </summary>
    public string TaskParam { get; } = row.OptValue("TaskParam", "");
    public int TaskGoal { get; } = (int)row.GetValue("TaskGoal");
    public string? GotoBtnText { get; } = row.GetNullableString("GotoBtnText");
    public string? GotoViewName { get; } = row.GetNullableString("GotoViewName");
    public string? GotoViewArgs { get; } = row.GetNullableString("GotoViewArgs");

    /// <summary>The task before it in the chain.</summary>
    public LimitTimeTaskData? PrvData { get; } = before;
    public List<ItemAmount> RewardList { get; } = TaskData.ReadRewards(row, 1);
}
