using Engine;
using GameClient;

/// <summary>A second hit beside the main one, with a number of its own style: a percentage of the formula's damage plus a flat amount.</summary>
public class SkillExtraDamage : SkillHitBase
{
    public SkillAffectIndex AffectIndex;
    public int DamageSeparate = 1;
    public SkillArg DamagePower, Percent, ExtraValue;

    /// <summary>The formula leaves the armour out; immunity still counts.</summary>
    public bool IsDirect;

    protected override SkillAffectIndex Channel => AffectIndex;

    protected sealed override void HandleOnSkillAffect(CharacterCom target)
    {
        if (target.Exists() && Applies(target)) DamageObjectOnce(target);
    }

    protected virtual bool Applies(CharacterCom target) => true;

    protected virtual float Amount(CharacterCom target) => Formula(target, DamagePower, IsDirect) * Share(Percent) + Of(ExtraValue);

    protected float SplitAmount(CharacterCom target) => Amount(target) / Math.Max(DamageSeparate, 1);

    protected virtual void DamageObjectOnce(CharacterCom target) => Hit(target, SplitAmount(target), false, HitMarks.Extra);
}

public class SkillExtraDamageToSpecificEthnic : SkillExtraDamage
{
    public EthincType EthnicType;

    protected override bool Applies(CharacterCom target) => target.IsOf(EthnicType);
}

/// <summary>Only while a parameter is 1.</summary>
public class SkillExtraDamageToSpecificEthnicBySkillArg : SkillExtraDamageToSpecificEthnic
{
    public SkillArg Arg;

    protected override bool Applies(CharacterCom target) => Is(Arg, 1) && base.Applies(target);
}

public class SkillExtraDamageToSpecificSex : SkillExtraDamage
{
    public bool IsGirl;

    protected override bool Applies(CharacterCom target) => target.HasSex(IsGirl);
}

public class SkillExtraDamageToWhosPhysicsArmorReduced : SkillExtraDamage
{
    protected override bool Applies(CharacterCom target) => target.characterHealth.Armor < target.characterHealth.originArmor;
}

/// <summary>One hit each time its switch has been thrown.</summary>
public class SkillExtraDamageWithSwitch : SkillExtraDamage
{
    protected override bool Applies(CharacterCom target) => TakeSwitch();
}

public class SkillExtraDamageWhenCritical : SkillExtraDamage
{
    protected override bool Applies(CharacterCom target) => skillBase.Critial;
}

/// <summary>Hits the enemy with the least life instead of the one reached.</summary>
public class SkillExtraDamageToWhoLowestHp : SkillExtraDamage
{
    protected override void DamageObjectOnce(CharacterCom target)
    {
        if (User is { } user && CharacterManager.FindLowestHealthEnemy(user) is { } weakest) base.DamageObjectOnce(weakest);
    }
}

public class SkillExtraDamageToWhoLowestHpWhenCritical : SkillExtraDamageToWhoLowestHp
{
    protected override bool Applies(CharacterCom target) => skillBase.Critial;
}

public class SkillExtraDamageToTargetAndSelf : SkillExtraDamage
{
    protected override void DamageObjectOnce(CharacterCom target)
    {
        float amount = SplitAmount(target);
        Hit(target, amount, false, HitMarks.Extra);
        if (User is { } user) Hit(user, amount, false, HitMarks.Extra);
    }
}

/// <summary>The percentage is of the victim's armour.</summary>
public class SkillExtraDamageByArmor : SkillExtraDamage
{
    protected override float Amount(CharacterCom target) => target.characterHealth.Armor * Share(Percent);

    protected override void DamageObjectOnce(CharacterCom target) => Hit(target, SplitAmount(target), IsDirect, HitMarks.Extra);
}

/// <summary>The percentage is of the victim's maximum life.</summary>
public class SkillExtraDamageByHp : SkillExtraDamage
{
    /// <summary>0 for no limit.</summary>
    public SkillArg MaxDamage;

    protected override float Amount(CharacterCom target) => target.characterHealth.HPMax * Share(Percent);

    protected override void DamageObjectOnce(CharacterCom target) =>
        Hit(target, Math.Min(SplitAmount(target), Of(MaxDamage) is > 0 and var most ? most : float.PositiveInfinity), false, HitMarks.Extra);
}

/// <summary>Grows with the number of characters whom the area holds.</summary>
public class SkillExtraDamageByHitCount : SkillExtraDamage
{
    public SkillArg ExtraDamagePerHit;
    [State] private int Mul;

    protected override void OnCreated()
    {
        skillBase.OnAffectPre += found => Mul = found.Count;
        base.OnCreated();
    }

    protected override float Amount(CharacterCom target) => base.Amount(target) + Of(ExtraDamagePerHit) * Mul;
}
