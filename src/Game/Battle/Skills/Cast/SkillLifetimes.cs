using Engine;

/// <summary>Ends the cast after a fixed time.</summary>
public class SkillAutoDespawn : SkillBaseAssist
{
    public float time = 1;
    public bool despawnWithHitEffect;
    [State] private float timer;

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer >= time) EndCast(despawnWithHitEffect);
    }
}

/// <summary>The time counts from the first character on a channel; without one the cast doesn't end by this rule.</summary>
public class SkillAutoDespawnAfterAffect : SkillAutoDespawn
{
    public SkillAffectIndex _reciveAffectIndex;
    [State] private bool _startTimer;

    protected override void OnCreated()
    {
        base.OnCreated();
        skillBase.Listen(_reciveAffectIndex, _ => _startTimer = true);
    }

    protected override void OnDespawned() => _startTimer = false;

    protected override void OnFrame()
    {
        if (_startTimer) base.OnFrame();
    }
}

/// <summary>Ends the cast after a time that its parameters give.</summary>
public class SkillAutoDespawnBySkillArgsTime : SkillBaseAssist
{
    public SkillArg time;
    public bool despawnWithHitEffect;
    [State] private float timer;

    protected override void OnSpawned() => timer = 0;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer >= Of(time)) EndCast(despawnWithHitEffect);
    }
}

public class SkillDespawnWhenHitWall : SkillBaseAssist
{
    /// <summary>Who stands against a wall can still shoot away from it.</summary>
    private const float Grace = 0.08f;

    public bool despawnWithEffect;
    [State] private float timer;

    protected override void OnCreated() => skillBase.doSkillTriggerWall += () =>
    {
        if (timer > Grace) EndCast(despawnWithEffect);
    };

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame() => timer += Clock.Delta;
}

/// <summary>Lets the skill touch everybody a second time, as a blade that flies out and back does.</summary>
public class SkillClearAffecedRigidbodyDelay : SkillBaseAssist
{
    public float delay;
    [State] private float timer;

    protected override void OnSpawned() => timer = 0;

    protected override void OnFrame()
    {
        if (timer >= delay) return;
        timer += Clock.Delta;
        if (timer >= delay) skillBase.rigidbodyIgnored.Clear();
    }
}
