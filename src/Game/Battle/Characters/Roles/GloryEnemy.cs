using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>A hero of another player's team, which fights one after the other.</summary>
public class GloryEnemy : Rival
{
    private static GloryEnemy?[]? places;

    /// <summary>The first place holds the opponent who opened the battle.</summary>
    public static GloryEnemy?[] gloryEnmey => places ??= new GloryEnemy?[3];

    /// <summary>Sorts the caller's team into its order of appearance and sends in the first. Without opponents the battle is won.</summary>
    public static List<GloryEnemy> SpawnArenEnemy(SceneObject spawnPoint, EnemyDef[]? enemyDefs, bool checkHP)
    {
        if (enemyDefs is not { Length: > 0 })
        {
            GameManager.ins!.GameWin(null);
            return [];
        }
        SortHeros(enemyDefs);
        var first = gloryEnmey[0] = CreateGloryEnemy(spawnPoint.Position, spawnPoint.Rotation, enemyDefs[0]);
        first.characterControl.ChangeMoveSpeed(Sides.DuelSpeed, applyAnimatorSpeed: true, 0);
        return [first];
    }

    public static void SortHeros(EnemyDef[] enemyDefs) => Sides.LineUp(enemyDefs);

    public static GloryEnemy CreateGloryEnemy(Vector3 position, Quaternion rotation, EnemyDef enemyDef) =>
        Create(position, rotation, enemyDef, SetPrefabToGloryEnemy);

    public static GloryEnemy SetPrefabToGloryEnemy(SceneObject model)
    {
        var enemy = model.Add<GloryEnemy>();
        enemy.JoinEnemies(new GloryEnemyAI(enemy.characterAi, enemy), alwaysFinishAttack: true);
        return enemy;
    }

    /// <summary>He comes as any enemy; only his death is told under his own name.</summary>
    protected override void OnStarted() => GameEvent.Ins.OnCharacterSpawn(typeof(Enemy), this);
}
