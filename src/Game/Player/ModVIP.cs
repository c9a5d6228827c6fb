namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>What each VIP level grants.</summary>
public class ModVIP : ClientModule
{
    /// <summary>From level 0 upwards, without a gap.</summary>
    public SortedDictionary<int, VIPLevelData> VIPList { get; } = [];

    public int MaxLevel => VIPList.Count - 1;

    public override void InitData(DbAccess db) => db.Read("VIP", "VipLevel", VIPList, row => new(row));

    public override void ResetData() => VIPList.Clear();
}
