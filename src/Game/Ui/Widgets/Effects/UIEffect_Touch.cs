using Engine;
using GameUI;

/// <summary>The little burst where the player touches the screen, also while the game is held.</summary>
public class UIEffect_Touch : Component
{
    private const int LeastScore = 60;

    public static UIEffect_Touch? Ins => Newest.Of<UIEffect_Touch>();

    public Particles particle;

    /// <summary>Lets the burst fly on in real time.</summary>
    public ParticleIgnoreTimeScale ignore;

    [State] private bool isShow;

    public bool IsShow { set => isShow = value; }

    protected override void OnStarted() => isShow = DeviceLevel.Score > LeastScore;

    protected override void OnFrame()
    {
        if (!isShow) return;
        bool isHeld = Clock.TimeScale != 1;
        if (ignore.IsEnabled != isHeld)
        {
            ignore.IsEnabled = isHeld;
            if (!isHeld && particle.IsPaused) particle.Play();
        }
        if (!Input.IsPointerPressed || MainUICamera.instance?.UICamera is not { } eye) return;
        particle.Host.Position = eye.ScreenToWorld(new(Input.Pointer, 0)) with { Z = 0 };
        particle.Clear();
        particle.Stop();
        particle.Play();
    }
}
