namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A past fight on a ladder, as the player's own side saw it.</summary>
public abstract class LadderLog(JToken json, string changeKey)
{
    public PlayerInfo Enemy { get; } = PlayerInfo.Read<PlayerInfo>(json);
    public bool Win { get; } = json["Win"].AsBool();

    /// <summary>Also names the log in requests.</summary>
    public long Time { get; } = json["Time"].AsLong();

    /// <summary>The places or points that it has brought or cost.</summary>
    public int Change { get; } = json[changeKey].AsInt();
    public long TimeBefore => Math.Max(0, Client.System.NowTimeStamp - Time);
}

/// <summary>What a band of places earns.</summary>
/// <param name="Ranking">The last place of the band.</param>
public record RankingReward(int Ranking, List<ItemAmount> Items)
{
    /// <summary>The band of a place; null beyond the last one.</summary>
    public static RankingReward? Of(List<RankingReward> bands, int place) => bands.Find(band => band.Ranking >= place);

    /// <summary>The band before that of a place; null for the best one.</summary>
    public static RankingReward? Above(List<RankingReward> bands, int place) => bands.FindLast(band => band.Ranking < place);

    /// <summary>The filled ones of the columns Item1_ID, Item1_Amount, Item2_ID and so on.</summary>
    public static List<ItemAmount> ReadItems(DbReader row, int count) =>
    [
        .. Enumerable.Range(1, count).Select(n => new ItemAmount(row.OptValue($"Item{n}_ID", 0), row.OptValue($"Item{n}_Amount", 0)))
            .Where(item => item is { Data: not null, Amount: > 0 }),
    ];
}
