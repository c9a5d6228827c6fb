/*
 * Marks items as obtainable through ring tasks, taking their IDs from the task item table and the
 * four reward columns.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModRingTask : ClientModule
{
    private const int RewardCount = 4;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("RingTask");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("RingTaskItem");
        while (row.Read()) Register((int)row.GetValue("ItemID"));
        row = db.ReadFullTable("RingTaskReward");
        while (row.Read())
            for (int i = 1; i <= RewardCount; i++) Register(row.OptValue($"Reward{i}_ID", 0));

        static void Register(int id)
        {
            // An ID without an item is passed over; a missing reward column comes as 0.
            if (Client.Item.Item(id) is { } item) item.GetWayInfo.DroppedInRingTasks = true;
        }
    }
}
