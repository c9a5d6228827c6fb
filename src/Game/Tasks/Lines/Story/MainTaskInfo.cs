namespace GameClient;

/// <summary>A task of the story, with the side tasks that hang off it.</summary>
public record MainTaskData(string ID)
{
    public List<MainTaskInfo> BranchTaskList { get; } = [];
}

/// <summary>A task of the story as this player has it.</summary>
public class MainTaskInfo(MainTaskData data)
{
    public MainTaskData mTaskData { get; } = data;
    public NotifyMark NotifyMark { get; } = new();
}
