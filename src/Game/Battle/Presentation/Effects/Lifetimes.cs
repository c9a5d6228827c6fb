using Engine;
using GameUI;

/// <summary>Ends an effect some seconds after each show: back to its pool, or destroyed.</summary>
public class EffectAutoDespawn : Component
{
    public float time = 1;
    public bool destroy;

    [State] private float timer;

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer < time) return;
        if (destroy) Host.Destroy();
        else if (BrsUtility.Pool.HasHandedOut(Host)) Game.Pool.DespawnEffect(Host);
        // An effect may also hang inside a skill or a screen, and then belongs to no pool.
        else Host.Active = false;
    }
}

/// <summary>Hides its object some seconds after each show.</summary>
public class GatherAutoDisactive : Component
{
    public float time;

    [State] private float timer;

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer >= time) Host.Active = false;
    }
}

/// <summary>Hides its object after a time above 0, and whenever it is switched off itself.</summary>
public class DisableAfterTime : Component
{
    public float Time;

    [State] private Countdown life;

    protected override void OnEnabled() => life = Time > 0 ? new(Time) : default;
    protected override void OnDisabled() => Host.Active = false;

    protected override void OnFrame()
    {
        if (life.IsDue()) Host.Active = false;
    }
}

/// <summary>Others are hidden exactly while this is shown.</summary>
public class DisableOtherOnEnable : Component
{
    public SceneObject[] others = [];

    protected override void OnEnabled() => ShowOthers(false);
    protected override void OnDisabled() => ShowOthers(true);

    private void ShowOthers(bool isShown)
    {
        foreach (var other in others) other.SetShown(isShown);
    }
}
