/*
 * Turns a campaign task into a number: 1 or 0 for a level to clear or a chapter to reach, the
 * running total for rank, null for other kinds.
 */
namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>What tasks ask of the campaign.</summary>
internal sealed partial class Campaign
{
    public override long? Measure(Player me, string kind, string parameter) => kind switch
    {
        "WinCampaign" or "TaskCampaign" => me.State.Object("Campaign").Int("ClearLevel") >= int.Parse(parameter) ? 1 : 0,
        "UnlockChapter" => HasReached(me, Tables.Find("Campaign", "ChapterID", int.Parse(parameter))) ? 1 : 0,
        "TotalCampaignRank" => me.State.Object("Campaign").Int("TotalRank"),
        _ => null,
    };

    /// <summary>
    /// The level after the last cleared one counts as reached.
    /// </summary>
    private bool HasReached(Player me, Row? level) =>
        level is not null && (level == Tables["Campaign"][0] || level.Id <= me.State.Object("Campaign").Int("ClearLevel") + 1);
}
