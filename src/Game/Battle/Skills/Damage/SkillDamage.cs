using System.Collections;
using System.Runtime.CompilerServices;
using Engine;

/// <summary>Deals the caster's attack times the cast's earning, plus a flat power.</summary>
public class SkillDamageSimple : SkillHitBase
{
    public SkillAffectIndex affectIndex;

    /// <summary>Divides each hit, for skills that hit several times.</summary>
    public int damageSeparate = 1;
    public SkillArg damagePower;

    /// <summary>Goes past armour, immunity and whatever else changes damage; steals no life.</summary>
    public bool IsDirect;

    protected override SkillAffectIndex Channel => affectIndex;

    protected sealed override void HandleOnSkillAffect(CharacterCom target) => DamageObjectOnce(target);

    protected virtual void DamageObjectOnce(CharacterCom target) =>
        Hit(target, Cast.DirectDamagePercentage ? FixedShare(target) / Math.Max(damageSeparate, 1) : BaseAmount(target), IsDirect);

    protected float BaseAmount(CharacterCom target) => BaseAmount(target, damagePower, damageSeparate, IsDirect);
}

/// <summary>Direct after every n-th normal attack of the caster.</summary>
public class SkillDamageDirectByAttackCount : SkillDamageSimple
{
    public SkillArg DirectCount;

    protected override void DamageObjectOnce(CharacterCom target)
    {
        var attacks = Tally(out bool isNew);
        if (isNew && User is { } user) CountAttacks(user, attacks);
        IsDirect = attacks.Value > 0 && attacks.Value % Math.Max((int)Of(DirectCount), 1) == 0;
        base.DamageObjectOnce(target);
    }

    private static void CountAttacks(CharacterCom user, StrongBox<int> attacks) => user.characterAttack.DoAttack += () => attacks.Value++;
}

/// <summary>Shares its damage among all whom the area holds.</summary>
public class SkillDamageAverage : SkillDamageSimple
{
    protected override void OnCreated()
    {
        skillBase.OnAffectPre += found => damageSeparate = found.Count;
        base.OnCreated();
    }
}

/// <summary>The hit lands a little later, unless the cast has ended by then.</summary>
public class SkillDamageDelay : SkillDamageSimple
{
    public float delayTime;

    protected override void DamageObjectOnce(CharacterCom target) => this.StartRoutine(DamageDelay(target, BaseAmount(target), false, null));

    protected IEnumerator DamageDelay(CharacterCom sufferer, float damageValue, bool direct, IReadOnlyDictionary<string, object>? marks)
    {
        yield return Wait.Seconds(delayTime);
        if (sufferer.Exists()) Hit(sufferer, damageValue, direct, marks);
    }
}

/// <summary>Deals a percentage of the victim's armour.</summary>
public class SkillDamageBaseOnArmor : SkillDamageDelay
{
    public SkillArg pct;
    public bool isExtra, isDirect;

    protected override void DamageObjectOnce(CharacterCom target) =>
        this.StartRoutine(DamageDelay(target, Share(pct) * target.characterHealth.Armor, isDirect, isExtra ? HitMarks.Extra : null));
}

/// <summary>Deals a percentage of the victim's life.</summary>
public class SkillDamageBaseOnHp : SkillDamageSimple
{
    public enum Mode { Max, Current, LostHp }

    public Mode mode;
    public SkillArg Pct;

    /// <summary>0 for no limit.</summary>
    public SkillArg MaxDamage;
    public bool IsExtra;

    protected override void DamageObjectOnce(CharacterCom target) => Hit(target, CappedLifePart(target), IsDirect, IsExtra ? HitMarks.Extra : null);

    protected float LifePart(CharacterHealth victim) =>
        Share(Pct) * mode switch { Mode.Max => victim.HPMax, Mode.Current => victim.HP, _ => victim.HPMax - victim.HP };

    protected float CappedLifePart(CharacterCom target) =>
        Math.Min(LifePart(target.characterHealth), Of(MaxDamage) is not 0 and var most ? most : float.PositiveInfinity);
}

public class SkillDamageSimpleWithHp : SkillDamageBaseOnHp
{
    protected override void DamageObjectOnce(CharacterCom target) => Hit(target, BaseAmount(target) + CappedLifePart(target), IsDirect);
}

/// <summary>Adds a percentage of the caster's own armour, and a flat amount.</summary>
public class SkillDamageSimpleWithArmorEarning : SkillDamageSimple
{
    public SkillArg Pct, Earning;

    protected override void DamageObjectOnce(CharacterCom target) =>
        Hit(target, (User?.characterHealth.originArmor ?? 0) * Share(Pct) + Of(Earning) + BaseAmount(target), IsDirect);
}

public class SkillDamageSimpleWithImprove : SkillDamageSimple
{
    public SkillArg Percent, Value;

    protected override void DamageObjectOnce(CharacterCom target) => Hit(target, BaseAmount(target) * (1 + Share(Percent)) + Of(Value), IsDirect);
}

/// <summary>Shown as a killing blow instead of a number.</summary>
public class SkillDamageSimpleWithSpecialShow : SkillDamageSimple
{
    private const float SkillDamageMax = 500000;

    protected override void DamageObjectOnce(CharacterCom target) => Hit(target, Math.Min(BaseAmount(target), SkillDamageMax), IsDirect, HitMarks.Kill);
}

/// <summary>Heals the caster by a share of the hit as it was dealt, whatever the victim makes of it.</summary>
public class SkillDamageVampirism : SkillDamageSimple
{
    /// <summary>Above 0, the hit is the caster's fixed share of the victim's life.</summary>
    public SkillArg DamPctBaseOnHpMax;
    public SkillArg VampPct, VampValue;

    protected override void DamageObjectOnce(CharacterCom target)
    {
        float amount = Of(DamPctBaseOnHpMax) > 0 ? FixedShare(target) : BaseAmount(target);
        Hit(target, amount, false);
        CureUser(Of(VampValue) + amount * Share(VampPct));
    }
}

public class SkillCureWhenDamageTarget : SkillDamageSimple
{
    public SkillArg CurePct;

    protected override void DamageObjectOnce(CharacterCom target)
    {
        float amount = BaseAmount(target);
        Hit(target, amount, IsDirect);
        CureUser(amount * Share(CurePct));
    }
}

/// <summary>Here a <see cref="SkillDamageBaseOnHp.MaxDamage"/> of 0 leaves no life part; only one below 0 means no limit.</summary>
public class SkillCureWhenDamageWithHpWithSkillEarning : SkillDamageBaseOnHp
{
    /// <summary>A plain factor: 0.5 adds half of the base amount.</summary>
    public SkillArg Earning;
    public SkillArg CurePct;

    protected override void DamageObjectOnce(CharacterCom target)
    {
        float lifePart = Math.Min(LifePart(target.characterHealth), Of(MaxDamage) is >= 0 and var most ? most : float.PositiveInfinity);
        float amount = BaseAmount(target) * (1 + Of(Earning)) + lifePart;
        Hit(target, amount, IsDirect);
        CureUser(amount * Share(CurePct));
    }
}

/// <summary>Each cast of the same caster that hits is stronger than the one before.</summary>
public class SkillDamageSimpleGrowing : SkillHitBase
{
    public SkillAffectIndex AffectIndex;
    public int DamageSeparate = 1;
    public SkillArg DamagePower, GrowthPct;

    /// <summary>0 for no limit.</summary>
    public SkillArg MaxGrowthLevel;
    public bool IsDirect;
    [State] private int? damageLevel;

    protected override SkillAffectIndex Channel => AffectIndex;

    protected override void OnEnabled() => damageLevel = null;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        damageLevel ??= Tally(out _).Value++;
        float level = Of(MaxGrowthLevel) is > 0 and var most ? Math.Min(damageLevel.Value, MathF.Ceiling(most)) : damageLevel.Value;
        Hit(target, BaseAmount(target, DamagePower, DamageSeparate, IsDirect) * (1 + level * Share(GrowthPct)), IsDirect);
    }
}
