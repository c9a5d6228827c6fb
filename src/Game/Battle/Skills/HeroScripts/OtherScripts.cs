using Engine;

/// <summary>Each character reached raises a parameter of the caster's first skill by a percentage, for the rest of the battle.</summary>
public class SkillXiaoBaiLong01 : SkillEffectBase
{
    public SkillAffectIndex AfecIndex;
    public SkillArg Percent, Skill01DamageArg;

    protected override SkillAffectIndex Channel => AfecIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => Skill01DamageArg.Raise(SlotOf(0), Share(Percent));
}

/// <summary>Each dodge raises a parameter of the caster's third skill by a percentage, and hands him to a channel.</summary>
public class SkillGouDan02 : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;
    public SkillArg Pct, Skill03DamageArg;

    protected override void OnSpawned()
    {
        if (User?.characterHealth is not { } health) return;
        health.DoDodge += OnDodge;
        skillBase.Tie(() => health.DoDodge -= OnDodge);
    }

    private void OnDodge()
    {
        if (User is not { } user) return;
        Skill03DamageArg.Raise(SlotOf(2), Share(Pct));
        skillBase.Affect(AffectIndex, user);
        HUDText.SpawnBuff(user, "人剑合一");
    }
}

/// <summary>Sorts those on the second channel: who was also reached on the first goes on to <see cref="AffectIndex2"/>, the others to the first.</summary>
public class SkillBaBoErBen03 : SkillEffectBase
{
    public SkillAffectIndex AcceptAffectIndex1, AcceptAffectIndex2, AffectIndex1, AffectIndex2;
    [State] private CharacterCom? _affectIndex1Com;

    protected override SkillAffectIndex Channel => AcceptAffectIndex2;

    protected override void OnCreated()
    {
        skillBase.Listen(AcceptAffectIndex1, character => _affectIndex1Com = character);
        base.OnCreated();
    }

    protected override void OnEnabled() => _affectIndex1Com = null;

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        skillBase.Affect(target.IsSameAs(_affectIndex1Com) ? AffectIndex2 : AffectIndex1, target);
}

/// <summary>Stretches a material's curve over the skill's time.</summary>
public class SkillBishuiJinJingShou02 : SkillEffectBase
{
    public SkillAffectIndex AcceptAffectIndex;
    public SkillArg Time;
    public MatFloatScaleByCurve Curve;

    protected override SkillAffectIndex Channel => AcceptAffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => Curve.TotalTime = Of(Time);
}

/// <summary>Turns the caster, and a beam, on the one reached.</summary>
public class SkillYangJian03 : HeroSkillScript
{
    public LineRendererTarget LineRenderer;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        User?.Face(target);
        LineRenderer.SetTarget(target.Host);
    }
}
