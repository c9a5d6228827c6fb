namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModTask : ClientModule
{
    private readonly Dictionary<int, TaskInfo> taskList = [];

    public Dictionary<string, long> StatValue { get; } = [];
    public Dictionary<string, long> DailyStatValue { get; } = [];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Task");

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("Task");
        while (reader.Read())
        {
            var data = new TaskData(reader);
            taskList.Add(data.ID, new TaskInfo { Data = data });
        }
    }

    public override void ResetData()
    {
        taskList.Clear();
        TaskChecker.ClearRegistedChecker();
    }

    public TaskInfo? Item(int id) => taskList.GetValueOrDefault(id);

    public override void ResetInfo()
    {
        StatValue.Clear();
        DailyStatValue.Clear();
    }
}
