namespace GameClient;

/// <summary>What the player fights on a map, wave by wave.</summary>
public class LevelData
{
    public int RoadLine;
    public EnemyGroup[] EnemyGroups = [];
}

/// <summary>One wave.</summary>
public class EnemyGroup
{
    public EnemyDef[] Enemys = [];
}
