namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModImmortalTask : ClientModule
{
    public NotifyMark NotifyMark { get; } = new();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("ImmortalTask");

    /// <summary>Whether a hero is away on a task; nobody is before there are any.</summary>
    public bool IsWorkingHero(int heroId) => false;

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("ImmortalTaskReward");
        while (row.Read())
            if (Client.Item.Item((int)row.GetValue("ItemID")) is { } item) item.GetWayInfo.DroppedInImmortals = true;
    }
}
