/*
 * Picks the maze's team, beginning with a copy of the saved one; confirming saves it first, and
 * only then runs the check whose callback starts the floor.
 */
namespace GameUI;

using GameClient;

/// <summary>The maze's team is saved, and enters the current floor.</summary>
public class MazePreparation : FightPreparation
{
    public override List<HeroInfo> GetHeros() => Client.Me.GetMyHeros();
    public override TeamInfo CopyTeam() => CopyOrCampaign(Client.Maze.Team);

    public override void Confirm(TeamInfo team) => Client.Maze.SaveTeam(team, isSaved =>
    {
        var floor = Client.Maze.CurMazeInfo;
        if (isSaved) FightCheck.CheckAdventure(team, floor.LevelData, () => floor.StartGame());
    });
}
