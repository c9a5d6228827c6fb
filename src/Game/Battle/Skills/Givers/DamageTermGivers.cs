/*
 * Answers a skill reaching a character with a timed buff on him that changes what he deals or
 * suffers, or wards off control. Each HandleOnSkillAffect reads its SkillArg fields through Of at
 * that moment and hands the numbers to a static method of one buff class, so nothing is remembered
 * here between hits. The two givers that weaken their target multiply the time by
 * GameFormula.CalcTough; the others pass it unscaled.
 */
using Game;

/// <summary>The one reached takes more damage for a time.</summary>
public class SkillBuffAddDamage : SkillBuffGiver
{
    public SkillArg time, percent, addDamage;
    public bool OnlyAffectMonstor;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (OnlyAffectMonstor && !target.IsMonster) return;
        // The toughness factor touches the time alone: a time of 4 at a factor of 0.5 becomes 2,
        // while percent and addDamage go in whole.
        BuffAddDamage.AddDamage(target, Of(time) * GameFormula.CalcTough(target, false), Of(percent), Of(addDamage), buffEffect, IconId);
    }
}

/// <summary>The one reached deals less damage for a time.</summary>
public class SkillBuffReducePower : SkillBuffGiver
{
    public SkillArg Time, Percent, Power;
    public bool OnlyAffectMonstor;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (OnlyAffectMonstor && !target.IsMonster) return;
        BuffReducePower.ReducePower(target, Of(Time) * GameFormula.CalcTough(target, false), Of(Percent), Of(Power), buffEffect, IconId);
        // A Percent below 0 still gives the buff, only without the text; at 0 the text shows, so a
        // giver that uses Power alone is announced too.
        if (Of(Percent) >= 0) HUDText.SpawnDeBuff(target, "输出降低");
    }
}

/// <summary>Takes a percentage, and then a flat amount, off each hit on the one reached.</summary>
public class SkillBuffImmunity : SkillBuffGiver
{
    public SkillArg time, immunityLevel, ReduceDamage;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        BuffImmunity.Immunity(target, Of(time), Of(immunityLevel), Of(ReduceDamage), buffEffect, IconId);
        // Judged by the percentage alone: 99 with a large ReduceDamage stays silent, 100 shows the
        // text.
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

public class SkillBuffImmunityControl : SkillEffect
{
    public SkillArg Time;
    public string? BuffEffect;
    public int IconId;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        BuffImmunityControl.ImmunityControl(target, Of(Time), BuffEffect, IconId);
        HUDText.SpawnBuff(target, "免疫控制");
    }
}

public class SkillBuffVampireBySufferDamage : SkillEffect
{
    public SkillArg Time, Percent;
    public string? BuffEffect;
    public int IconId;

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        BuffVampireBySufferDamage.VampireBySufferDamage(target, Of(Time), Of(Percent), BuffEffect, IconId);
}
