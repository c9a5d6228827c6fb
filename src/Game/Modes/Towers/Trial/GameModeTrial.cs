namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>
/// Wave after wave on a road, until the last one has fallen, the team has, or the time is up. It tells its end by an event;
/// the board reports it.
/// </summary>
public class GameModeTrial : GameModeRoad
{
    private const float SecondsBetweenEnemies = 0.1f, SecondsOfGrace = 1;
    private const int GoldPerCoin = 4, MostCoins = 40;

    private float trialTimer;

    public static GameModeTrial? Ins => Running<GameModeTrial>();

    public TrialInfo TrialInfo { get; } = (TrialInfo)Client.Game.MapInfo!;

    /// <summary>From 1. After the end it is the wave that was fought last.</summary>
    public int CurrentWave { get; private set; }

    public bool isFight { get; private set; }

    /// <summary>What the result is to show; null until the end.</summary>
    public bool? IsWon { get; private set; }

    /// <summary>Set by whoever tells the server, so that nobody does it again.</summary>
    public bool IsReported { get; set; }

    public int SecondsLeft => TrialInfo.Data.Time - (int)trialTimer;

    protected override TeamInfo Team => TrialInfo.Team;
    protected override bool IsPlayed => isFight && Client.Game.MapInfo == TrialInfo;
    protected override int WaveNumber => CurrentWave;

    public override void OnStarted()
    {
        initRoad();
        DamageStatis = new DamageStatis();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        Preload(Team, TrialInfo.LevelData);
        currentAreaID = Dice.Range(0, roadLine.roadLineNodes.Count - 1);
        foreach (var (slot, hero) in Team.Heros.Index())
            if (hero is not null) SpawnHero(hero, slot, CurrentArea.Host);
        isFight = true;
        CurrentWave = 1;
        Client.EventMgr.SendEvent(EventEnum.Game_Trial_Start, TrialInfo.Data.MapID, TrialInfo.Data.Chapter.TrialType);
        Search();
    }

    /// <summary>The board has no buttons for skills, so heroes always cast them.</summary>
    public override void OnAutoUseSkillChange(bool value) => base.OnAutoUseSkillChange(true);

    public override void OnFrame()
    {
        if (!IsPlayed) return;
        trialTimer += Clock.Delta;
        if (trialTimer > TrialInfo.Data.Time) GameFail();
        else base.OnFrame();
    }

    /// <summary>Any neighbour but the last of the list; the one beside it in place of where the team came from.</summary>
    protected override int RandomRoadlineEnemy()
    {
        var nexts = roadLine.roadLineNodes[currentAreaID].libNodes;
        var pick = Dice.Range(0, nexts.Count - 1);
        if (nexts[pick].ID == lastPoint) pick = pick + 1 < nexts.Count ? pick + 1 : Math.Max(0, pick - 1);
        if (nexts[pick].ID == currentAreaID) Log.Error($"roadlineNode {currentAreaID}Error");
        lastPoint = currentAreaID;
        return nexts[pick].ID;
    }

    protected override EnemyDef[] DrawWave()
    {
        var enemygroups = TrialInfo.LevelData!.EnemyGroups;
        return enemygroups[Dice.Range(0, enemygroups.Length)].Enemys;
    }

    protected override IEnumerator EnemiesStartFight()
    {
        foreach (var wait in RevealWave(SecondsBetweenEnemies)) yield return wait;
        OnAutoUseSkillChange(true);
        foreach (var hero in GetAliveHero()) Unleash(hero);
        uiInterface?.EnemyAndHeroInfo(WaveEnemies, Hero.HeroList);
        Tell(EventEnum.GameScene_StartWave, currentAreaID);
        yield return Wait.Seconds(SecondsOfGrace);
        foreach (var enemy in WaveEnemies.Where(enemy => enemy.Exists() && enemy.characterHealth.isAlive))
            enemy.characterAi.IsEnabled = enemy.characterAttack.IsEnabled = true;
    }

    private void OnCharacterDead(Type type, CharacterCom character, CharacterCom? murderer)
    {
        if (!IsPlayed) return;
        if (character is Hero hero) OnHeroDead(hero);
        else if (character is Enemy enemy && WaveEnemies.Contains(enemy)) OnEnemyDead(enemy, murderer);
    }

    private void OnHeroDead(Hero hero)
    {
        if (Hero.CurrentAliveLeader is null) GameFail();
        else if (hero.isControled) PassControlOn();
    }

    private void OnEnemyDead(Enemy enemy, CharacterCom? murderer)
    {
        var gold = Client.Game.OnKillEnemy(enemy.enemyDef)?.GoldReward ?? 0;
        var head = enemy.characterSkill.MountOf(MountPointType.Head).Position;
        if (Pool.SpawnEffect(GameObjectManager.Ins.coinEffectPrefab, head)?.Get<Particles>() is { } coins)
        {
            coins.burst = Math.Clamp(gold / GoldPerCoin, 0, MostCoins);
            coins.Play();
        }
        uiInterface?.GetCoin(gold);
        if (WaveEnemies.Exists(static other => other.characterHealth.HP > 0)) return;
        if (CurrentWave >= TrialInfo.MaxWave) GameWin(murderer);
        else RoundFinsh();
    }

    private void RoundFinsh()
    {
        Tell(EventEnum.Game_Trial_Finish_Wave, ++CurrentWave);
        Search();
    }

    public override void GameWin(CharacterCom? c)
    {
        if (End(isWon: true)) Client.EventMgr.SendEvent(EventEnum.Game_Trial_Win, TrialInfo.Data.MapID);
    }

    public override void GameFail()
    {
        if (End(isWon: false)) Client.EventMgr.SendEvent(EventEnum.Game_Trial_Fail, TrialInfo.Data.MapID);
    }

    /// <summary>The player gives up. The server hears only the wave, so in the last one that counts as a win.</summary>
    public void Quit() => End(CurrentWave >= TrialInfo.MaxWave);

    /// <summary>False when it has ended before.</summary>
    private bool End(bool isWon)
    {
        if (!isFight) return false;
        isFight = false;
        IsWon = isWon;
        gameManager.NotInBattle = true;
        appearance?.Stop();
        gameManager.GameOver();
        return true;
    }
}
