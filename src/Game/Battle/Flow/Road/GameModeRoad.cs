namespace Game;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>A fight on a road: the team marches to a neighbouring place, where a wave appears. What follows a wave is up to the mode.</summary>
public abstract class GameModeRoad : GameModeBase
{
    private const int GroundOnly = 1, Everywhere = -1;
    private const float SecondsInSmoke = 0.6f, SecondsBetweenOrders = 0.5f;

    /// <summary>The team halts so far before the middle of a place, and slows to this share of its pace when it gets there.</summary>
    private const float StandOff = 2.7f, ArrivalPace = 0.6f, NearEnough = 1.2f;

    /// <summary>A march that takes longer has got stuck somewhere.</summary>
    private const float LongestMarch = 30;

    protected readonly List<Enemy> LastWaveEe = [];
    protected RoadLineDef roadLine;

    /// <summary>Where the leader will stand, facing the wave.</summary>
    protected SceneObject stand;

    protected Routine? appearance;
    protected int currentAreaID = -1, lastPoint = -1;
    protected bool isHold;

    private int destinationID = -1, teamBattlePoint;
    private float marchTime, nextOrders;

    public CampaignGameState State { get; protected set; }
    public List<Enemy> WaveEnemies { get; protected set; } = [];
    public ICampaignUI? uiInterface => gameUIInterface as ICampaignUI;

    private RoadLineEnemys Destination => roadLine.roadLineEnemys[destinationID];
    protected RoadLineEnemys CurrentArea => roadLine.roadLineEnemys[currentAreaID];
    protected static IEnumerable<Hero> Heroes => Hero.HeroList.Where(hero => hero.Exists())!;

    protected abstract TeamInfo Team { get; }

    /// <summary>-1 where waves aren't counted.</summary>
    protected virtual int WaveNumber => -1;

    /// <summary>The scene outlives its map by a frame when the player goes elsewhere.</summary>
    protected abstract bool IsPlayed { get; }

    /// <summary>The place to march to next.</summary>
    protected abstract int RandomRoadlineEnemy();

    /// <summary>Those who will wait there.</summary>
    protected abstract EnemyDef[] DrawWave();

    /// <summary>He sets out for the next place.</summary>
    protected virtual void OnMarch(Hero hero) { }

    /// <summary>They are made, and still hidden.</summary>
    protected virtual void OnWaveMade() { }

    /// <summary>The team has arrived: lets the wave appear and both sides loose.</summary>
    protected abstract IEnumerator EnemiesStartFight();

    /// <summary>The fight begins, and the wave's enemies appear one after another. They keep still until they are let loose.</summary>
    protected IEnumerable RevealWave(float secondsBetween)
    {
        State = CampaignGameState.Fight;
        gameManager.NotInBattle = false;
        ClearBattlefield();
        foreach (var enemy in WaveEnemies)
        {
            Reveal(enemy);
            enemy.characterAi.IsEnabled = enemy.characterAttack.IsEnabled = false;
            yield return Wait.Seconds(secondsBetween);
        }
    }

    protected void initRoad()
    {
        roadLine = RoadLineManager.ins.roadLineDefs;
        foreach (var segment in roadLine.roadLineEnemys) segment.HeroEnter += OnHeroArrive;
        stand = new SceneObject("Stand", gameManager.Host);
        teamBattlePoint = Team.TotalBattlePoint;
    }

    /// <summary>The team finds its way by itself here.</summary>
    public override void OnAutoFindPathChange(bool value) { }

    public override void OnEnterGameSight()
    {
        if (teamBattlePoint == Team.TotalBattlePoint) return;
        teamBattlePoint = Team.TotalBattlePoint;
        OnHeroAttrChange(0);
    }

    public override void OnHeroAttrChange(int ID)
    {
        foreach (var hero in GetAliveHero().Where(hero => ID == 0 || hero.info.Data.ID == ID)) hero.OnHeroAttrChange(true);
    }

    public List<Hero> GetAliveHero() => [.. Heroes.Where(hero => hero.characterHealth.isAlive)];

    /// <summary>Sends the team to the next place, where a wave waits unseen.</summary>
    protected void Search()
    {
        if (!IsPlayed) return;
        appearance?.Stop();
        State = CampaignGameState.Search;
        gameManager.NotInBattle = true;
        marchTime = 0;
        nextOrders = 0;
        var heroes = GetAliveHero();
        // One pace for all keeps the formation.
        var pace = heroes.Select(hero => hero.info.Data.Data.MoveSpeed).DefaultIfEmpty().Max();
        foreach (var hero in heroes)
        {
            if (hero.characterState.IsCurrentState(CharacterFSM.State.Skill)) hero.characterState.ProcessEvent(CharacterFSM.Event.Skill_end);
            OnMarch(hero);
            hero.characterControl.ChangeMoveSpeed(pace, true, 0);
            hero.characterControl.agent.areaMask = Everywhere;
        }
        destinationID = RandomRoadlineEnemy();
        Destination.Host.LookAt(CurrentArea.Host.Position);
        stand.Position = Destination.Host.Position + Destination.Host.Forward * StandOff;
        stand.LookAt(Destination.Host.Position);
        Follow(Hero.Led);
        SpawnEnemy();
    }

    private void SpawnEnemy()
    {
        LastWaveEe.AddRange(WaveEnemies);
        WaveEnemies = Destination.SpawnEnemy(DrawWave());
        foreach (var enemy in WaveEnemies)
        {
            enemy.characterControl.agent.areaMask = GroundOnly;
            enemy.characterAi.AutoFindPath = enemy.characterAi.AutoUseSkill = true;
        }
        OnWaveMade();
        Tell(EventEnum.GameScene_CreateMonsters, WaveNumber, WaveEnemies.Select(enemy => enemy.Host).ToArray());
    }

    protected void Tell(EventEnum type, params object[] details) =>
        Client.EventMgr.SendEvent(type, [gameManager.GameMode, Client.Game.MapData?.MapID ?? 0, .. details]);

    public override void OnFrame()
    {
        if (State != CampaignGameState.Search || isHold) return;
        marchTime += Clock.Delta;
        if (HasArrived())
        {
            currentAreaID = destinationID;
            appearance = StartRoutine(EnemiesStartFight());
        }
        else CheckFindPath();
    }

    private bool HasArrived()
    {
        foreach (var hero in Hero.HeroList)
            if (hero.Exists() && hero.characterHealth.isAlive && !Destination.Contains(hero) && !IsInPlace(hero)) return false;
        return Hero.CurrentAliveLeader is not null;
    }

    /// <summary>The longer the frames, the further before his place a hero halts.</summary>
    private bool IsInPlace(Hero hero) =>
        Vector3.Distance(hero.Position, Hero.GetPositionByType(stand, hero.index))
            < MathF.Max(NearEnough, hero.characterControl.agent.stoppingDistance + hero.characterControl.StopCheckDis);

    /// <summary>Orders are given again and again, since a hero who is stunned or still striking doesn't hear them.</summary>
    private void CheckFindPath()
    {
        if (marchTime < nextOrders) return;
        nextOrders = marchTime + SecondsBetweenOrders;
        foreach (var hero in Hero.HeroList)
        {
            if (!hero.Exists() || !hero.characterHealth.isAlive) continue;
            var place = Hero.GetPositionByType(stand, hero.index);
            if (marchTime > LongestMarch) hero.Host.Position = place;
            else if (!IsInPlace(hero)) hero.characterState.ProcessEvent(CharacterFSM.Event.Run_to_position, place);
        }
    }

    private void OnHeroArrive(Hero hero, RoadLineEnemys segment)
    {
        if (State == CampaignGameState.Search && segment.ID == destinationID)
            hero.characterControl.ChangeMoveSpeed(ArrivalPace * hero.info.Data.Data.MoveSpeed, true, 1);
    }

    protected void Reveal(Enemy enemy)
    {
        var effects = GameObjectManager.Ins;
        var inSmoke = enemy.enemyDef.AppearMode == AppearMode.AppearWithSmoke;
        var effect = Pool.SpawnEffect(inSmoke ? effects.EnemySpawnWithSmokeEffect : effects.EnemySpawnEffect, enemy.Host.Position);
        effect?.Get<AudioSource>()?.IsEnabled = gameManager.IsShow;
        if (inSmoke) enemy.Delay(enemy.ActiveSelf, SecondsInSmoke);
        else enemy.ActiveSelf();
    }

    protected static void Unleash(Hero hero)
    {
        var (control, ai) = (hero.characterControl, hero.characterAi);
        control.agent.areaMask = GroundOnly;
        control.Stop();
        control.Continue();
        ai.IsEnabled = ai.AutoFindPath = ai.AutoAvoidSkill = hero.characterAttack.IsEnabled = true;
    }

    protected void ClearBattlefield()
    {
        foreach (var enemy in LastWaveEe)
            if (enemy.Exists()) enemy.Host.Destroy();
        LastWaveEe.Clear();
    }
}
