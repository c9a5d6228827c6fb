/*
 * Writes reply rows for values outside the bag straight to the player, his guild or the equipment
 * store. Each Sync picks its values from the row by position and leaves the list of reward lines
 * untouched. None reads position 0, and the meaning of positions 1 and 2 depends on the class.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

// These lie with the player and not in a stack of his bag. A reply brings them among the items, each in a form of its own.

public class RewardPlayerExp(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.Level.SetValue(arr[1].AsLong(), arr[2].AsLong());
}

public class RewardStamina(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.Stamina.SetValue(arr[1].AsLong(), arr[2].AsLong());
}

public class RewardHonour(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items)
    {
        // The old value is read before it is overwritten, because the event carries both.
        int old = Client.Me.Honour;
        Client.Me.Honour = arr[2].AsInt();
        Client.EventMgr.SendEvent(EventEnum.Player_HonourChange, old, Client.Me.Honour);
    }
}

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

public class RewardVIPLevel(DbReader row) : ItemData(row)
{
    /// <summary>
    /// The row has these two in the reverse order of the call: position 2 goes first, then position
    /// 1.
    /// </summary>
    public override void Sync(JArray arr, List<RewardItemInfo> items) => Client.Me.VIPLevel.SetValue(arr[2].AsInt(), arr[1].AsInt());
}

public class RewardVIPExp(DbReader row) : RewardVIPLevel(row);
public class RewardVIPCard(DbReader row) : RewardVIPLevel(row);

public class RewardGuildExp(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items)
    {
        // Without a number at position 1, or when the player has no guild, the row is passed over.
        if (arr[1].GetInt() is { } exp) Client.Me.Guild?.Level.SetValue(arr[2].AsInt(), exp);
    }
}

/// <summary>A piece of equipment, whatever its kind.</summary>
public class RewardEquip(DbReader row) : ItemData(row)
{
    public override void Sync(JArray arr, List<RewardItemInfo> items)
    {
        // Position 2 holds a list of pieces, each an array itself; an empty list adds nothing.
        foreach (var piece in arr[2].AsArray()) Client.Equip.AddInfo(new EquipInfo(piece.AsArray()));
    }
}
