/*
 * Turns the duel into a relay. Spawn brings on the first hero and the opponents' side, and the two
 * death handlers then step through Team.Members and EnemyDefs to put the next fighter in place of
 * the fallen one. The hero side loses when its list runs out; the win is left to the base class,
 * which looks for an empty enemies list.
 */
namespace Game;

using GameClient;

/// <summary>A relay of single combats: whoever falls is replaced by the next of his team.</summary>
public class GameModeGlory : GameModeDuel
{
    /// <summary>
    /// Both start at the first fighter and are raised before use, so the first death on a side
    /// brings on index 1.
    /// </summary>
    private int currentHeroIndex, currentEnemyIndex;

    protected override void Spawn()
    {
        if (Team.Members.FirstOrDefault() is { } first) SpawnRunner(first, 0);
        enemies.AddRange(global::GloryEnemy.SpawnArenEnemy(ArenaSpawn.Ins.enemySpawn, EnemyDefs, checkHP: false));
        SpawnRadicalBuff(GameMode.Glory);
        SpawnArtifactSkill();
        SpawnEnemyArtifactSkill();
    }

    protected override void OnHeroDead(Hero hero)
    {
        if (gameManager.gameIsOver) return;
        // The successor takes over the slot number of the fallen hero.
        if (Team.Members.ElementAtOrDefault(++currentHeroIndex) is { } next) SpawnHero(next, hero.index, ArenaSpawn.Ins.playerSpawn);
        else gameManager.GameFail();
    }

    protected override void OnArenaEnemyDead(CharacterCom enemy)
    {
        var gate = ArenaSpawn.Ins.enemySpawn;
        // The successor has to be added before the base handler runs, as that one wins the game
        // when the list is empty. With three definitions, the deaths that raise the index to 1 and
        // 2 add a fighter, and the one that raises it to 3 adds nobody.
        if (!gameManager.gameIsOver && ++currentEnemyIndex < EnemyDefs.Length)
            enemies.Add(global::GloryEnemy.CreateGloryEnemy(gate.Position, gate.Rotation, EnemyDefs[currentEnemyIndex]));
        base.OnArenaEnemyDead(enemy);
    }
}
