namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A row of the board of those who have climbed highest.</summary>
public class MazeLeaderInfo : LeaderInfo
{
    /// <summary>The floor that he hasn't passed yet.</summary>
    public int MazeID { get; private set; }

    public override string RankingText => $"最高通关：{MazeID - 1} 层";

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        MazeID = json["Maze.MazeID"].OptInt();
    }
}
