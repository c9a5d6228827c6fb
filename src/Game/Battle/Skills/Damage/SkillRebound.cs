using Engine;

/// <summary>While the cast lasts, the caster strikes back at whoever hurts him: a percentage of the damage plus a flat amount.</summary>
public class SkillBuffReboundDamage : SkillBaseAssist
{
    public SkillArg reboundDamage, percent;

    protected override void OnSpawned()
    {
        if (User?.characterHealth is not { } health) return;
        health.doHurt += OnHurt;
        skillBase.Tie(() => health.doHurt -= OnHurt);
    }

    private void OnHurt(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args) =>
        StrikeBack(damage, murderer, args);

    protected void StrikeBack(float damage, CharacterCom? murderer, IReadOnlyDictionary<string, object>? args)
    {
        if (HitMarks.IsRebound(args) || !murderer.Exists()) return;
        murderer.characterHealth.Damage(false, Share(percent) * damage + Of(reboundDamage), false, User, true, HitMarks.Rebound, false);
    }
}

/// <summary>The percentage is of what his immunity has taken off the hit.</summary>
public class SkillBuffReboundDamageByImmunity : SkillBuffReboundDamage
{
    protected override void OnSpawned()
    {
        if (User?.characterHealth is not { } health) return;
        health.DoImmunity += StrikeBack;
        skillBase.Tie(() => health.DoImmunity -= StrikeBack);
    }
}
