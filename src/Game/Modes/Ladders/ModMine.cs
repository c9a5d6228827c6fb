/*
 * Marks the items that mines yield, so their source can be shown, and holds the mode's defence
 * team and the request for it.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModMine : ClientModule
{
    private const int ItemCount = 3;

    /// <summary>The defence; null before the player has set one.</summary>
    public TeamInfo? Team { get; private set; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Mine");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Mine");
        while (row.Read())
            for (int i = 1; i <= ItemCount; i++)
                if (row.OptValue($"Item{i}_Amount", 0) > 0 && Client.Item.Item(row.OptValue($"Item{i}_ID", 0)) is { } item)
                    item.GetWayInfo.DroppedInMine = true;
    }

    public void RefreshDefenceTeam(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mine", "GetTeam", onDone: onDone, showWaiting: false);
}
