namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A duel in which everybody begins with the life that he had left, and takes along what he has at its end.</summary>
public class GameModeConquest : GameModeDuel
{
    private const float SecondsToTheWin = 1;

    public override void OnCreated() => GameModeConquestCamera.Ins.IsEnabled = HighLightCamera.ins!.Enable = gameManager.AutoUseSkill = true;

    protected override void SpawnFighters()
    {
        foreach (var hero in SpawnTeam()) SetLife(hero, hero.info.ConquestLife);
        enemies.AddRange(ArenaEnemy.SpawnArenEnemy(ArenaSpawn.Ins.enemySpawn, Client.Game.MapInfo!.LevelData!.EnemyGroups[0].Enemys, checkHP: true));
        foreach (var enemy in enemies) SetLife(enemy, enemy.characterState.heroInfo.ConquestEnemyLife);
        SpawnArtifactSkill();
        // The last guard fell together with the last hero of the try before.
        if (enemies.Count == 0) StartRoutine(WinGameDelay(null));
    }

    private static void SetLife(CharacterCom fighter, float share) => fighter.characterHealth.SetHPSafe(share * fighter.characterHealth.HPMax);

    private static float LifeOf(CharacterCom fighter) => Math.Clamp(fighter.characterHealth.HP / fighter.characterHealth.HPMax, 0, 1);

    protected override void Watch(Hero? hero, bool isEased) => GameModeConquestCamera.Ins.Follow(hero, isEased);

    protected override void OnEnemyDead(CharacterCom enemy, CharacterCom? murderer)
    {
        if (!enemies.Exists(static other => other.Exists() && other.characterHealth.isAlive)) StartRoutine(WinGameDelay(murderer));
    }

    private IEnumerator WinGameDelay(CharacterCom? murderer)
    {
        yield return Wait.Seconds(SecondsToTheWin);
        gameManager.GameWin(murderer);
    }

    /// <summary>By the teams, not by who is on the ground: the body of a fallen one may have gone.</summary>
    private void SetConquestLife()
    {
        foreach (var (slot, info) in Client.Conquest.Team.Heros.Index())
            info?.ConquestLife = Hero.HeroList[slot] is var hero && hero.Exists() ? LifeOf(hero) : 0;
        foreach (var enemy in enemies) enemy.characterState.heroInfo.ConquestEnemyLife = enemy.Exists() ? LifeOf(enemy) : 0;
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
