using Engine;

/// <summary>Lets a trail dwindle to nothing some time after each show.</summary>
public class TrailRendFadeOut : Component
{
    [Own] public Trail Trail;
    public float Delay, Duration;
    public bool FadeTime = true, FadeWidth = true, FadeAlpha;

    [State] private float timer, oriTrailTime, oriTrailStartWidth, oriTrailEndWidth, oriAlpha;

    protected override void OnEnabled()
    {
        timer = 0;
        oriTrailTime = Trail.time;
        oriTrailStartWidth = Trail.startWidth;
        oriTrailEndWidth = Trail.endWidth;
        if (FadeAlpha) oriAlpha = Trail.Material.Color.A;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer > Delay && Duration > 0) Keep(MathF.Max(0, 1 - (timer - Delay) / Duration));
    }

    protected override void OnDisabled()
    {
        Keep(1);
        Trail.Clear();
    }

    private void Keep(float share)
    {
        if (FadeTime) Trail.time = oriTrailTime * share;
        if (FadeWidth)
        {
            Trail.startWidth = oriTrailStartWidth * share;
            Trail.endWidth = oriTrailEndWidth * share;
        }
        if (FadeAlpha) Trail.Material.Color = Trail.Material.Color.WithAlpha(oriAlpha * share);
    }
}

/// <summary>A weapon leaves its trail only during a blow. The clips tell when that begins and ends.</summary>
public class AttackTrailEnable : Component
{
    [Own] public CharacterState characterState;
    public Trail[] betterTrailCom = [];

    protected override void OnStarted()
    {
        characterState.fsm.OnAttackLeave += _ => OnPowerEnd();
        characterState.fsm.OnSkillLeave += _ => OnPowerEnd();
    }

    public void OnPowerStart()
    {
        if (characterState.IsCurrentState(CharacterFSM.State.Attack)) Emit(true);
    }

    public void OnPowerEnd() => Emit(false);

    private void Emit(bool isOn)
    {
        foreach (var trail in betterTrailCom) trail.emits = isOn;
    }
}

/// <summary>A pooled trail keeps no points in its first moment, in which its object may still be put into place.</summary>
public class ResetTrail : Component
{
    private const float Blank = 0.05f;

    [Own] public Trail trail;

    [State] private float time;
    [State] private Countdown blank;

    protected override void OnCreated() => time = trail.time;

    protected override void OnEnabled()
    {
        trail.time = 0;
        blank = new(Blank);
    }

    protected override void OnFrame()
    {
        if (blank.IsDue()) trail.time = time;
    }
}

/// <summary>A pooled trail begins to emit only a moment after each show.</summary>
public class ResetBetterTrail : Component
{
    private const float Blank = 0.1f;

    [Own] public Trail betterTrail;

    [State] private Countdown blank;

    protected override void OnEnabled()
    {
        blank = new(Blank);
        betterTrail.Clear(emits: false);
    }

    protected override void OnFrame()
    {
        if (blank.IsDue()) betterTrail.Clear(emits: true);
    }

    protected override void OnDisabled() => betterTrail.Clear(emits: false);
}

/// <summary>A trail is empty and emits at every show.</summary>
public class BetterTrailReset : Component
{
    [Own] public Trail trail;

    protected override void OnEnabled() => trail.Clear(emits: true);
}

/// <summary>Holds the end of a trail at this object while it is shown.</summary>
public class ResetBetterSmoke : Component
{
    public Trail smoke;

    protected override void OnEnabled() => smoke.Pinned = Host;

    protected override void OnDisabled()
    {
        smoke.Clear(emits: true);
        smoke.Pinned = null;
    }
}
