using Engine;
using GameUI;

/// <summary>Lets no particles out for half a second after each show, so that a pooled effect leaves none on its way from where it last was.</summary>
public class DelayDistanceParticle : Component
{
    private const float Silence = 0.5f;

    [Own] public Particles particle;

    [State] private float originEmitRate;
    [State] private Countdown silence;

    protected override void OnEnabled()
    {
        originEmitRate = particle.rate;
        particle.rate = 0;
        silence = new(Silence);
    }

    protected override void OnFrame()
    {
        if (silence.IsDue()) particle.rate = originEmitRate;
    }

    protected override void OnDisabled() => particle.rate = originEmitRate;
}

/// <summary>Ends particles by playing them backwards.</summary>
public class ParticleFadeout : Component
{
    public Particles[] PartiSys = [];

    [State] private float TotalTime;

    protected override void OnEnabled()
    {
        // Each step plays them anew from the start, which must give the same flight.
        foreach (var particles in PartiSys) particles.seed = Dice.Range(1, 10);
    }

    public void StartFade(float time) => TotalTime = time;

    protected override void OnFrame()
    {
        if (TotalTime <= 0) return;
        TotalTime -= Clock.Delta;
        foreach (var particles in PartiSys) particles.Simulate(MathF.Max(0, TotalTime), restart: true);
    }
}

/// <summary>Clears particles when hidden.</summary>
public class ResetParticle : Component
{
    [Own] public Particles particle;

    protected override void OnDisabled() => particle.Clear();
}

/// <summary>Gets an effect ready for its next show: some parts hidden, some emitters running.</summary>
public class ResetConqBoxEffect : Component
{
    public SceneObject[] NeedDisable = [];
    public Particles[] NeedEnableEmitter = [];

    protected override void OnDisabled()
    {
        foreach (var part in NeedDisable) part.SetShown(false);
        foreach (var particles in NeedEnableEmitter) particles.emits = true;
    }
}

/// <summary>Gives several sources of particles one colour, so that a template can be used in many.</summary>
public class ChangePartiColor : Component
{
    public Particles[] PS = [];
    public Color StartColor = Color.White;

    protected override void OnCreated()
    {
        foreach (var particles in PS) particles.startColor = StartColor;
    }
}
