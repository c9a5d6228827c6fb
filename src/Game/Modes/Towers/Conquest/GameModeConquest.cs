namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A duel in which everybody begins with the life that he had left, and takes along what he has at its end.</summary>
public class GameModeConquest : GameModeDuel
{
    private const float SecondsToTheWin = 1;

    protected override void Spawn()
    {
        foreach (var (slot, info) in Team.Heros.Index())
            if (info is not null && SpawnRunner(info, slot) is { } hero) SetLife(hero, info.ConquestLife);
        enemies.AddRange(global::ArenaEnemy.SpawnArenEnemy(ArenaSpawn.Ins.enemySpawn, EnemyDefs, checkHP: true));
        foreach (var enemy in enemies) SetLife(enemy, enemy.characterState.heroInfo.ConquestEnemyLife);
        SpawnArtifactSkill();
        // Here the player may steer, and the guards bring no artifact.
        PlayerController.Ins.IsEnabled = true;
        Client.Game.EnemyArtifact = null;
        // The last guard fell together with the last hero of the try before.
        if (enemies.Count == 0) StartRoutine(WinGameDelay(null));
    }

    private static void SetLife(CharacterCom fighter, float share) => fighter.characterHealth.SetHPSafe(share * fighter.characterHealth.HPMax);

    /// <summary>The body of a fallen one may have gone.</summary>
    private static float LifeOf(CharacterCom? fighter) => fighter.Exists() ? Math.Clamp(fighter.characterHealth.HP / fighter.characterHealth.HPMax, 0, 1) : 0;

    protected override void OnArenaEnemyDead(CharacterCom enemy)
    {
        if (enemies.Count == 0) StartRoutine(WinGameDelay(enemy));
    }

    private IEnumerator WinGameDelay(CharacterCom? last)
    {
        yield return Wait.Seconds(SecondsToTheWin);
        gameManager.GameWin(last);
    }

    private void SetConquestLife()
    {
        foreach (var (slot, info) in Team.Heros.Index()) info?.ConquestLife = LifeOf(Hero.HeroList[slot]);
        foreach (var guard in EnemyDefs.Select(def => def.HeroInfo!))
            guard.ConquestEnemyLife = LifeOf(enemies.Find(enemy => enemy.characterState.heroInfo == guard));
    }

    public override void GameWinDelay()
    {
        SetConquestLife();
        base.GameWinDelay();
    }

    public override void GameFail()
    {
        SetConquestLife();
        base.GameFail();
    }

    public override void GameTimeUp() => SetConquestLife();
}
