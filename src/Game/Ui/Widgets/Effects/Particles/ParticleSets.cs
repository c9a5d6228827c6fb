using Engine;
using GameUI;

/// <summary>Several particle systems as one.</summary>
public class UIEffect_Particle_Set : Component
{
    public Particles[] particles = [];

    public bool isPlaying => Array.Exists(particles, static p => p.IsPlaying);

    public void PlayAll()
    {
        foreach (var system in particles) system.Play();
    }

    public void StopAll()
    {
        foreach (var system in particles) system.Stop();
    }
}

/// <summary>Makes particles on a player's head as large as the head is drawn.</summary>
public class UIEffect_Vip : Component
{
    [Own] public Particles par;

    [State] private Spread initSize;

    protected override void OnCreated() => initSize = par.startSize;
    protected override void OnEnabled() => Fit();

    /// <summary>A fresh one may have been hung on its head only after it appeared.</summary>
    protected override void OnStarted() => Fit();

    private void Fit()
    {
        if (this.GetAbove<CommonPlayerIcon>() is { } icon) par.startSize = initSize * icon.Host.LocalScale.X;
    }
}

/// <summary>Announces a boss, also while the game is held.</summary>
public class UIEffectShowBoss : Component
{
    public Animator? animator;

    public void ShowBossTip()
    {
        if (!animator.Exists()) return;
        animator.realTime = true;
        animator.Play("ShowBoss");
    }
}
