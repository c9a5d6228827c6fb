namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the task table.</summary>
public class TaskData
{
    private const int RewardCount = 7;

    public int ID { get; init; }
    public string Name { get; init; } = "";
    public TaskMode Mode { get; init; } = TaskMode.NormalTask;
    public List<ItemAmount> RewardList { get; init; } = [];

    public TaskData() { }

    public TaskData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Mode = (TaskMode)(int)row.GetValue("TaskMode");
        for (var i = 1; i <= RewardCount; i++)
        {
            if (row.GetNullable<int>($"Reward{i}_ID") is not { } item) continue;
            var reward = new ItemAmount(item, (int)row.GetValue($"Reward{i}_Amount"));
            RewardList.Add(reward);
            reward.Data?.GetWayInfo.DroppedTasks.AddOnce(Mode);
        }
    }
}
