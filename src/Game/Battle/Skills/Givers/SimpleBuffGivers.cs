/*
 * Puts timed buff components on the characters a skill reaches. Each giver works out the seconds
 * and calls Give, which adds the component to the target's host and fills in the fields common to
 * them all. The giver then sets what is special to its buff and shows a text, if the time or
 * strength is above zero.
 */
using Engine;

/// <summary>Adds a <see cref="SimpleBuff"/> to the one reached.</summary>
public abstract class SkillAddSimpleBuff : SkillBuffGiver
{
    public SkillArg time;

    protected T Give<T>(CharacterCom target, float seconds) where T : SimpleBuff, new()
    {
        // Nothing here looks for a buff of the same type that is already running. The fields are
        // filled in only after Add returns, so they can't be relied on while it runs.
        var buff = target.Host.Add<T>();
        buff.owner = target;
        buff.time = seconds;
        buff.buffEffect = buffEffect;
        buff.IconId = IconId;
        return buff;
    }
}

public class SkillAddSimpleDisableCureBuff : SkillAddSimpleBuff
{
    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        Give<SimpleDisableCureBuff>(target, Of(time));
        if (Of(time) > 0) HUDText.SpawnDeBuff(target, "禁疗");
    }
}

/// <summary>Ends the immunity to damage, and lets no new one take hold for a time.</summary>
public class SkillAddSimpleDisableImmunityBuff : SkillAddSimpleBuff
{
    /// <summary>At 1 the block lasts only a moment.</summary>
    public SkillArg Arg;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // The 0.1 seconds count as a positive time, so the text shows in this case even when time
        // is 0.
        float seconds = Is(Arg, 1) ? 0.1f : Of(time);
        Give<SimpleDisableImmunityBuff>(target, seconds);
        if (seconds > 0) HUDText.SpawnDeBuff(target, "破免");
        // Runs whatever the seconds are, so a time of 0 still ends the current immunity.
        target.characterBuff.buffImmunity.Stop();
    }
}

public class SkillAddSimpleReboundBuff : SkillAddSimpleBuff
{
    public SkillArg reboundDamage, percent;

    public SkillAddSimpleReboundBuff() => buffEffect = "buff_reflect";

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var buff = Give<SimpleReboundBuff>(target, Of(time));
        buff.reboundDamage = Of(reboundDamage);
        buff.percent = Of(percent);
        if (buff.reboundDamage > 0 || buff.percent > 0) HUDText.SpawnBuff(target, "反弹伤害");
    }
}

public enum SlienceType { Slience, Seal }

public class SkillAddSimpleSlienceBuff : SkillAddSimpleBuff
{
    public SlienceType Type;

    protected virtual bool Lands() => true;

    protected virtual float ExtraSeconds(CharacterCom target) => 0;

    protected sealed override void HandleOnSkillAffect(CharacterCom target)
    {
        // Resistance is tested first, so a target who resists control costs no roll.
        if (target.ResistsControl("[buff]这个角色由于免疫控制，不被沉默") || !Lands()) return;
        Give<SimpleSilenceBuff>(target, Of(time) + ExtraSeconds(target));
        if (Of(time) > 0) HUDText.SpawnDeBuff(target, Type == SlienceType.Seal ? "封印" : "沉默");
    }
}

public class SkillAddSimpleSlienceBuffHaveAChance : SkillAddSimpleSlienceBuff
{
    public SkillArg argChance;

    /// <summary>
    /// Drawn anew for each target: with a chance of 30, a draw of 29 lands and one of 30 doesn't.
    /// </summary>
    protected override bool Lands() => Of(argChance) > Dice.Range(0, 100);
}

/// <summary>Lasts longer on those who are immune to special skills.</summary>
public class SkillAddSimpleSlienceBuffWithSpeSkillImmunity : SkillAddSimpleSlienceBuff
{
    public float extendTime;

    protected override float ExtraSeconds(CharacterCom target) => target.characterBuff.BuffSpecialSkillImmunity.isAffect ? extendTime : 0;
}
