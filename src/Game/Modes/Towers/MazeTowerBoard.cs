namespace GameUI;

using GameClient;

/// <summary>The tower of mazes.</summary>
public static class MazeTowerBoard
{
    public static void Show() => Client.Maze.GetFunc().ShowNotOpen();
}
