namespace Game;

using GameClient;

/// <summary>Arena and mine: both teams fight all at once.</summary>
public class GameModeArena : GameModeDuel
{
    protected override void Spawn()
    {
        foreach (var (slot, hero) in Team.Heros.Index())
            if (hero is not null) SpawnRunner(hero, slot);
        enemies.AddRange(global::ArenaEnemy.SpawnArenEnemy(ArenaSpawn.Ins.enemySpawn, EnemyDefs, checkHP: false));
        SpawnRadicalBuff(GameMode.Arena);
    }
}
