namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>What each VIP level grants.</summary>
public class ModVIP : ClientModule
{
    /// <summary>From level 0 upwards, without a gap.</summary>
    public SortedDictionary<int, VIPLevelData> VIPList { get; } = [];

    public int MaxLevel => VIPList.Count - 1;

    public override void InitData(DbAccess db)
    {
        foreach (var reader in db.Rows("VIP")) VIPList.Add((int)reader.GetValue("VipLevel"), new VIPLevelData(reader));
    }

    public override void ResetData() => VIPList.Clear();
}
