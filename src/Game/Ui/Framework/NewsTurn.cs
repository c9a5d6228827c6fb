namespace GameUI;

/// <summary>
/// Windows that come by themselves, after a gain for example, are shown one after the other. Of those that wait the first here comes first:
/// the best is kept for the end.
/// </summary>
public enum NewsTurn
{
    /// <summary>The player has asked for the window: it opens at once, over whatever is there.</summary>
    None,

    /// <summary>What the player has just fought or asked for. It opens at once, too, and all that it brought waits until it is closed.</summary>
    Result,
    Reward,
    Level,
    Function,
    Hero,
}
