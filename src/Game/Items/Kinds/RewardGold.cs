namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>Gold, which lies with the player and not in a stack.</summary>
public class RewardGold(DbReader row) : ItemData(row)
{
    public override int NowAmount => (int)Math.Min(Client.Me.Gold.NowValue, int.MaxValue);

    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.Gold.SetValue(arr[1].AsLong(), arr[2].AsLong());
}
