namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModWorldBoss : ModBoss
{
    private const int RewardCount = 5;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("WorldBoss");

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("WorldBossReward");
        while (row.Read())
            for (int i = 1; i <= RewardCount; i++)
                if (Client.Item.Item(row.OptValue($"Reward{i}_ID", 0)) is { } item) item.GetWayInfo.DroppedInWorldBoss = true;
    }
}
