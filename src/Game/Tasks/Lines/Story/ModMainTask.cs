namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public class ModMainTask : ClientModule
{
    private readonly Dictionary<string, MainTaskData> taskDataItems = [];

    /// <summary>The task of the story at which the player stands; none before its first.</summary>
    public MainTaskInfo? CurTaskInfo { get; private set; }

    /// <summary>The step of the story at which the player stands, such as "3-12".</summary>
    public string CurTaskID { get; private set; } = "0-1";

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("MainTask");
        while (reader.Read())
        {
            var data = new MainTaskData((string)reader.GetValue("ID"));
            taskDataItems.Add(data.ID, data);
            if (reader.GetNullableString("ParentID") is { Length: > 0 } parent) taskDataItems[parent].BranchTaskList.Add(new MainTaskInfo(data));
        }
    }

    public override void InitInfo(JObject json)
    {
        CurTaskID = json["MainTask"].Get("TaskId").OptString("0-1");
        CurTaskInfo = taskDataItems.TryGetValue(CurTaskID, out var data) ? new MainTaskInfo(data) : null;
    }

    public override void ResetInfo() => CurTaskInfo = null;
    public override void ResetData() => taskDataItems.Clear();
}
