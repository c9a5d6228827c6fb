namespace Game;

using System.Collections;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// The scene under a floor of the maze. It lies idle until a card calls for a fight, which the team always begins whole; the card hears
/// of the outcome by an event.
/// </summary>
public class GameModeMaze : GameModeBase
{
    private const float SecondsBeforeClearing = 2;

    private CampaignWaveInfo waveInfo;

    public static GameModeMaze? Ins => Running<GameModeMaze>();

    public CampaignInfo CampaignInfo { get; } = Client.Maze.CurMazeInfo.CampaignInfo!;
    public List<Enemy> WaveEnemies { get; private set; } = [];
    public bool isFighting { get; private set; }
    public bool isFightBoss { get; private set; }
    public ICampaignUI? uiInterface => gameUIInterface as ICampaignUI;

    private static GameModeConquestCamera ModeCamera => GameModeConquestCamera.Ins;

    public override void OnCreated() => ModeCamera.IsEnabled = HighLightCamera.ins!.Enable = true;

    public override void OnStarted()
    {
        DamageStatis = new DamageStatis();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        // Not the level's own: it may be the idle level, too.
        waveInfo = new CampaignWaveInfo(CampaignInfo);
        Preload(Client.Maze.Team, CampaignInfo.LevelData);
    }

    /// <summary>Under the cards there is nothing to see.</summary>
    public override void OnLoadFinish() => BrsCamera.Instance.Cam.IsEnabled = gameManager.IsShow;

    /// <summary>Heroes always fight by themselves here.</summary>
    public override void OnAutoFindPathChange(bool value) { }
    public override void OnAutoUseSkillChange(bool value) { }

    public void Fight(bool isBoss)
    {
        if (isFighting) return;
        ClearBattlefield();
        waveInfo.InitInfo(isBoss);
        InitHero();
        WaveEnemies = SpawnEnemy(ArenaSpawn.Ins.enemySpawn, waveInfo.WaveEnemyDefs);
        isFighting = true;
        isFightBoss = isBoss;
        gameManager.NotInBattle = true;
    }

    /// <summary>All are made anew, so that no wound, spell or cooldown of the last fight is left.</summary>
    private static void InitHero()
    {
        Remove(Hero.HeroList);
        foreach (var (slot, info) in Client.Maze.Team.Heros.Index())
        {
            if (info is null || SpawnHero(info, slot, ArenaSpawn.Ins.playerSpawn) is not { } hero) continue;
            hero.characterAi.AutoFindPath = hero.characterAi.AutoUseSkill = true;
            hero.characterControl.ChangeMoveSpeed(Sides.DuelSpeed, true, 0);
        }
        ModeCamera.Follow(Hero.CurrentAliveLeader, islerp: false);
    }

    private List<Enemy> SpawnEnemy(SceneObject spawnPoint, List<EnemyDef> enemyDefs)
    {
        List<Enemy> wave = [];
        foreach (var (index, def) in enemyDefs.Index())
        {
            if (Enemy.CreateEnemy(Hero.GetPositionByType(spawnPoint, index), spawnPoint.Rotation, def) is not { } enemy) continue;
            enemy.ActiveSelf();
            enemy.characterAi.AutoFindPath = true;
            enemy.characterControl.ChangeMoveSpeed(Sides.DuelSpeed, true, 0);
            if (def.BossType == BossType.Elite) uiInterface?.ShowBossHP(def, enemy.characterHealth);
            wave.Add(enemy);
        }
        return wave;
    }

    /// <summary>The fight is on when the first hero has found an enemy; the others take the same one.</summary>
    public override void OnFrame()
    {
        if (!isFighting || !gameManager.NotInBattle) return;
        if (Hero.HeroList.Find(static hero => hero.Exists() && hero.characterAttack.attackTarget.Exists()) is not { } first) return;
        gameManager.NotInBattle = false;
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterAttack.AttackTarget(first.characterAttack.attackTarget);
    }

    private void OnCharacterDead(Type type, CharacterCom character, CharacterCom? murderer)
    {
        if (!isFighting) return;
        if (character is Hero hero) OnHeroDead(hero);
        else if (character is Enemy && !WaveEnemies.Exists(static enemy => enemy.characterHealth.HP > 0)) RoundFinsh(true);
    }

    private void OnHeroDead(Hero hero)
    {
        if (Hero.CurrentAliveLeader is null) RoundFinsh(false);
        else if (hero.isControled) PassControlOn();
        ModeCamera.Follow(Hero.Led, islerp: true);
    }

    private void RoundFinsh(bool isWin)
    {
        isFighting = false;
        gameManager.NotInBattle = true;
        StartRoutine(AfterStoryRoundFinish(isWin));
    }

    private IEnumerator AfterStoryRoundFinish(bool isWin)
    {
        var wave = WaveEnemies;
        while (gameManager.holdGame) yield return null;
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Fight, CampaignInfo.Data.MapID, isFightBoss, isWin);
        if (!isWin) ShowLoss();
        yield return Wait.Seconds(SecondsBeforeClearing);
        // The next fight may have begun.
        if (wave == WaveEnemies) ClearBattlefield();
    }

    /// <summary>The server hears only of the boss.</summary>
    private void ShowLoss()
    {
        if (isFightBoss) Client.Game.GameFail();
        else
        {
            Client.EventMgr.SendEvent(EventEnum.GameScene_End, GameMode.Maze, CampaignInfo.Data.MapID, 0);
            UI.Interface.ShowDefeat();
        }
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Fail);
    }

    /// <summary>The player runs: from monsters back to the cards, from the boss into a defeat.</summary>
    public void BackToMaze()
    {
        if (!isFighting) return;
        isFighting = false;
        gameManager.NotInBattle = true;
        if (!isFightBoss)
        {
            ClearBattlefield();
            return;
        }
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterHealth.Suicide();
        RoundFinsh(false);
    }

    private void ClearBattlefield()
    {
        Remove(WaveEnemies);
        WaveEnemies = [];
    }

    private static void Remove(IEnumerable<CharacterCom?> fighters)
    {
        foreach (var fighter in fighters)
            if (fighter.Exists()) fighter.Host.Destroy();
    }
}
