using Engine;

/// <summary>Lets particles fly on in real time while the game is held or hurries.</summary>
public class ParticleIgnoreTimeScale : Component
{
    public Particles? particle;

    protected override void OnCreated() => particle ??= this.Get<Particles>();

    protected override void OnEnabled()
    {
        if (particle is { IsStopped: false }) particle.Pause();
    }

    protected override void OnFrame()
    {
        if (particle is not { IsStopped: false }) return;
        if (particle.IsPlaying) particle.Pause();
        particle.Simulate(Clock.RealDelta);
    }

    protected override void OnDisabled()
    {
        if (particle is { playsOnEnable: true }) particle.Play();
    }
}
