namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

// These lie with the player and not in a stack. The server names the new end of a card, and the new VIP total and level.

public class RewardMonthCard(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.MonthCard.SetDeadLine(arr[2].AsLong());
}

public class RewardExtremeCard(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.ExtremeCard.SetDeadLine(arr[2].AsLong());
}

public class RewardStaminaCard(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.StaminaCard.SetDeadLine(arr[2].AsLong());
}

/// <summary>VIP levels, VIP experience and VIP cards.</summary>
public class RewardVIPLevel(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.VIPLevel.SetValue(arr[2].AsInt(), arr[1].AsInt());
}
