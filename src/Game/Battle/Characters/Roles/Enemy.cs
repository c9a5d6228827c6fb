/*
 * Builds an enemy from a definition, keeps the shared list of the living and reports his spawn and
 * death to GameEvent. CreateEnemy attaches the component, then hands over the definition, applies
 * the attributes and hides him; ActiveSelf shows him. OnCreated hooks up hits, death and skill
 * warnings, while whatever depends on the definition waits for OnStarted. DoDeath takes him off
 * the list and clears his effects.
 */
using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>Makes a character one of a wave.</summary>
public class Enemy : CharacterCom
{
    private const float WalkIn = 15, SpawnImmunity = 0.5f;

    private static readonly Color BossWords = Color.FromBytes(255, 90, 90);
    private static List<Enemy>? all;

    public EnemyDef enemyDef;
    [State] public Vector3 spawnPosition;

    [State] private RunePreWarnBase? _preWarn;
    [State] private SceneObject? _enchantEffect;

    /// <summary>All who live, also those who haven't appeared yet.</summary>
    public static List<Enemy> enemies => all ??= [];

    /// <summary>He is hidden until the mode lets him appear. Null for a definition without a hero.</summary>
    public static Enemy? CreateEnemy(Vector3 position, Quaternion rotation, EnemyDef enemyDef)
    {
        if (enemyDef.HeroInfo is not { } hero)
        {
            Log.Info("HeroInfo NUll" + enemyDef.ID);
            return null;
        }
        var enemy = SetPrefabToEnemy(CharacterManager.InsCharacterFromPreload(hero.Data.Data.Prefab, position, rotation));
        enemy.enemyDef = enemyDef;
        bool isBoss = enemyDef.BossType != BossType.Normal;
        // Boss reads the hero info as soon as it is created, so BecomeBoss is handed over as a
        // callback instead of being called before the attributes are applied.
        enemy.c.ApplyAttr(hero, isBoss, isBoss ? enemy.BecomeBoss : null);
        enemy.characterAi.AutoFindPath = false;
        enemy.characterAi.AutoUseSkill = true;
        enemy.spawnPosition = position;
        // Only the body is moved back; spawnPosition keeps the real place. With a place at z = 40,
        // facing along +z, he waits at 25 and later runs to 40.
        if (enemyDef.AppearMode == AppearMode.ApproachToHero) enemy.Host.Position = position - WalkIn * enemy.Host.Forward;
        enemy.Host.Active = false;
        return enemy;
    }

    public static Enemy SetPrefabToEnemy(SceneObject model)
    {
        var enemy = model.Add<Enemy>();
        enemy.JoinEnemies(new EnemyAI(enemy.characterAi), alwaysFinishAttack: false);
        BuffImmunity.Immunity(enemy.characterHealth, SpawnImmunity, 100, 0, null, 0);
        return enemy;
    }

    private void BecomeBoss()
    {
        Host.Add<Boss>().EnmeyCom = this;
        Boss.OnBossComAdd?.Invoke();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        enemies.Add(this);
        characterHealth.doHurt += (_, damage, murderer, critical, args) => characterRenderer.HurtBlink(damage, murderer, critical, args);
        characterHealth.doDeath += DoDeath;
        characterSkill.OnSkillPrepare += (use, _) => _preWarn = RunePreWarnBase.Show(characterSkill, use);
        characterSkill.OnSkillInterupted += HideWarning;
    }

    protected override void OnStarted()
    {
        GameEvent.Ins.OnCharacterSpawn(typeof(Enemy), this);
        // The definition is null if he was made by SetPrefabToEnemy alone; his spawn is reported
        // even so.
        if (enemyDef?.HeroInfo is not { } hero) return;
        if (hero.Data.IsHero) Enchant();
        Color? tint = enemyDef.BossType == BossType.Normal ? null : BossWords;
        characterSkill.OnSkillPrepare += (_, slot) => this.CallOut(slot, GameObjectManager.Ins.hudSkillNameEnemy, tint);
    }

    /// <summary>
    /// Covers an enemy who is removed without dying; after DoDeath, the second removal finds
    /// nothing and does no harm.
    /// </summary>
    protected override void OnDestroyed() => enemies.Remove(this);

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) =>
        characterHealth.hud.InitProgress(heroInfo, GameObjectManager.Ins.simpleRedProgHUDPrefab, false);

    /// <summary>A hero on the wrong side glows, and is larger and much harder to kill.</summary>
    private void Enchant()
    {
        if (GameObjectManager.Ins.EnchantEffect.Obj is { } glow) _enchantEffect = Templates.CopyInto(glow, characterSkill.MountOf(MountPointType.Body));
        Host.LocalScale *= CharacterManager.Ins.enemyScaleWhenIsHero;
        // Life and maximum take the same factor, which keeps his share of life: with 3, 600 of
        // 1200 becomes 1800 of 3600.
        var (health, factor) = (characterHealth, CharacterManager.Ins.enemyHealthFactorWhenIsHero);
        // Each by itself: a passive skill may have raised the maximum already, and would count twice.
        health.originHPMax *= factor;
        health.HPMax *= factor;
        health.HP *= factor;
    }

    private void HideWarning()
    {
        // Hides the warning only while it still exists and still names him as caster, so another's
        // stays up.
        if (_preWarn.Exists() && _preWarn.Caster == characterSkill) _preWarn.Hide();
        _preWarn = null;
    }

    public void ActiveSelf() => Host.Active = true;

    /// <summary>The marching heroes come near: one who waits in the background runs to his place.</summary>
    public void OnBattlePreparationEnter()
    {
        if (enemyDef.AppearMode != AppearMode.ApproachToHero) return;
        // Without a hero group he runs at the speed he has; with one moving at 4, he gets 8.
        if (HeroGroup.instance.Exists()) characterControl.ChangeMoveSpeed(2 * HeroGroup.instance.groupMoveSpeed, applyAnimatorSpeed: true, 0);
        characterState.ProcessEvent(CharacterFSM.Event.Run_to_position, spawnPosition);
    }

    public void DoDeath(CharacterCom? murderer)
    {
        // Off the list before the death is reported, so that listeners who look at enemies no
        // longer find him.
        enemies.Remove(this);
        HideWarning();
        _enchantEffect?.Destroy();
        GameEvent.Ins.OnCharacterDead(typeof(Enemy), this, murderer);
    }
}
