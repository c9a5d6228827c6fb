namespace GameClient;

/// <summary>A task of the maze tower. It keeps no counters, so its condition must read the game's state.</summary>
public class MazeTaskInfo : TaskInfo
{
    public MazeTaskInfo(TaskData data) : base(data) => CreateChecker();

    protected override NotifyMark ParentMark => Client.Task.MazeTowerNotifyMark;
}

/// <summary>The player has climbed to a floor or beyond it.</summary>
public class MazeTowerChecker : TaskChecker
{
    public override int TaskProgress => Client.Maze.CurMazeID;
    public override EventEnum[] EventEnums => [EventEnum.Game_Maze_Win];
    public override string FuncName => "Maze";
}
