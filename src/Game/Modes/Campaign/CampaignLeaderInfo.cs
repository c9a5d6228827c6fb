/*
 * Reads a ranked player's highest beaten level from JSON and words it for the board.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A row of the board of those who have come furthest.</summary>
public class CampaignLeaderInfo : LeaderInfo
{
    public int ClearLevel { get; private set; }
    public override string RankingText => Describe(ClearLevel) ?? "最高通关：无";
    protected override TitleRobType? TitleKind => TitleRobType.Campaign;

    /// <summary>
    /// Null when no level has that number, which lets RankingText fall back to its own wording.
    /// </summary>
    public static string? Describe(int clearLevel) =>
        Client.Campaign.Item(clearLevel)?.Data is { } level ? "最高通关：" + level.FullName : null;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        ClearLevel = json["Campaign.ClearLevel"].OptInt();
    }
}
