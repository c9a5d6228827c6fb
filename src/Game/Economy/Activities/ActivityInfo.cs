namespace GameClient;

/// <summary>An activity that the server has set up.</summary>
public class ActivityInfo
{
    public ActivityType Type { get; init; }
    public string Title { get; init; } = "";

    /// <summary>By their numbers, in the server's order.</summary>
    public Dictionary<int, TaskInfo> TaskList { get; } = [];
}
