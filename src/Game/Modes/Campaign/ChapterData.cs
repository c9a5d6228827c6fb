/*
 * Describes a chapter and works out from its levels whether it is open and how well it is beaten.
 * The constructor reads the fixed values from a database row, while Campaigns starts empty and has
 * to be filled afterwards. Neighbours, Unlocked and ChapterClearState are not stored but worked
 * out at each call, so they follow the levels' current state.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public enum CampaignType { Normal }

public enum ChapterClearState { NotClear, Cleared, Perfect }

/// <summary>A run of campaign levels.</summary>
public class ChapterData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");

    /// <summary>From 0.</summary>
    public int Index { get; } = (int)row.GetValue("ChapterIndex");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public string Name { get; } = row.OptValue("Name", "");
    public CampaignType CampaignType { get; } = (CampaignType)(int)row.GetValue("ChapterType");

    /// <summary>By their place, from 0 and without gaps.</summary>
    public SortedList<int, CampaignInfo> Campaigns { get; } = [];

    public int CampaignsCount => Campaigns.Count;
    public CampaignInfo? FirstCampaign => Campaigns.GetValueOrDefault(0);
    public CampaignInfo? LastCampaign => Campaigns.GetValueOrDefault(CampaignsCount - 1);
    public ChapterData? PrevChapter => Client.Campaign.GetChapter(CampaignType, Index - 1);
    public ChapterData? NextChapter => Client.Campaign.GetChapter(CampaignType, Index + 1);
    /// <summary>
    /// The first chapter needs no predecessor; a later one opens once the last boss before it is
    /// beaten. A chapter without levels stays closed.
    /// </summary>
    public bool Unlocked => CampaignsCount > 0 && PrevChapter is null or { LastCampaign.IsKillBoss: true };

    /// <summary>
    /// Levels with 3, 3 and 2 stars give Cleared; a single 0 gives NotClear.
    /// </summary>
    public ChapterClearState ChapterClearState =>
        Campaigns.Values.Any(level => level.ClearRank == 0) ? ChapterClearState.NotClear
        : Campaigns.Values.All(level => level.ClearRank >= CampaignInfo.BestRank) ? ChapterClearState.Perfect
        : ChapterClearState.Cleared;

    /// <summary>The place of the level that is open and unbeaten, else -1.</summary>
    public int GetNewLevelIndex() => Campaigns.Values.FirstOrDefault(level => level.IsNewLevel)?.Data.Index ?? -1;
}
