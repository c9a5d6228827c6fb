using Engine;

/// <summary>Lets an ended skill stay a moment with its parts switched off, so that what is in the air plays out.</summary>
public class SkillFadeOut : SkillBaseAssist
{
    /// <summary>Without it the skill stays out of its pool, faded.</summary>
    public bool despawnAfterFade;
    public float despawnDelay;
    public Component[] componentsToDisable = [];
    public Particles[] particleToDisEmit = [];
    public SceneObject[] objectToDisable = [];
    public Volume[] colliderToDisable = [];
    public Trail[] smokeToDIsEmit = [];
    [State] private Countdown despawn;

    protected override void OnEnabled() => Fade(true);

    public void FadeOut() => Fade(false);

    private void Fade(bool active)
    {
        despawn = !active && despawnAfterFade ? new(despawnDelay) : default;
        foreach (var component in componentsToDisable) component.IsEnabled = active;
        foreach (var particles in particleToDisEmit) particles.emits = active;
        foreach (var part in objectToDisable) part.Active = active;
        foreach (var volume in colliderToDisable) volume.IsEnabled = active;
        foreach (var smoke in smokeToDIsEmit) smoke.emits = active;
    }

    protected override void OnFrame()
    {
        if (despawn.IsDue()) skillBase.DespawnImmediately();
    }
}

/// <summary>Plays an effect's closing clip when its time runs out. A buff tells it that time.</summary>
public class PlayAnimWhenSkillTimesUp : Component
{
    [Own] public Animator Animator;
    public string NextAnimName = "";
    public float SkillTime;

    /// <summary>The clip ends with the time instead of beginning then.</summary>
    public bool PlayInAdvance;
    [State] private float delayTime, timer;

    protected override void OnEnabled() => SetFadeTime(SkillTime);

    public void SetFadeTime(float time)
    {
        SkillTime = time;
        if (!PlayInAdvance) delayTime = time;
        else if (Animator.Find(NextAnimName) is { } closing) delayTime = time - closing.Length;
    }

    protected override void OnFrame()
    {
        if (timer >= delayTime) return;
        timer += Clock.Delta;
        if (timer >= delayTime) Animator.Play(NextAnimName);
    }

    protected override void OnDisabled()
    {
        delayTime = 0;
        timer = 0;
    }
}
