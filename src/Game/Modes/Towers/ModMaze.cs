/*
 * Keeps the player's current maze floor, read from his info by InitInfo, and marks the items that
 * the maze can drop, read from the Maze table by InitData.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public class ModMaze : ClientModule
{
    private const int RewardCount = 3;

    public NotifyMark NotifyMark { get; } = new();

    /// <summary>The lowest floor that isn't passed yet.</summary>
    public int CurMazeID { get; set; }

    public override void InitInfo(JObject json) => CurMazeID = json["Maze"].Get("MazeID").OptInt(1);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Maze");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Maze");
        // Each row holds Reward1 to Reward3; a slot without an amount, or whose ID finds no item,
        // is skipped.
        while (row.Read())
            for (int i = 1; i <= RewardCount; i++)
                if (row.GetNullable<int>($"Reward{i}_Amount") is not null && Client.Item.Item(row.OptValue($"Reward{i}_ID", 0)) is { } item)
                    item.GetWayInfo.DroppedInMaze = true;
    }
}
