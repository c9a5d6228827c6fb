namespace GameClient;

/// <summary>What a line-up is for.</summary>
public enum FightPrepareClass
{
    None, Adventure, ArenaDefence, ArenaBattle, Trials, WorldBoss, Conquest, ImmortalTask, Mine, MineDefence, GuildAcross, Maze, Glory,
}
