/*
 * Copies one level's limits and rewards from a database row when constructed; PlayerLevel then
 * finds rows by level and compares experience with their running totals.
 */
namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>A row of the player level table.</summary>
public class PlayerLevelData
{
    public const int LevelUpRewardCount = 5;

    /// <summary>The total at which the level ends.</summary>
    public int Exp { get; }
    public int MaxStamina { get; }
    public int FriendLimit { get; }
    public List<RewardItemInfo> LevelUpReward { get; } = [];

    public PlayerLevelData(DbReader row)
    {
        Exp = (int)row.GetValue("Exp");
        MaxStamina = (int)row.GetValue("MaxStamina");
        FriendLimit = (int)row.GetValue("FriendLimit");
        for (int i = 1; i <= LevelUpRewardCount; i++)
        {
            string reward = "Reward" + i.ToString(CultureInfo.InvariantCulture);
            // Slots are numbered from 1, and one with a null ID is skipped without reading its
            // amount, so the list may hold fewer than five.
            if (row.GetNullable<int>(reward + "_ID") is { } item) LevelUpReward.Add(new RewardItemInfo(item, (int)row.GetValue(reward + "_Amount")));
        }
    }
}
