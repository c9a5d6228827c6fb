namespace Game;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using Vesk;

/// <summary>
/// The fight that never ends: the team marches to a neighbouring place of the road, a wave appears, it falls, the team marches on.
/// Nobody can hurt the heroes until the player calls the level's boss, who then takes the place of a wave.
/// </summary>
public partial class GameModeCampaign : GameModeBase
{
    private const int SegmentOfFirstGuide = 2, GroundOnly = 1, Everywhere = -1;
    private const int BossImmunityIcon = 8025221;

    /// <summary>The team halts so far before the middle of a place, and slows to this share of its pace when it gets there.</summary>
    private const float StandOff = 2.7f, ArrivalPace = 0.6f, NearEnough = 1.2f;
    private const float SecondsBetweenEnemies = 0.2f, SecondsInSmoke = 0.6f, SecondsBetweenOrders = 0.5f;

    /// <summary>The board covers more of the picture's head than of its foot.</summary>
    private const float LookAhead = 0.6f;

    /// <summary>A march that takes longer has got stuck somewhere.</summary>
    private const float LongestMarch = 30;

    /// <summary>Common enemies are easy to hit hard, which makes for a lively picture.</summary>
    private const float ExtraCriticalOnMobs = 0.5f;

    private readonly List<Enemy> LastWaveEe = [];
    private RoadLineDef roadLine;

    /// <summary>Where the leader will stand, facing the wave.</summary>
    private SceneObject stand;
    private CampaignInfo? CampaignInfo;
    private Routine? appearance;
    private int destinationID = -1, currentAreaID = -1, lastPoint = -1, teamBattlePoint;
    private float marchTime, nextOrders;
    private bool isHold;

    public static GameModeCampaign? Ins { get; private set; }

    public CampaignGameState State { get; private set; }
    public List<Enemy> WaveEnemies { get; private set; } = [];
    public ICampaignUI? uiInterface => gameUIInterface as ICampaignUI;

    private RoadLineEnemys Destination => roadLine.roadLineEnemys[destinationID];
    private RoadLineEnemys CurrentArea => roadLine.roadLineEnemys[currentAreaID];
    private static IEnumerable<Hero> Heroes => Hero.HeroList.Where(hero => hero.Exists())!;

    /// <summary>The scene outlives its map by a frame when the player goes elsewhere.</summary>
    private bool IsPlayed => CampaignInfo is not null && Client.Game.MapInfo == CampaignInfo;

    public override void OnCreated()
    {
        Ins = this;
        (BrsCamera.Instance.Cam.IsEnabled, BrsCamera.Instance.FollowOffset) = (false, -LookAhead);
        Client.EventMgr.AddListener(EventEnum.Game_Campaign_Start, OnNextCampaign);
    }

    public override void OnStarted()
    {
        roadLine = RoadLineManager.ins.roadLineDefs;
        foreach (var segment in roadLine.roadLineEnemys) segment.HeroEnter += OnHeroArrive;
        stand = new SceneObject("Stand", gameManager.Host);
        DamageStatis = new DamageStatis();
        GameEvent.Ins.OnCharacterDead += OnCharacterDead;
        RefreshEnemyInfo();
        if (!IsPlayed) return;
        currentAreaID = GameUI.UIInfo.IsFirstGuide ? SegmentOfFirstGuide : Dice.Range(0, roadLine.roadLineNodes.Count - 1);
        teamBattlePoint = Client.Campaign.Team.TotalBattlePoint;
        SpawnHeroes();
        Search();
    }

    public override void OnDestroyed()
    {
        if (Ins == this) Ins = null;
        Client.EventMgr.RemoveListener(EventEnum.Game_Campaign_Start, OnNextCampaign);
    }

    public override void OnLoadFinish() => gameManager.OnStartGame();

    public override void OnStartGame()
    {
        gameManager.gameStarted = true;
        gameManager.ResumeHoldGame();
    }

    /// <summary>The team finds its way by itself here. Only against a boss whom he has called himself do skills wait for the player.</summary>
    public override void OnAutoFindPathChange(bool value) { }
    public override void OnAutoUseSkillChange(bool value) => base.OnAutoUseSkillChange(value || !isFightingBoss || Client.Campaign.IsVipAutoFightBoss);

    /// <summary>Holds the heroes only.</summary>
    public override void HoldGame()
    {
        isHold = true;
        foreach (var hero in Heroes)
        {
            hero.characterControl.DisableAgent();
            hero.characterState.Hold();
        }
    }

    public override void ResumeHoldGame()
    {
        isHold = false;
        foreach (var hero in Heroes)
        {
            hero.characterControl.EnableAgent();
            hero.characterState.UnHold();
        }
    }

    public override void OnEnterGameSight()
    {
        if (teamBattlePoint == Client.Campaign.Team.TotalBattlePoint) return;
        teamBattlePoint = Client.Campaign.Team.TotalBattlePoint;
        OnHeroAttrChange(0);
    }

    public override void OnHeroAttrChange(int ID)
    {
        foreach (var hero in GetAliveHero().Where(hero => ID == 0 || hero.info.Data.ID == ID))
        {
            hero.OnHeroAttrChange(true);
            hero.characterHealth.hud.HideHud();
        }
    }

    /// <summary>An automatic run has gone on to the next level without a new scene; its enemies come with the next wave.</summary>
    private void OnNextCampaign(EventEnum type, object?[] args) => RefreshEnemyInfo();

    private void RefreshEnemyInfo()
    {
        CampaignInfo = Client.Game.MapInfo as CampaignInfo;
        Preload(Client.Campaign.Team, CampaignInfo?.LevelData);
    }

    public List<Hero> GetAliveHero() => [.. Heroes.Where(hero => hero.characterHealth.isAlive)];

    /// <summary>Puts the team's heroes on the road, as far as they don't stand there alive.</summary>
    private void SpawnHeroes()
    {
        var (team, around) = (Client.Campaign.Team, State == CampaignGameState.Fight ? stand : CurrentArea.Host);
        for (var slot = 0; slot < Hero.HeroList.Count; slot++)
        {
            var old = Hero.HeroList[slot];
            if (old.Exists() && old.characterHealth.isAlive) continue;
            if (old.Exists()) old.Host.Destroy();
            if (team.GetHero(slot) is not { } info || SpawnHero(info, slot, around) is not { } hero) continue;
            hero.characterHealth.isNeverHurt = true;
            hero.characterHealth.hud.HideHud();
        }
    }

    /// <summary>Sends the team to the next place, where a wave waits unseen.</summary>
    private void Search()
    {
        if (!IsPlayed) return;
        appearance?.Stop();
        (State, gameManager.NotInBattle, marchTime, nextOrders) = (CampaignGameState.Search, true, 0, 0);
        var heroes = GetAliveHero();
        // One pace for all keeps the formation.
        var pace = heroes.Select(hero => hero.info.Data.Data.MoveSpeed).DefaultIfEmpty().Max();
        foreach (var hero in heroes)
        {
            if (hero.characterState.IsCurrentState(CharacterFSM.State.Skill)) hero.characterState.ProcessEvent(CharacterFSM.Event.Skill_end);
            hero.characterBuff.RemoveDebuff();
            hero.characterControl.ChangeMoveSpeed(pace, true, 0);
            hero.characterControl.agent.areaMask = Everywhere;
        }
        destinationID = RandomRoadlineEnemy();
        Destination.Host.LookAt(CurrentArea.Host.Position);
        stand.Position = Destination.Host.Position + Destination.Host.Forward * StandOff;
        stand.LookAt(Destination.Host.Position);
        Follow(Hero.CurrentAliveLeader);
        SpawnEnemy();
    }

    /// <summary>Any neighbour but the one that the team came from, unless that is the only one.</summary>
    private int RandomRoadlineEnemy()
    {
        var neighbours = roadLine.roadLineNodes[currentAreaID].libNodes;
        var next = neighbours.FindAll(segment => segment.ID != lastPoint).Random()?.ID ?? (lastPoint >= 0 ? lastPoint : currentAreaID);
        if (next == currentAreaID) Log.Error($"roadlineNode {next}Error");
        lastPoint = currentAreaID;
        return next;
    }

    private void SpawnEnemy()
    {
        LastWaveEe.AddRange(WaveEnemies);
        WaveEnemies = Destination.SpawnEnemy([.. CampaignInfo!.WaveInfo.WaveEnemyDefs]);
        foreach (var enemy in WaveEnemies)
        {
            enemy.characterControl.agent.areaMask = GroundOnly;
            enemy.characterAi.AutoFindPath = enemy.characterAi.AutoUseSkill = true;
            if (!enemy.enemyDef.IsBoss) enemy.characterAttack.ExtraBeCritical = ExtraCriticalOnMobs;
        }
        ShowOnBoard();
        Tell(EventEnum.GameScene_CreateMonsters, -1, WaveEnemies.Select(enemy => enemy.Host).ToArray());
    }

    private void Tell(EventEnum type, params object[] details) => Client.EventMgr.SendEvent(type, [GameMode.Campaign, CampaignInfo!.Data.MapID, .. details]);

    public override void OnFrame()
    {
        if (State != CampaignGameState.Search || isHold) return;
        marchTime += Clock.Delta;
        if (HasArrived())
        {
            currentAreaID = destinationID;
            appearance = StartRoutine(EnemiesAndHeroStartFight());
        }
        else CheckFindPath();
    }

    private bool HasArrived()
    {
        foreach (var hero in Hero.HeroList)
            if (hero.Exists() && hero.characterHealth.isAlive && !Destination.Contains(hero) && !IsInPlace(hero)) return false;
        return Hero.CurrentAliveLeader is not null;
    }

    private bool IsInPlace(Hero hero) => Vector3.DistanceSquared(hero.Position, Hero.GetPositionByType(stand, hero.index)) < NearEnough * NearEnough;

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

    private IEnumerator EnemiesAndHeroStartFight()
    {
        (State, gameManager.NotInBattle) = (CampaignGameState.Fight, false);
        ClearBattlefield();
        foreach (var enemy in WaveEnemies)
        {
            Reveal(enemy);
            enemy.characterAi.IsEnabled = enemy.characterAttack.IsEnabled = false;
            yield return Wait.Seconds(SecondsBetweenEnemies);
        }
        SpawnHeroes();
        foreach (var hero in GetAliveHero()) Unleash(hero);
        DealWithFightBoss(IsFightingBoss);
        uiInterface?.EnemyAndHeroInfo(WaveEnemies, Hero.HeroList);
        Tell(EventEnum.GameScene_StartWave, currentAreaID);
        foreach (var enemy in WaveEnemies)
        {
            enemy.characterAi.IsEnabled = enemy.characterAttack.IsEnabled = true;
            if (enemy.enemyDef.IsBoss) enemy.characterBuff.BuffSpecialSkillImmunity.Start(-1, BossImmunityIcon);
        }
        // A wave whose figures are missing must not hold the team for ever.
        if (WaveEnemies.Count == 0) FinishWave();
    }

    private void Reveal(Enemy enemy)
    {
        var effects = GameObjectManager.Ins;
        var inSmoke = enemy.enemyDef.AppearMode == AppearMode.AppearWithSmoke;
        var effect = Pool.SpawnEffect(inSmoke ? effects.EnemySpawnWithSmokeEffect : effects.EnemySpawnEffect, enemy.Host.Position);
        effect?.Get<AudioSource>()?.IsEnabled = gameManager.IsShow;
        if (inSmoke) enemy.Delay(enemy.ActiveSelf, SecondsInSmoke);
        else enemy.ActiveSelf();
    }

    private static void Unleash(Hero hero)
    {
        var (control, ai) = (hero.characterControl, hero.characterAi);
        control.agent.areaMask = GroundOnly;
        control.Stop();
        control.Continue();
        ai.IsEnabled = ai.AutoFindPath = ai.AutoAvoidSkill = hero.characterAttack.IsEnabled = true;
    }

    private void ClearBattlefield()
    {
        foreach (var enemy in LastWaveEe)
            if (enemy.Exists()) enemy.Host.Destroy();
        LastWaveEe.Clear();
    }

    private void OnCharacterDead(Type type, CharacterCom characterCom, CharacterCom? murderer)
    {
        if (!IsPlayed) return;
        if (characterCom is Hero hero) OnHeroDead(hero);
        else if (characterCom is Enemy enemy) OnEnemyDead(enemy);
    }

    private void OnEnemyDead(Enemy enemy)
    {
        if (State != CampaignGameState.Fight || !WaveEnemies.Contains(enemy)) return;
        Client.Game.OnKillEnemy(enemy.enemyDef);
        if (!WaveEnemies.Exists(static other => other.characterHealth.HP > 0)) FinishWave();
    }

    private void FinishWave()
    {
        RoundFinsh(true);
        Search();
    }
}
