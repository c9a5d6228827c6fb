/*
 * Runs a battle of successive waves against a team that holds one place. OnStarted places the
 * heroes at the chosen road line and starts the routine AfterStorySpawnEnemy, which waits, lets
 * the road line create the next wave and hands it to OnSpawnEnemyFinish. Deaths come in through
 * the game's event; when the last enemy of a wave has fallen, OnWaveFinish starts either that
 * routine again or the one that wins the game. The number of the wave is kept by the road line,
 * while spawnDone and enemies tell whether the present wave can be finished.
 */
namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The team holds one place against the waves of a map, each within the time limit. Every hero who falls costs a star.</summary>
public class GameModeDefense : GameModeBase
{
    private const float SecondsBeforeFirstWave = 0.5f, SecondsBetweenWaves = 1;
    private const int GoldOfACoin = 4, MostCoins = 40;

    private List<Enemy> enemies = [];
    private EnemyGroup[] enemygroups = [];
    private DefenseRoadLine roadLine;
    /// <summary>
    /// False from the start of the routine until the new wave is in enemies. Without it, a death
    /// during the wait would be judged by the list of the wave before, and could finish a wave
    /// twice.
    /// </summary>
    private bool spawnDone;
    private int levelStar = 3;

    public static GameModeDefense? Ins => Running<GameModeDefense>();
    private static ICampaignUI? uiInterface => gameUIInterface as ICampaignUI;

    public override void OnStarted()
    {
        DamageStatis = new DamageStatis();
        gameManager.ResetTimer();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        GameEvent.Ins.OnCharacterSpawn += OnCharacterSpawn;
        var (team, layout) = (Client.Game.GameInfo.Team!, Client.Game.MapInfo!.LevelData!);
        enemygroups = layout.EnemyGroups;
        Preload(team, layout);
        // This comes before the heroes, because they are placed around the host of the road line,
        // which is switched on here.
        roadLine = DefenseRoadLineManager.Ins.ChooseRoadLine(layout.RoadLine);
        // An empty slot is passed over but still counted, so the heroes behind it keep their own
        // slot numbers.
        foreach (var (slot, info) in team.Heros.Index())
            if (info is not null) SpawnHero(info, slot, roadLine.Host);
        BrsCamera.Instance.SetAngleY(enemygroups[0].Camera, false);
        Follow(Hero.CurrentAliveLeader);
        StartRoutine(AfterStorySpawnEnemy(SecondsBeforeFirstWave));
    }

    public override void OnFrame()
    {
        // Debuffs are taken off in every frame between two waves, from OnWaveFinish until the
        // routine for the next wave clears the flag.
        if (!gameManager.NotInBattle) return;
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterBuff.RemoveDebuff();
    }

    public IEnumerator AfterStorySpawnEnemy(float delayTime)
    {
        // Between two waves the clock stands without a hold; a battle that has ended is held for good.
        while (gameManager.holdGame) yield return null;
        // Cleared before the wait, so debuffs stay on the heroes from here and not only from the
        // moment the wave appears.
        gameManager.NotInBattle = false;
        spawnDone = false;
        yield return Wait.Seconds(delayTime);
        // The battle can end during the wait, and no wave may appear after that.
        if (gameManager.gameIsOver) yield break;
        // SpawnWave raises CurrentArea before it reads the group. For the first wave it goes from
        // -1 to 0, and the board then shows 1.
        OnSpawnEnemyFinish(roadLine.SpawnWave(enemygroups));
        uiInterface?.UpdateWave(roadLine.CurrentArea + 1);
        DealWithBoss();
    }

    public void OnSpawnEnemyFinish(List<Enemy> enemies)
    {
        spawnDone = true;
        // The list must be in place before a death is counted against this wave, as OnEnemyDead
        // looks for survivors in it.
        this.enemies = enemies;
        gameManager.ResetTimer();
        gameManager.ResumeHoldGame();
        Tell(EventEnum.GameScene_StartWave, roadLine.CurrentArea);
    }

    private static void Tell(EventEnum type, int wave) => Client.EventMgr.SendEvent(type, Client.Game.Mode, Client.Game.MapData?.MapID ?? 0, wave);

    public void DealWithBoss() => ShowFirstBoss(uiInterface);

    public void OnCharacterSpawn(Type type, CharacterCom character)
    {
        if (character is Enemy) Pool.SpawnEffect(GameObjectManager.Ins.EnemySpawnEffect, character.Position);
    }

    public void OnCharacterDead(Type type, CharacterCom character, CharacterCom? murderer)
    {
        // Once the battle is decided, a death costs no star, brings no spoils and finishes no
        // wave.
        if (gameManager.gameIsOver) return;
        if (character is Hero hero) OnHeroDead(hero, murderer);
        else if (character is Enemy enemy) OnEnemyDead(enemy, murderer);
    }

    public void OnHeroDead(Hero hero, CharacterCom? murderer)
    {
        levelStar--;
        // With nobody left to lead, the battle is lost. Otherwise control has to move on only if
        // the fallen hero was the one who had it.
        if (Hero.CurrentAliveLeader is null) gameManager.GameFail();
        else if (hero.isControled) PassControlOn();
    }

    public void OnEnemyDead(Enemy enemy, CharacterCom? murderer)
    {
        if (Client.Game.OnKillEnemy(enemy.enemyDef) is { } reward) ShowSpoils(enemy, reward);
        // The whole list is searched for a survivor instead of counting deaths, so an enemy that
        // was removed without dying does not keep the wave open.
        if (spawnDone && !enemies.Exists(static other => other.Exists() && other.characterHealth.isAlive)) OnWaveFinish(enemy, roadLine.CurrentArea);
    }

    private static void ShowSpoils(Enemy enemy, GameReward reward)
    {
        DropItem.ShowDropItem(reward.DroppedItems, BrsCamera.Instance.Cam.WorldToScreen(enemy.Position));
        var head = enemy.characterSkill.MountOf(MountPointType.Head).Position;
        var coins = Pool.SpawnEffect(GameObjectManager.Ins.coinEffectPrefab, head)?.Get<Particles>();
        // One coin stands for 4 gold, up to 40 coins: 100 gold throws 25, and from 160 gold on it
        // stays at 40. The board is still given the full sum.
        for (int i = 0; i < Math.Min(reward.GoldReward / GoldOfACoin, MostCoins); i++) coins?.Emit(head);
        uiInterface?.GetCoin(reward.GoldReward);
    }

    public void OnWaveFinish(CharacterCom lastCharacter, int waveCount)
    {
        gameManager.PauseTimer();
        gameManager.NotInBattle = true;
        Tell(EventEnum.GameScene_EndWave, waveCount);
        // An empty group ends the battle just as the end of the array does. With three groups,
        // wave 2 is the last, since index 3 yields nothing.
        bool hasMore = enemygroups.ElementAtOrDefault(waveCount + 1) is { Enemys.Length: > 0 };
        StartRoutine(hasMore ? AfterStorySpawnEnemy(SecondsBetweenWaves) : AfterStoryGameWin(lastCharacter));
    }

    public override void GameWin(CharacterCom? c)
    {
        Follow(c);
        PlayEnd(isLost: false);
    }

    public override void GameWinDelay()
    {
        // The end was shown on the character passed to GameWin; the camera goes back to the
        // controlled hero before the stars are reported.
        Follow(Hero.currentControledHero);
        Client.Game.GameWin(levelStar, notHurt: true);
    }

    public override void GameFail() => PlayEnd(isLost: true);
    public override void GameFailDelay() => Client.Game.GameFail();
    public override void GameTimeUpDelay() => Client.Game.GameTimeUp();
}
