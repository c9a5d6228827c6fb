/*
 * Offers a scripted fight the steps it is built from: making heroes, showing and moving them,
 * handing over batches of enemies and bending the rules of cooldowns and damage. The mode starts
 * no wave and decides no result; the script calls in through Ins. Heroes made here are kept by id
 * in heros, while InTeam looks them up by their places in the battle's team. In each frame between
 * OnStarted and End, the followers are sent to their places around the camera's target, provided
 * allowHeroMove is set.
 */
namespace Game;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// A fight without waves, clock or result of its own: a script leads it step by step through <see cref="Ins"/>. Heroes are named by
/// their number in the catalogue without its last three digits, as 8005.
/// </summary>
public partial class GameModeTutorial : GameModeBase
{
    private const int Attacker = 8005, ShutSkill = 800522;
    private const float HeroScale = 1.5f, SecondsOfEntrance = 2.5f, SecondsBeforeSmoke = 0.6f;

    /// <summary>Who follows the one whom the camera follows, and in which place.</summary>
    private static readonly (int Id, int Place)[] Followers = [(8003, 1), (8006, 4), (8004, 3), (8007, 2)];

    private readonly Dictionary<int, Hero> heros = [];
    private SceneObject? doorObj;
    /// <summary>
    /// True from OnStarted until End. It stops the followers from being sent on after the result,
    /// even if the script leaves allowHeroMove set.
    /// </summary>
    private bool _inGame;

    public static GameModeTutorial? Ins => Running<GameModeTutorial>();

    public Action? OnSkip;

    /// <summary>The enemies of a batch keep out of its area.</summary>
    public DoorCloseTrigger? Door;

    /// <summary>While it is set, the followers keep their places.</summary>
    public bool allowHeroMove;

    public List<Enemy> BatchEnemies { get; private set; } = [];

    // Kept for the script that leads the fight.
    public EnemyGroup[]? EnemyGroups;
    public RoadLineDef? RoadLine;
    public SceneObject? Enemy;
    public int CurrentBatch;

    private static ICampaignUI? uiInterface => gameUIInterface as ICampaignUI;

    public override void OnCreated()
    {
        // The doors stay hidden until MoveAllHero first shows them.
        doorObj = World.Find("Doors");
        doorObj.SetShown(false);
    }

    public override void OnStarted()
    {
        _inGame = true;
        DamageStatis = new DamageStatis();
        // An endless time for the area is never used up, so the clock cannot end the fight.
        gameManager.AreaTime = float.PositiveInfinity;
    }

    public override void OnFrame()
    {
        if (_inGame && allowHeroMove) MoveAllHero();
    }

    public override void HoldGame()
    {
        // Only the team's own marching is stopped here; ResumeHoldGame sets it going again through
        // the group.
        if (HeroGroup.instance.Exists()) HeroGroup.instance.agent.IsStopped = true;
    }

    public override void ResumeHoldGame()
    {
        if (HeroGroup.instance.Exists()) HeroGroup.instance.OnBattleOver();
    }

    public override void GameWin(CharacterCom? c)
    {
        End();
        Follow(c);
        PlayEnd(isLost: false);
        // The time is taken from the running total, as this mode has no waves to measure it by.
        Client.Game.GameInfo.timePassLevel = gameManager.TotalTime;
    }

    public override void GameFail()
    {
        End();
        PlayEnd(isLost: true);
    }

    public override void GameFailDelay() => Client.Game.GameFail();
    public override void GameTimeUp() => End();

    private void End()
    {
        // The group is halted first, then the flag keeps OnFrame from giving new orders.
        HoldGame();
        _inGame = false;
    }

    public void SkipTutorial() => OnSkip?.Invoke();

    /// <summary>
    /// Has to run before CreateHero, which takes its model from what was preloaded. The parameter
    /// hides the field of the same name: these are names of prefabs, not heroes.
    /// </summary>
    public void PreloadHeros(string[] heros) => CharacterManager.LoadPreloadPrefabs(heros);

    /// <summary>He steps out of his entrance effect a little later. Everybody gets place 1 of the team: the script sorts them.</summary>
    public Hero CreateHero(HeroInfo heroInfo, Vector3 pos, Vector3 rot)
    {
        var model = CharacterManager.InsCharacterFromPreload(heroInfo.Data.Data.Prefab, pos, Angles3.ToRotation(rot));
        var hero = Hero.CreateHero(model, heroInfo, 1);
        // The first hero with an id keeps the entry. A second one is created all the same, but the
        // methods that look in heros do not reach him.
        heros.TryAdd(heroInfo.Data.Data.ID, hero);
        // The model stays switched off while the effect plays, and ActiveSelf is called 2.5
        // seconds later. The caller gets the hero at once, before he is active.
        model.Active = false;
        // The effect is put at height 1, whatever the height of the given position.
        Pool.SpawnEffect(GameObjectManager.Ins.tutorialBoss, pos with { Y = 1 }, model.Rotation);
        model.SetUniformLocalScale(HeroScale);
        hero.Delay(hero.ActiveSelf, SecondsOfEntrance);
        return hero;
    }

    /// <summary>
    /// Gives null both for an id that was never made and for a hero who has been removed since, so
    /// callers need a single check.
    /// </summary>
    private Hero? Made(int id) => heros.GetValueOrDefault(id) is var hero && hero.Exists() ? hero : null;

    /// <summary>Those who stand in the places that a hero has in the battle's team.</summary>
    private static IEnumerable<Hero> InTeam(int id) =>
        from member in Client.Game.GameInfo.Team?.Heros.Index() ?? []
        where member.Item?.Data.Data.ID == id && Hero.HeroList[member.Index].Exists()
        select Hero.HeroList[member.Index];

    public void HideHero()
    {
        // Lasts only while allowHeroMove is off; otherwise MoveAllHero shows them all again in the
        // next frame.
        foreach (var hero in heros.Values) hero.SetShown(false);
    }

    public void ShowHero(int id) => Made(id).SetShown(true);
    public void ShowIdleAnima(int id) => Made(id)?.characterState.animator.SetBool("idle", true);
    /// <summary>
    /// An unknown hero counts as not running, so a script that waits for the end of a run does not
    /// hang on him.
    /// </summary>
    public bool IsCharacterStateRun(int id) => Made(id)?.characterState.IsCurrentState(CharacterFSM.State.Run) == true;

    public void ChangeMoveSpeed(float speed)
    {
        foreach (var hero in heros.Values) hero.characterControl.ChangeMoveSpeed(speed, applyAnimatorSpeed: true, 0);
    }

    /// <summary>
    /// If an id stands in several places of the team, the last one is taken here and in
    /// SetControlTarget, but the first in MoveHeroToPos.
    /// </summary>
    public void SetTarget(int id) => Follow(InTeam(id).LastOrDefault());
    public void SetControlTarget(int id) => InTeam(id).LastOrDefault()?.SetControled();

    /// <returns>Always false.</returns>
    public bool MoveHeroToPos(int id, Vector3 pos)
    {
        InTeam(id).FirstOrDefault()?.characterState.ProcessEvent(CharacterFSM.Event.Run_to_position, pos);
        return false;
    }

    public void MoveAllHero()
    {
        // Showing comes before the check for a target, so doors and heroes appear even when there
        // is nobody to follow.
        doorObj.SetShown(true);
        foreach (var hero in heros.Values) hero.SetShown(true);
        if (BrsCamera.Instance.Target is not { } leader) return;
        // Places are reckoned anew from the target's present position and heading, so the order
        // turns and moves with the leader.
        foreach (var (id, place) in Followers) MoveHeroToPos(id, GetPositionByType(leader, place));
    }

    /// <summary>A looser order than the wedge of a marching team.</summary>
    public Vector3 GetPositionByType(SceneObject spawnPoint, int index) => index switch
    {
        3 => spawnPoint.Position - 3 * spawnPoint.Forward,
        4 => spawnPoint.Position - 4.5f * spawnPoint.Forward + 2 * spawnPoint.Right,
        _ => Hero.GetPositionByType(spawnPoint, index),
    };

    public void AttackTarget()
    {
        if (Made(Attacker) is { } hero) hero.characterAttack.AttackTarget(CharacterManager.FindNearstEneny(hero));
    }

    public void SetCurrentBatchEnemy(List<Enemy> enemies, int batch)
    {
        BatchEnemies = enemies;
        // Without a door the loop has nothing to run over: the enemies keep their areas, and path
        // finding is not switched on for them either.
        foreach (var enemy in Door is null ? [] : enemies)
        {
            // doorMask is the number of an area, not a mask. With 3, the bit 8 is cleared, so a
            // mask of 15 becomes 7 and the other areas stay open.
            enemy.characterControl.agent.areaMask &= ~(1 << Door!.doorMask);
            enemy.characterAi.AutoFindPath = true;
        }
        var places = enemies.Select(enemy => enemy.Host).ToArray();
        // The listeners get the hosts of the enemies in list order; the map counts as 0 when there
        // is no map data.
        Client.EventMgr.SendEvent(EventEnum.GameScene_CreateMonsters, Client.Game.Mode, Client.Game.MapData?.MapID ?? 0, batch, places);
    }

    /// <summary>
    /// Covers every slot, also those that the player controls, which ClearCDTime leaves out.
    /// </summary>
    public void ClearAllCD(CharacterCom c) => c.characterSkill.skillSlots.ForEach(slot => slot.ResetCD());

    /// <summary>Makes ready what the heroes cast by themselves, but for the drummer's leap, which is kept for the script.</summary>
    public void ClearCDTime()
    {
        // The skill in ShutSkill gets a cooldown of 1e11 instead of 0, far longer than any fight,
        // so it does not come up by itself.
        foreach (var slot in heros.Values.SelectMany(hero => hero.characterSkill.skillSlots).Where(slot => !slot.controlByPlayer))
            slot.currentCD = slot.clientInfo?.Data?.ID == ShutSkill ? 1e11f : 0;
    }

    public void MakeHeroNotDie(CharacterCom hero, bool notDie)
    {
        // Calls must be paired: the handler is added anew each time, so setting it twice gives
        // damage back twice and takes two calls to undo.
        if (notDie) hero.characterHealth.doHurt += OnHurtButNotDie;
        else hero.characterHealth.doHurt -= OnHurtButNotDie;
    }

    /// <summary>A hit that leaves him less than half his life is given back.</summary>
    public void OnHurtButNotDie(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        var health = suffer.characterHealth;
        // With 100 as the maximum, a hit of 20 that leaves 40 is raised to 60 again, while one
        // that leaves 50 or more stands. The hit is not prevented, only made good afterwards.
        if (health.HP < health.HPMax / 2) health.HP += damage;
    }

    /// <summary>
    /// The last argument is the new state of the damage area, so false shuts it and true opens it.
    /// An index without a slot, or a slot without a skill object, changes nothing.
    /// </summary>
    public void CloseBossSkill(CharacterCom c, int skillIndex, bool enable) =>
        c.characterSkill.skillSlots.ElementAtOrDefault(skillIndex)?.skillObject
            ?.Change<SkillAffectOverlapAliveDelay, bool>(area => area.IsEnabled, (area, isOn) => area.IsEnabled = isOn, enable);

    public void ClearAllRunes()
    {
        if (World.Find("Skill_Runes") is not { } runes) return;
        // The markers are switched off one by one as well, so they do not all reappear when the
        // parent is switched on again.
        foreach (var marker in runes.Children) marker.Active = false;
        runes.Active = false;
    }

    public void RegisterSpawnEffect(bool register)
    {
        // Taking away the last handler leaves null, which the exclamation mark allows. Each
        // registration needs its own removal, or the effect appears more than once.
        if (register) GameEvent.Ins.OnCharacterSpawn += OnCharacterSpawn;
        else GameEvent.Ins.OnCharacterSpawn = (GameEvent.Ins.OnCharacterSpawn - OnCharacterSpawn)!;
    }

    /// <summary>
    /// Plays for heroes and enemies alike while it is registered.
    /// </summary>
    public void OnCharacterSpawn(Type type, CharacterCom characterCom) => Pool.SpawnEffect(GameObjectManager.Ins.EnemySpawnEffect, characterCom.Position);

    public void OnHeroDead(CharacterCom c, CharacterCom? murderer)
    {
        // A character without a Hero component, or a hero who is not controlled, leaves control
        // where it is.
        if (!gameManager.gameIsOver && c.Get<Hero>() is { isControled: true }) PassControlOn();
    }

    public void DealWithBoss() => ShowFirstBoss(uiInterface);

    /// <summary>For <see cref="GameModeBase.StartRoutine"/>.</summary>
    public IEnumerator ShowBossEffect(Enemy enemy)
    {
        yield return Wait.Seconds(SecondsBeforeSmoke);
        AudioController.Instance?.PlayGameSfx("Audio/Audio_Enemy_Show");
        // The position is read after the wait, so the smoke rises where the enemy stands by then.
        Pool.SpawnEffect(GameObjectManager.Ins.tutorialSmoke, enemy.Position);
    }
}
