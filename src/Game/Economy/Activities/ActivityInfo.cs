namespace GameClient;

using NorPlugin.UI;

/// <summary>An activity that the server has set up.</summary>
public class ActivityInfo
{
    public ActivityType Type { get; init; }
    public string Title { get; init; } = "";

    /// <summary>The screen that it points to.</summary>
    public string GotoViewName { get; init; } = "";
    public string GotoViewArgs { get; init; } = "";
    public DownloadTexture? DetailPic { get; init; }

    public string GetGotoViewArgs() => GotoViewArgs;

    /// <summary>By their numbers, in the server's order.</summary>
    public Dictionary<int, TaskInfo> TaskList { get; } = [];
}
