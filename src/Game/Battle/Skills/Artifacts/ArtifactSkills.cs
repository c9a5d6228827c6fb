using Game;
using GameClient;

/// <summary>A part whose strength comes from the artifact of the caster's side, not from the caster.</summary>
public abstract class SkillArtifactBase : SkillEffectBase
{
    protected ArtifactInfo? Artifact => User is { } user ? Client.Game.GetAllyArtifact(user.characterState.union) : null;
}

/// <summary>Its power is a flat amount plus a multiple of the artifact's attack; 0 without an artifact.</summary>
public abstract class SkillArtifactPower : SkillArtifactBase
{
    public SkillAffectIndex affectIndex;
    public SkillArg damageBasic, damageGrowth;

    protected override SkillAffectIndex Channel => affectIndex;

    protected float Power => Artifact is { } artifact ? Of(damageBasic) + Of(damageGrowth) * artifact.Attr.Attack : 0;
}

public class SkillArtifactDamagePhysic : SkillArtifactPower
{
    protected override void HandleOnSkillAffect(CharacterCom target) =>
        target.characterHealth.Damage(skillBase.Critial, Power, false, User, false, null, false);
}

public class SkillArtifactDamageMagic : SkillArtifactPower
{
    protected override void HandleOnSkillAffect(CharacterCom target) => target.characterHealth.Damage(skillBase.Critial, Power, true, User, false, null, false);
}

public class SkillArtifactCure : SkillArtifactPower
{
    protected override void HandleOnSkillAffect(CharacterCom target) => target.characterHealth.Cure(Power, User?.characterHealth, false);
}

/// <summary>The flat amount is the percentage taken off each hit, the artifact's share what is taken off after that.</summary>
public class SkillBuffArtifactImmunity : SkillArtifactPower
{
    public SkillArg time;
    public string? buffEffect;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var (level, reduction) = Artifact is { } artifact ? (Of(damageBasic), Of(damageGrowth) * artifact.Attr.Attack) : (0, 0);
        BuffImmunity.Immunity(target, Of(time), level, reduction, buffEffect, 0);
        HUDText.SpawnBuff(target, level >= 100 ? "完全免疫" : "减少伤害");
    }
}

/// <summary>Finishes off who has less than a percentage of his life.</summary>
public class SkillArtifactKill : SkillArtifactBase
{
    public SkillAffectIndex _reciveIndex;
    public SkillArg damagePercent;

    protected override SkillAffectIndex Channel => _reciveIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var health = target.characterHealth;
        if (Artifact is null || Of(damagePercent) * health.HPMax / 100 <= health.HP) return;
        health.Damage(skillBase.Critial, health.HP, false, User?.characterHealth, true, null, false);
    }
}

/// <summary>For the rest of the battle: a multiple of twice the artifact's armour.</summary>
public class SkillBuffArtifactPhysicsArmor : SkillArtifactBase
{
    public SkillAffectIndex acceptAffectIndex;
    public SkillArg damageGrowth;
    public string? buffEffect;

    protected override SkillAffectIndex Channel => acceptAffectIndex;

    protected virtual string Text => "护甲提升";

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (Artifact is not null) HUDText.SpawnBuff(target, Text);
        Raise(target, Of(damageGrowth) * 2 * (Artifact?.Attr.Armor ?? 0));
    }

    protected virtual void Raise(CharacterCom target, float armor) => BuffChangeDefense.ChangeDefense(target, armor, float.MaxValue, buffEffect, 0);
}

public class SkillBuffArtifactMagicArmor : SkillBuffArtifactPhysicsArmor
{
    protected override string Text => "魔法护甲提升";

    protected override void Raise(CharacterCom target, float armor) => BuffChangeMagicDefense.ChangeMagicDefense(target, armor, float.MaxValue, buffEffect, 0);
}

/// <summary>Makes the one reached faint, whatever his toughness, if the numbers of the living on both sides allow it.</summary>
public abstract class SkillFaintByNumbers : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public SkillArg faintTime;
    public string? buffEffect;

    protected override SkillAffectIndex Channel => affectIndex;

    protected abstract bool Lands(int heroes);

    protected static int Opponents(bool areArenaEnemies) => areArenaEnemies ? Living(ArenaEnemy.arenaEnemies) : Living(Enemy.enemies);

    private static int Living(IEnumerable<CharacterCom?> fighters) => fighters.Count(static fighter => fighter.Lives());

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (target.ResistsControl("[buff]这个角色由于免疫控制，不被击晕") || !Lands(Living(Hero.HeroList))) return;
        BuffFaint.Faint(target, Of(faintTime), buffEffect, 0);
        HUDText.SpawnDeBuff(target, "晕眩");
    }
}

/// <summary>Only while the caster's side is outnumbered.</summary>
public class SkillArtifactFaint : SkillFaintByNumbers
{
    public SkillArtifactFaint() => buffEffect = BuffFaint.DefaultEffect;

    protected override bool Lands(int heroes)
    {
        int opponents = Opponents(Client.Game.Mode is GameMode.Arena or GameMode.Conquest or GameMode.Mine);
        return User?.characterState.union == CharacterUnion.Union_2 ? heroes < opponents : opponents < heroes;
    }
}

/// <summary>Only while the player's heroes are not in the majority, whoever casts it.</summary>
public class SkillBuffArtifactFaint : SkillFaintByNumbers
{
    protected override bool Lands(int heroes) => Opponents(Client.Game.Mode is GameMode.Arena or GameMode.Conquest) >= heroes;
}
