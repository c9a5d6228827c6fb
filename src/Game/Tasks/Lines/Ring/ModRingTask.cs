namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModRingTask : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("RingTask");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("RingTaskItem");
        while (row.Read())
            if (Client.Item.Item((int)row.GetValue("ItemID")) is { } item) item.GetWayInfo.DroppedInRingTasks = true;
    }
}
