/*
 * Hands the cast's target to skillBase.Affect at the spawn, after a delay or repeatedly. The
 * subclasses change only when Pick runs: OnSpawned prepares the timer and OnFrame asks it. Without
 * an existing target Pick does nothing, not even the despawn.
 */
using Engine;

/// <summary>Picks the cast's target, alive or not.</summary>
public class SkillAffectTargetAtSpawn : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;
    public bool despawnAfterAffect, hitEffectOnTarget;

    protected override void OnSpawned() => Pick();

    protected void Pick()
    {
        if (Cast.target is not { } target || !target.Exists()) return;
        skillBase.Affect(affectIndex, target);
        if (despawnAfterAffect) skillBase.Despawn();
        ShowHitEffect(target, hitEffectOnTarget);
    }
}

public class SkillAffectTargetDelay : SkillAffectTargetAtSpawn
{
    public float delayTime;
    private Countdown wait;

    protected override void OnSpawned() => wait = new(delayTime);

    protected override void OnFrame()
    {
        if (wait.IsDue()) Pick();
    }
}

public class SkillAffectTargetInterval : SkillAffectTargetDelay
{
    public float interval = 0.5f, during = 1;
    private Pulse pulse;

    /// <summary>
    /// delayTime goes to the pulse, so the inherited countdown isn't started here.
    /// </summary>
    protected override void OnSpawned() => pulse = default;

    protected override void OnFrame()
    {
        if (pulse.IsDue(delayTime, interval, during)) Pick();
    }
}
