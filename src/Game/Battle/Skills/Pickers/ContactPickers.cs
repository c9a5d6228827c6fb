using Engine;

/// <summary>Picks whom the skill's trigger volume touches, each once. It smashes props in passing.</summary>
public class SkillAffectTriggerAlive : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;
    public bool onlyAffectTarget, hitEffectOnTarget, despawnAfterAffect;

    protected override void OnCreated() => skillBase.doSkillTriggerEnter += character =>
    {
        if (Host.ActiveInTree) Touch(character);
    };

    protected bool Wants(CharacterCom character) => !onlyAffectTarget || character.IsSameAs(Cast.target);

    protected virtual void Touch(CharacterCom character)
    {
        if (character.IsDestructible && character.characterHealth.doHurt is { } smash)
        {
            smash(character, 0, User, false, null);
            return;
        }
        if (!Wants(character)) return;
        if (character.Lives()) skillBase.Affect(affectIndex, character);
        if (despawnAfterAffect) skillBase.Despawn();
        ShowHitEffect(character, hitEffectOnTarget);
    }
}

/// <summary>The first who is touched goes to one channel, all after him to another.</summary>
public class SkillAffectTriggerWithDivision : SkillAffectTriggerAlive
{
    public SkillAffectIndex AnotherAffectIndex;
    [State] private bool HasAffected;

    protected override void OnEnabled() => HasAffected = false;

    protected override void Touch(CharacterCom character)
    {
        if (!Wants(character)) return;
        if (character.Lives())
        {
            skillBase.Affect(HasAffected ? AnotherAffectIndex : affectIndex, character);
            if (!HasAffected) ShowHitEffect(character, hitEffectOnTarget);
            HasAffected = true;
        }
        if (despawnAfterAffect) skillBase.Despawn();
    }
}

/// <summary>At each interval it picks all who were in the volume since the last one.</summary>
public class SkillAffectTriggerInterval : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;
    public bool OnlyAffectTarget, HitEffectOnTarget;
    public MountPointType Point;
    public float Delay, Interval = 0.5f, During = 1;
    [State] private readonly List<CharacterCom> _coms = [];
    private Pulse pulse;

    protected override void OnCreated() => skillBase.DoSkillTriggerStay += character =>
    {
        if (!_coms.Contains(character)) _coms.Add(character);
    };

    protected override void OnEnabled()
    {
        pulse = default;
        _coms.Clear();
    }

    protected override void OnLateFrame()
    {
        if (!pulse.IsDue(Delay, Interval, During)) return;
        for (int i = 0; i < _coms.Count && Host.ActiveInTree; i++)
        {
            var character = _coms[i];
            if (!character.Exists() || OnlyAffectTarget && !character.IsSameAs(Cast.target)) continue;
            if (character.Lives()) skillBase.Affect(AffectIndex, character);
            ShowHitEffect(character, HitEffectOnTarget, Point);
        }
        _coms.Clear();
    }
}

/// <summary>The first character on one channel ends the skill in a blast, whose victims go to another.</summary>
public class SkillAffectTriggerExplosion : SkillEffectBase
{
    public bool hitEffectOnTarget;
    public float radius = 5;
    public SkillAffectIndex affectIndex_reg, affectIndex_invoke;
    [State] private readonly List<CharacterCom> victims = [];
    [State] private bool alreadyExplosion;

    protected override SkillAffectIndex Channel => affectIndex_reg;

    protected override void OnEnabled() => alreadyExplosion = false;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (alreadyExplosion) return;
        alreadyExplosion = true;
        ShowHitEffect(target, hitEffectOnTarget, MountPointType.Body);
        CharacterManager.OverlapSphere(skillBase.Host.Position, radius, Cast.affectUnion, victims);
        for (int i = 0; i < victims.Count; i++) skillBase.Affect(affectIndex_invoke, victims[i]);
        // Last: back in the pool, the object could be cast anew by a victim's answer.
        skillBase.Despawn();
    }
}
