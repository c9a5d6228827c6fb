using Engine;
using Game;
using GameClient;

/// <summary>Heals after each interval, for a time.</summary>
public class SkillBuffHoldCure : SkillEffectBase
{
    public SkillAffectIndex acceptAffectIndex;
    public SkillArg power, interval, time;

    /// <summary>Divides each tick.</summary>
    public int separate = 1;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => acceptAffectIndex;

    protected virtual float Earning => Cast.attackEarning;

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        BuffHoldCure.HoldCure(target, User, Of(power), Of(interval), Of(time), Earning, separate, buffEffect, IconId);
}

public class SkillBuffHoldCure_EarnFromSkillArg : SkillBuffHoldCure
{
    public SkillArg earing;

    protected override float Earning => Of(earing);
}

/// <summary>Spreads one hit's damage over the intervals of a time. Toughness cuts ticks off; it doesn't make them larger.</summary>
public class SkillBuffHoldDamage : SkillEffectBase
{
    private const float UsualInterval = 0.9f;

    public SkillAffectIndex acceptAffectIndex;
    public SkillArg damage, interval, time;

    /// <summary>Each tick is divided by <see cref="separate"/>, not by the number of ticks.</summary>
    public bool customSeparate;
    public int separate = 1;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => acceptAffectIndex;

    protected virtual bool Applies(CharacterCom target) => true;

    protected virtual float ExtraSeconds(CharacterCom target) => 0;

    protected sealed override void HandleOnSkillAffect(CharacterCom target)
    {
        if (!Applies(target)) return;
        float seconds = Of(time), every = Of(interval) is > 0 and var given ? given : UsualInterval;
        int ticks = customSeparate ? separate : (int)(seconds / every);
        seconds = (seconds + ExtraSeconds(target)) * GameFormula.CalcTough(target, false);
        BuffHoldDamage.HoldDamage(target, User, Of(damage), every, seconds, Cast.attackEarning, ticks, buffEffect, IconId);
    }
}

public class SkillBuffHoldDamageHaveAChance : SkillBuffHoldDamage
{
    public SkillArg rate;

    protected override bool Applies(CharacterCom target) => Roll(rate);
}

public class SkillBuffHoldDamageToSpecificEthnic : SkillBuffHoldDamage
{
    public EthincType EthnicType;

    protected override bool Applies(CharacterCom target) => target.IsOf(EthnicType);
}

public class SkillBuffHoldDamageToSpecificEthnicWithExtraTime : SkillBuffHoldDamage
{
    public EthincType EthnicType;
    public SkillArg ExtraTime;

    protected override float ExtraSeconds(CharacterCom target) => target.IsOf(EthnicType) ? Of(ExtraTime) : 0;
}

/// <summary>Chance decides once, for all casts of this copy, whether it gives its damage at all.</summary>
public class SkillBuffHoldDamageOrCure : SkillBuffHoldDamage
{
    public SkillArg damageRate;
    [State] private bool? hurts;

    protected override bool Applies(CharacterCom target) => hurts ??= Of(damageRate) > Dice.Range(0, 100);
}
