namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A boss whom many fight. He never dies: damage clears one floor of his life after the other, and raises his level.</summary>
public class BossData : MapData
{
    public HeroData Boss { get; }

    /// <summary>The damage that clears a floor.</summary>
    public long Life { get; }
    public int LevelMin { get; }
    public int LevelMax { get; }

    /// <summary>So many floors raise him by a level.</summary>
    public float UpgradeInterval { get; }

    /// <summary>By rising places.</summary>
    public List<BossReward> RewardList { get; } = [];

    public BossData(DbReader row)
    {
        int id = (int)row.GetValue("ID");
        Boss = Client.Hero.Item(id) ?? throw new KeyNotFoundException($"The boss {id} is no hero.");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        Life = (long)row.GetValue("Life");
        LevelMin = (int)row.GetValue("LevelMin");
        LevelMax = (int)row.GetValue("LevelMax");
        UpgradeInterval = (float)row.GetValue("UpgradeInterval");
        SetLevelData(row.OptValue("LevelData", ""));
    }

    /// <summary>The level at which he fights. What screens call his level is the floor.</summary>
    public int GetLevelByDamage(long totalDamage) => (int)MathF.Min(LevelMin + MathF.Truncate(totalDamage / (UpgradeInterval * Life)), LevelMax);

    public void AddReward(DbReader row) => RewardList.Add(new BossReward(row));
}

public class WorldBossData(DbReader row) : BossData(row);

/// <summary>What a range of places is paid when a field closes.</summary>
public class BossReward
{
    private const int Slots = 5;

    /// <summary>The last place of the range.</summary>
    public int Ranking { get; }
    public List<BossRewardItem> Rewards { get; } = [];

    public BossReward(DbReader row)
    {
        Ranking = (int)row.GetValue("Ranking");
        for (int slot = 1; slot <= Slots; slot++)
        {
            if (Client.Item.Item(row.OptValue($"Reward{slot}_ID", 0)) is not { } item) continue;
            item.GetWayInfo.DroppedInWorldBoss = true;
            Rewards.Add(new BossRewardItem(item.ID, row.OptValue($"Reward{slot}_Amount", 0), row.OptValue($"Reward{slot}_Extra", 0f)));
        }
    }
}

public class BossRewardItem(int id, int amount, float extra) : ItemAmount(id, amount)
{
    /// <summary>So much more for each floor that was cleared.</summary>
    public float Extra => extra;

    public int GetAmount(BossInfo info) => Amount + (int)(Extra * (info.CurrentDamageLevel - 1));
}
