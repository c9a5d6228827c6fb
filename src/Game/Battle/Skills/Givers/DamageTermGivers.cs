using Game;

/// <summary>The one reached takes more damage for a time.</summary>
public class SkillBuffAddDamage : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public SkillArg time, percent, addDamage;
    public bool OnlyAffectMonstor;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (OnlyAffectMonstor && !target.IsMonster) return;
        BuffAddDamage.AddDamage(target, Of(time) * GameFormula.CalcTough(target, false), Of(percent), Of(addDamage), buffEffect, IconId);
    }
}

/// <summary>The one reached deals less damage for a time.</summary>
public class SkillBuffReducePower : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public SkillArg Time, Percent, Power;
    public bool OnlyAffectMonstor;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (OnlyAffectMonstor && !target.IsMonster) return;
        BuffReducePower.ReducePower(target, Of(Time) * GameFormula.CalcTough(target, false), Of(Percent), Of(Power), buffEffect, IconId);
        if (Of(Percent) >= 0) HUDText.SpawnDeBuff(target, "输出降低");
    }
}

/// <summary>Takes a percentage, and then a flat amount, off each hit on the one reached.</summary>
public class SkillBuffImmunity : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public SkillArg time, immunityLevel, ReduceDamage;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        BuffImmunity.Immunity(target, Of(time), Of(immunityLevel), Of(ReduceDamage), buffEffect, IconId);
        if (Of(immunityLevel) >= 100) HUDText.SpawnBuff(target, "完全免疫");
    }
}

/// <summary>Only from a parameter of 1 on.</summary>
public class SkillBuffImmunityBySpecialArg : SkillBuffImmunity
{
    public SkillArg Arg;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (Of(Arg) >= 1) base.HandleOnSkillAffect(target);
    }
}

public class SkillBuffImmunityControl : SkillEffectBase
{
    public SkillAffectIndex AffectIndex;
    public SkillArg Time;
    public string? BuffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => AffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        BuffImmunityControl.ImmunityControl(target, Of(Time), BuffEffect, IconId);
        HUDText.SpawnBuff(target, "免疫控制");
    }
}

public class SkillBuffVampireBySufferDamage : SkillEffectBase
{
    public SkillAffectIndex AffectIndex;
    public SkillArg Time, Percent;
    public string? BuffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => AffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        BuffVampireBySufferDamage.VampireBySufferDamage(target, Of(Time), Of(Percent), BuffEffect, IconId);
}
