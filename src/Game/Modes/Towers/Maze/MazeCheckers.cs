/*
 * Task conditions for the maze tower: one reads the floor the player stands at, the others only
 * hand a counter key and the events that raise it to CountChecker.
 */
namespace GameClient;

/// <summary>The player has climbed to a floor or beyond it.</summary>
public class MazeTowerChecker : TaskChecker
{
    /// <summary>
    /// This is the floor still to be won, so it reads 5 once floor 4 is passed.
    /// </summary>
    public override int TaskProgress => Client.Maze.CurMazeID;
    /// <summary>
    /// GameWin sends this event after StandAt, so a check made on it already sees the new floor.
    /// </summary>
    public override EventEnum[] EventEnums => [EventEnum.Game_Maze_Win];
    public override string FuncName => "Maze";
}

public abstract class MazeCountChecker(string key, params EventEnum[] events) : CountChecker(key, events)
{
    public override string FuncName => "Maze";
}

public class MazeEnterChecker() : MazeCountChecker("MazeEnter", EventEnum.Game_Maze_Enter);

public class MazeGetRewardChecker() : MazeCountChecker("MazeGetReward", EventEnum.Game_Maze_GetBox);

public class MazeRechallengeChecker() : MazeCountChecker("MazeRechallenge", EventEnum.Game_Maze_ReChallenge);

/// <summary>Floors that are won or swept.</summary>
public class MazeTowerWinChecker() : MazeCountChecker("MazeTowerWin", EventEnum.Game_Maze_Win, EventEnum.Game_Maze_Sweep);
