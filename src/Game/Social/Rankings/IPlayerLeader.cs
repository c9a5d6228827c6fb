namespace GameClient;

/// <summary>One row of a leaderboard.</summary>
public interface IPlayerLeader
{
    PlayerInfo Player { get; }

    /// <summary>1 for the first.</summary>
    int RankingIndex { get; }

    /// <summary>What the board ranks by, in words.</summary>
    string RankingText { get; }

    /// <summary>The title of the row can be claimed.</summary>
    NotifyMark? TitleRobNotify { get; }
}
