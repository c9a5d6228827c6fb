using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>A hero of another player's team, which fights all at once.</summary>
public class ArenaEnemy : Rival
{
    private static ArenaEnemy?[]? places;

    /// <summary>Who stood last at each place.</summary>
    public static ArenaEnemy?[] arenaEnemies => places ??= new ArenaEnemy?[6];

    /// <summary>Lines a team up. Without opponents the battle is won.</summary>
    /// <param name="checkHP">Those who have fallen in the tower leave their place empty.</param>
    public static List<ArenaEnemy> SpawnArenEnemy(SceneObject spawnPoint, EnemyDef[]? enemyDefs, bool checkHP)
    {
        List<ArenaEnemy> spawned = [];
        List<EnemyDef> team = [.. enemyDefs ?? []];
        if (team.Count == 0) GameManager.ins!.GameWin(null);
        SortHeros(team);
        for (int i = 0; i < team.Count; i++)
        {
            if (team[i]?.HeroInfo is not { } hero || checkHP && hero.ConquestEnemyLife <= 0) continue;
            var enemy = CreateArenaEnemy(Hero.GetPositionByType(spawnPoint, i), spawnPoint.Rotation, team[i]);
            enemy.index = i;
            if (i < arenaEnemies.Length) arenaEnemies[i] = enemy;
            enemy.characterControl.ChangeMoveSpeed(Sides.DuelSpeed, applyAnimatorSpeed: true, 0);
            spawned.Add(enemy);
        }
        return spawned;
    }

    public static void SortHeros(List<EnemyDef> team) => Sides.LineUp(team);

    public static ArenaEnemy CreateArenaEnemy(Vector3 position, Quaternion rotation, EnemyDef enemyDef) =>
        Create(position, rotation, enemyDef, SetPrefabToArenaEnemy);

    public static ArenaEnemy SetPrefabToArenaEnemy(SceneObject g)
    {
        var enemy = g.Add<ArenaEnemy>();
        enemy.JoinEnemies(new ArenaEnemyAI(enemy.characterAi, enemy), alwaysFinishAttack: true);
        return enemy;
    }

    protected override void OnStarted() => GameEvent.Ins.OnCharacterSpawn(typeof(ArenaEnemy), this);
}
