namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>
/// The rules of one kind of battle. The manager makes one for each battle scene and tells it every step; of an end it hears
/// twice, at once and after the manager's delay, when it reports to <see cref="ModGame"/>.
/// </summary>
public class GameModeBase
{
    /// <summary>The board of the running battle, which puts itself here. Null while there is none.</summary>
    public static IGameUI? gameUIInterface;

    public GameManager gameManager;
    public DamageStatis? DamageStatis;

    /// <summary>The rules of the battle that stands, if they are of that class.</summary>
    protected static T? Running<T>() where T : GameModeBase => GameManager.ins?.gameModeBase as T;

    public static GameModeBase ChooseGameMode(GameManager gameManager, GameMode mode)
    {
        var rules = Client.Game.MapInfo?.CreateMode() ?? mode switch
        {
            GameMode.Campaign => new GameModeCampaign(),
            GameMode.Trial => new GameModeTrial(),
            GameMode.Maze => new GameModeMaze(),
            GameMode.Conquest => new GameModeConquest(),
            GameMode.Defense => new GameModeDefense(),
            GameMode.Arena or GameMode.Mine => new GameModeArena(),
            GameMode.Glory => new GameModeGlory(),
            GameMode.WorldBoss when Client.Game.MapInfo is BossInfo => new GameModeFakeWorldBoss(),
            _ => new GameModeTutorial(),
        };
        rules.gameManager = gameManager;
        return rules;
    }

    /// <summary>Whether the manager calls time-up. Endless modes don't, nor a trial, which ends by itself.</summary>
    public virtual bool EndsWithTheClock => gameManager.GameMode is not (GameMode.Campaign or GameMode.Maze or GameMode.Trial);

    /// <summary>A factor on every cooldown.</summary>
    public virtual float SkillCdReduce => 1;

    /// <summary>In a duel, the opponent in a place of his team.</summary>
    public virtual CharacterCom? GetOpponent(int index) => null;

    public virtual void OnCreated() { }
    public virtual void OnStarted() { }

    /// <summary>Also while the clock stands.</summary>
    public virtual void OnFrame() { }
    public virtual void OnLateFrame() { }
    public virtual void OnDestroyed() { }

    /// <summary>The loading bar has gone.</summary>
    public virtual void OnLoadFinish() => gameManager.OnStartGame();

    public virtual void OnStartGame()
    {
        gameManager.gameStarted = true;
        gameManager.ResumeHoldGame();
    }

    public virtual void HoldGame() { }
    public virtual void ResumeHoldGame() { }
    public virtual void PauseGame() => Clock.TimeScale = 0;
    public virtual void ResumeGame() => Clock.TimeScale = gameManager.TimeScale;
    public virtual void OnCloseGame() { }
    public virtual void OnEnterGameSight() { }

    /// <param name="ID">The hero who has a new level or new equipment; 0 for all.</param>
    public virtual void OnHeroAttrChange(int ID) { }

    public virtual void GameWin(CharacterCom? c) { }
    public virtual void GameFail() { }
    public virtual void GameTimeUp() { }
    public virtual void GameWinDelay() { }
    public virtual void GameFailDelay() { }
    public virtual void GameTimeUpDelay() { }

    /// <summary>It ends with the scene.</summary>
    public Routine StartRoutine(IEnumerator routine) => gameManager.StartRoutine(routine);

    public virtual void OnAutoFindPathChange(bool value)
    {
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterAi.AutoFindPath = value;
    }

    public virtual void OnAutoUseSkillChange(bool value)
    {
        foreach (var hero in Hero.HeroList)
            if (hero.Exists()) hero.characterAi.AutoUseSkill = value;
    }

    /// <summary>Turns the camera to somebody, at once.</summary>
    public static void Follow(CharacterCom? target)
    {
        if (target.Exists() && BrsCamera.Instance.Exists()) BrsCamera.Instance.SetTarget(target, false);
    }

    /// <summary>Wins the battle as soon as nothing holds it. For <see cref="StartRoutine"/>.</summary>
    public IEnumerator AfterStoryGameWin(CharacterCom? lastCharacter)
    {
        while (gameManager.holdGame) yield return null;
        gameManager.GameWin(lastCharacter);
    }

    /// <summary>The led hero has fallen: the first who lives takes his place.</summary>
    protected static void PassControlOn()
    {
        if (Hero.CurrentAliveLeader is not { } next) return;
        next.SetControled();
        Follow(next);
        gameUIInterface?.SelectHero(next.index);
    }

    protected static void ShowFirstBoss(ICampaignUI? board)
    {
        if (Boss.bossList.Find(boss => boss.characterHealth.isAlive) is { } first) board?.ShowBossHP(first.EnmeyCom.enemyDef, first.characterHealth);
    }

    /// <summary>The last blow in slow motion; after a loss the light goes, too.</summary>
    protected void PlayEnd(bool isLost, bool zooms = true)
    {
        TimeScaleTween.StartAnimation(gameManager.timeScaleCurve, gameManager.timeScaleTime);
        if (zooms) FOVTween.StartAnimation(gameManager.fovCurve, gameManager.fovTime);
        if (isLost) BrsLuminanceHolder.ins.StartAnim(gameManager.failCurve, gameManager.failCurveTime, disableAfterAnim: false);
    }

    /// <summary>Loads the figures and skills of a team and of all enemies of a layout, so that no frame of the fight has to.</summary>
    protected static void Preload(TeamInfo? team, LevelData? layout) => CharacterManager.LoadPreloadPrefabs(
    [
        .. layout?.Enemies.Select(enemy => enemy.HeroData?.Data.Prefab).OfType<string>() ?? [],
        .. team?.Members.Select(hero => hero.Data.Data.Prefab) ?? [],
    ]);

    /// <summary>Puts a hero on his place in the formation around a point. Null when he has no figure.</summary>
    protected static Hero? SpawnHero(HeroInfo info, int slot, SceneObject around) =>
        CharacterManager.InsCharacterFromPreload(info.Data.Data.Prefab, Hero.GetPositionByType(around, slot), around.Rotation) is { } model
            ? Hero.CreateHero(model, info, slot)
            : null;

    /// <summary>Puts the skill of the player's artifact on its button, half charged.</summary>
    public virtual void SpawnArtifactSkill()
    {
        var slot = MakeArtifactSlot(Client.Me.Artifact, CharacterUnion.Union_2, CharacterManager.GetAliveAlly());
        gameUIInterface?.InitArtifactSkill(slot, slot is null ? null : Client.Me.Artifact);
    }

    public virtual void SpawnEnemyArtifactSkill()
    {
        var slot = MakeArtifactSlot(Client.Game.EnemyArtifact, CharacterUnion.Union_4, GetOpponent(0));
        gameUIInterface?.InitEnemyArtifactSkill(slot, slot is null ? null : Client.Game.EnemyArtifact);
    }

    private static CharacterSkillSlot? MakeArtifactSlot(ArtifactInfo? artifact, CharacterUnion side, CharacterCom? user)
    {
        if (artifact?.MainSkill is not { Data.IsGameSkill: true } skill) return null;
        if (GameObjectUtility.LoadSkillFromUpdate(skill.Data.Prefab) is not { } template) return null;
        var slot = new CharacterSkillSlot();
        slot.InitData(skill, -1, null);
        slot.skillObject = template;
        slot.StartHalfCd();
        slot.skillInfo = new SkillInfo(slot.args, template.affectUnionType == AffectUnionType.Enemy ? ~side : side) { user = user! };
        slot.isActive = true;
        return slot;
    }

    /// <summary>Starts the skills that lie on everybody for as long as a battle of that mode lasts.</summary>
    public virtual void SpawnRadicalBuff(GameMode mode)
    {
        foreach (var skill in Client.Game.RadicalBuff.GetValueOrDefault(mode) ?? [])
        {
            if (GameObjectUtility.LoadSkillFromUpdate(skill.Data!.Prefab) is not { } template) continue;
            float?[] args = [.. Enumerable.Range(0, skill.GetEffectParamCount()).Select(skill.GetEffectParam)];
            SkillBase.SpawnSkill(template, new SkillInfo(args, CharacterUnion.Union_6), false);
        }
    }
}
