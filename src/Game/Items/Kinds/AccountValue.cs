namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>Something granted that is no stack of the bag: experience, stamina, honour, equipment. The feature it belongs to keeps it.</summary>
public class AccountValue(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) { }
}
