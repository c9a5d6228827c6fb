/*
 * Lets scripts cast skills, change their reach and repel, set cooldowns and switch direct damage.
 * Most methods find a fighter through HeroAt or EnemyAt and a slot through SlotOf, and end quietly
 * if either is missing. Calls that change and later restore a value hand it over in static fields,
 * so the saving call has to come before the restoring one. RegisterSkillAction leaves its numbers
 * there too, for SkillCallBack to read when the skill spawns.
 */
using Engine;
using Game;

/// <summary>Skills, cooldowns and damage. "skillId" counts through a character's slots.</summary>
public static partial class GameLuaInterface
{
    /// <summary>A cooldown that no battle sees the end of.</summary>
    private const float Never = 100_000_000;

    /// <summary>There is one of each for all callers: whoever saves a value overwrites the one before.</summary>
    public static int enemyId;
    public static float precentDamage, attackRange, repelSpeed;

    /// <summary>
    /// A negative or too large skillId gives null, just as a missing character does.
    /// </summary>
    private static CharacterSkillSlot? SlotOf(CharacterCom? who, int skillId) => who?.characterSkill.skillSlots.ElementAtOrDefault(skillId);

    public static void UseSkillKill(CharacterCom? who, CharacterCom? target, int skillId, float power)
    {
        if (SlotOf(who, skillId) is not { } slot || !target.Exists()) return;
        // Armour and dodge go to 0 before the cast, so that the skill meets neither. They aren't
        // put back here.
        Expose(target);
        if (slot.args.Length > 0) slot.args[0] = power;
        who!.characterSkill.UseSkill(skillId, target.Position);
    }

    public static void EnemyUseSkill(int enemyId, int skillId)
    {
        // A missing enemy is logged, a missing slot is not. EnemyAt finds nobody without a led
        // hero, so his position can be read once an enemy is found.
        if (EnemyAt(enemyId) is not { } enemy) Log.Error("EnemyUseSkill  error");
        else if (SlotOf(enemy, skillId) is not null) enemy.characterSkill.UseSkill(skillId, Hero.currentControledHero!.Position);
    }

    /// <summary>The hero's next skill also takes a share of an enemy's whole life.</summary>
    public static void RegisterSkillAction(int heroId, int enemyId, float precentDamage)
    {
        if (HeroAt(heroId) is not { } hero) return;
        GameLuaInterface.enemyId = enemyId;
        GameLuaInterface.precentDamage = precentDamage;
        // Assigned, not added: it replaces any handler that the hero's skills had.
        hero.characterSkill.OnSkillSpawned = SkillCallBack;
    }

    public static void SkillCallBack(SkillBase sBase)
    {
        if (sBase.skillInfo.user is not { } user) return;
        // Cleared at the first spawn, so that only one skill takes the extra share. A skill
        // without a user returns earlier and leaves the handler waiting.
        user.characterSkill.OnSkillSpawned = null;
        // The share is a fraction: 0.2 of an HPMax of 5000 asks for 1000 damage. The enemy is
        // looked up only now, so enemyId counts through the enemies at this moment.
        if (GetEnemyByID(user, enemyId)?.characterHealth is { } health)
            health.Damage(sBase.Critial, precentDamage * health.HPMax, isIgnoreArmor: false, user, direct: true);
    }

    public static void CloseRepel(int heroId, int skillId) => SetRepel(heroId, skillId, 0, save: true);
    public static void ReSetRepel(int heroId, int skillId) => SetRepel(heroId, skillId, repelSpeed, save: false);

    private static void SetRepel(int heroId, int skillId, float speed, bool save)
    {
        if (SlotOf(HeroAt(heroId), skillId)?.skillObject is not { } skill) return;
        if (skill.GetBelow<SkillBuffRepel>(hiddenToo: true) is not { } repel)
        {
            Log.Error("不存在[ SkillBuffRepel ] 组件");
            return;
        }
        // Read before the change, or the new speed would be saved as the one to restore.
        if (save) repelSpeed = repel.repelSpeed;
        skill.Change<SkillBuffRepel, float>(part => part.repelSpeed, (part, value) => part.repelSpeed = value, speed);
    }

    public static void SetHeroSkillRange(int heroId, int skillId, float range) => SetRange(HeroAt(heroId), skillId, range, save: true);
    public static void ResetHeroSKillRange(int heroId, int skillId) => SetRange(HeroAt(heroId), skillId, attackRange, save: false);
    public static void SetEnemySkillRange(int enemyId, int skillId, float range) => SetRange(EnemyAt(enemyId), skillId, range, save: true);
    public static void ResetEnemySkillRange(int enemyId, int skillId) => SetRange(EnemyAt(enemyId), skillId, attackRange, save: false);

    private static void SetRange(CharacterCom? who, int skillId, float range, bool save)
    {
        if (SlotOf(who, skillId)?.skillObject is not { } skill) return;
        if (skill.GetBelow<SkillAffectOverlapAlive>(hiddenToo: true) is not { } area)
        {
            Log.Error("********************");
            return;
        }
        // With a radius of 3, setting 8 saves 3 for the reset. Setting 10 before that reset saves
        // 8, and the 3 is lost.
        if (save) attackRange = area.Radius;
        skill.Change<SkillAffectOverlapAlive, float>(part => part.Radius, (part, value) => part.Radius = value, range);
    }

    public static void CloseEnemySkillPreWarn()
    {
        // Reaches only the enemies listed at the time of the call.
        foreach (var enemy in Enemy.enemies) enemy.characterSkill.OnSkillPrepare = null;
    }

    /// <summary>The leader's skills and those that the player casts are ready; what the others would cast by themselves is shut.</summary>
    public static void ClearSkillCD()
    {
        // For a hero whose index is 2, a slot that the player controls gets 0 and another gets
        // Never; at index 0 each slot gets 0.
        foreach (var hero in Heroes)
            foreach (var slot in hero.characterSkill.skillSlots) slot.currentCD = hero.index == 0 || slot.controlByPlayer ? 0 : Never;
    }

    public static void ClearHeroCD(int _heroId, int skillId)
    {
        foreach (var hero in Heroes.Where(hero => hero.info.Data.ID == _heroId)) SlotOf(hero, skillId)?.ResetCD();
    }

    public static void CloseEnemySkillCD(int enemyId) => EnemyAt(enemyId)?.characterSkill.skillSlots.ForEach(slot => slot.currentCD = Never);
    public static void ClearEnemyAllCD(int enemyId) => EnemyAt(enemyId)?.characterSkill.skillSlots.ForEach(slot => slot.ResetCD());
    public static void ClearEnemyCD(int enemyId, int skillId) => SlotOf(EnemyAt(enemyId), skillId)?.ResetCD();
    public static void PauseSkillCD() => SwitchSkills(false);
    public static void ResumeSkillCD() => SwitchSkills(true);

    /// <summary>
    /// Switches the skill components themselves and writes no cooldown. Fighters without one are
    /// passed over.
    /// </summary>
    private static void SwitchSkills(bool isOn)
    {
        foreach (var fighter in Everybody) fighter.characterSkill?.IsEnabled = isOn;
    }

    /// <summary>Each of his hits takes a share of its target's whole life, whatever the formulas say.</summary>
    public static void OpenHeroDirectDamage(int heroId, float precentDamage) => OpenDirectDamage(HeroAt(heroId), precentDamage);
    public static void OpenEnemyDirectDamage(int enemyId, float precentDamage) => OpenDirectDamage(EnemyAt(enemyId), precentDamage);
    /// <summary>
    /// Only the flag is cleared; the percentage stays until the next opening call overwrites it.
    /// </summary>
    public static void CloseHeroDirectDamage(int heroId) => HeroAt(heroId)?.characterAttack.DirectDamage = false;

    private static void OpenDirectDamage(CharacterCom? who, float share)
    {
        if (who?.characterAttack is { } attack)
        {
            attack.DirectDamage = true;
            attack.DirectDamagePercentage = share;
        }
    }
}
