using Engine;

/// <summary>Runs through a curve once, in game time, and is switched off the rest of the time.</summary>
public abstract class CurveRun : Component
{
    [State] private Curve? curve;
    [State] private float time, timer;

    protected override void OnCreated() => IsEnabled = false;

    public void StartAnim(Curve curve, float time)
    {
        this.curve = curve;
        this.time = time;
        timer = 0;
        IsEnabled = true;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        Show(curve!.At(time > 0 ? timer / time : 1));
        if (time > timer) return;
        IsEnabled = false;
        OnEnd();
    }

    protected abstract void Show(float value);
    protected virtual void OnEnd() { }
}

/// <summary>Zooms the camera on its object along a curve of degrees, and back when that ends.</summary>
public class FOVTween : CurveRun
{
    public static FOVTween? instance => Newest.Of<FOVTween>();

    [Own] public Camera camera;

    [State] private float originFOV;

    public static void StartAnimation(Curve curve, float time)
    {
        if (instance.Exists()) instance.StartAnim(curve, time);
    }

    protected override void OnCreated()
    {
        originFOV = camera.fieldOfView;
        base.OnCreated();
    }

    protected override void Show(float value) => camera.fieldOfView = value;
    protected override void OnDisabled() => camera.fieldOfView = originFOV;
}

/// <summary>Zooms whenever its object is shown.</summary>
public class FOVHolder : Component
{
    public Curve curve = new();
    public float time;
    public bool atEnable;

    protected override void OnEnabled()
    {
        if (atEnable) FOVTween.StartAnimation(curve, time);
    }
}

/// <summary>Slow motion along a curve; afterwards time runs as usual.</summary>
public class TimeScaleTween : CurveRun
{
    /// <summary>The curve is read in game time, so at a standstill it would never end.</summary>
    private const float Slowest = 0.02f;

    public static TimeScaleTween? instance => Newest.Of<TimeScaleTween>();

    public static void StartAnimation(Curve curve, float time)
    {
        if (instance.Exists()) instance.StartAnim(curve, time);
    }

    protected override void Show(float value) => Clock.TimeScale = MathF.Max(Slowest, value);

    /// <summary>Also when the scene is left half way.</summary>
    protected override void OnDisabled() => Clock.TimeScale = 1;
}
