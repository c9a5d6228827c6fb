namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModMaze : ClientModule
{
    private const int RewardCount = 3;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Maze");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Maze");
        while (row.Read())
            for (int i = 1; i <= RewardCount; i++)
                if (row.GetNullable<int>($"Reward{i}_Amount") is not null && Client.Item.Item(row.OptValue($"Reward{i}_ID", 0)) is { } item)
                    item.GetWayInfo.DroppedInMaze = true;
    }
}
