namespace GameClient;

/// <summary>A task of the maze tower. It keeps no counters, so its condition must read the game's state.</summary>
public class MazeTaskInfo : TaskInfo
{
    public MazeTaskInfo(TaskData data) : base(data) => CreateChecker();

    protected override NotifyMark ParentMark => Client.Task.MazeTowerNotifyMark;
}
