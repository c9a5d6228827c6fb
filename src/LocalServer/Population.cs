namespace LocalServer;

/// <summary>Who lives in a world beside the players.</summary>
public enum Population
{
    None,
    /// <summary>Residents stand on every board, and never do anything.</summary>
    Quiet,
    /// <summary>Residents who answer, chat and attack.</summary>
    Lively,
}
