namespace Game;

using Engine;

/// <summary>The places of a ground on which two teams meet.</summary>
public class ArenaSpawn : Singleton<ArenaSpawn>
{
    /// <summary>Where each team's leader stands, facing the other.</summary>
    public SceneObject playerSpawn, enemySpawn;

    /// <summary>The middle of the ground.</summary>
    public SceneObject battleArea;
}
