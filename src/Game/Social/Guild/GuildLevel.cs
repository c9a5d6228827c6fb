namespace GameClient;

using Engine;
using NorPlugin.Data.SQLite;

public class GuildLevel(int level, int exp) : LevelModel(level, exp)
{
    public override int MaxLevel => Client.Guild.Levels.Count;

    public override int GetExpByLevel(int level)
    {
        if (Client.Guild.Levels.TryGetValue(level, out var row)) return row.Exp;
        Log.Error($"Guild level {level} not exist!");
        return 0;
    }
}

/// <summary>What a guild of a level gives its members.</summary>
public class GuildLevelData(DbReader row)
{
    /// <summary>The total at which the level is complete.</summary>
    public int Exp { get; } = (int)row.GetValue("Exp");
    public int MemberLimit { get; } = (int)row.GetValue("MemberLimit");

    public List<ItemAmount> DailyReward { get; } = [.. Enumerable.Range(1, 3).Where(i => row.OptValue($"Reward{i}_ID", 0) != 0)
        .Select(i => new ItemAmount((int)row.GetValue($"Reward{i}_ID"), (int)row.GetValue($"Reward{i}_Amount")))];

    /// <summary>By so many percent dispatch tasks are shorter.</summary>
    public float ImmortalBoost { get; } = (float)row.GetValue("ImmortalBoost");
    public int ImmortalCount { get; } = (int)row.GetValue("ImmortalCount");
    public int ImmortalRefresh { get; } = (int)row.GetValue("ImmortalRefresh");
    public int DevoteCount { get; } = (int)row.GetValue("DevoteCount");

    /// <summary>The rows of a value table.</summary>
    public (string Name, string Value)[] GetLevelDesc() =>
    [
        ("帮会成员数量上限：", $"{MemberLimit}"),
        ("勤务殿任务所需时间减少：", $"{ImmortalBoost}%"),
        ("勤务殿每日任务数量：", $"{ImmortalCount}"),
        ("勤务殿每日任务刷新次数：", $"{ImmortalRefresh}"),
        ("每日捐献帮贡次数：", $"{DevoteCount}"),
    ];
}

/// <summary>What a devoted group of an item brings: experience to the guild, and coins to the member.</summary>
public class GuildDevotionItemData(DbReader row)
{
    public ItemData? Data { get; } = Client.Item.Item((int)row.GetValue("ID"));
    public int GuildExp { get; } = (int)row.GetValue("GuildExp");
    public int GuildDevotion { get; } = (int)row.GetValue("GuildDevotion");
}
