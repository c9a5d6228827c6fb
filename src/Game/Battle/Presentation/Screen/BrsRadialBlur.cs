/*
 * Runs a blur whose strength follows a curve, then holds until the effect switches itself off.
 * StartAnimation passes the run to the newest instance, StartAnim resets the clock and enables the
 * component, and OnFrame moves the strength and centre on. ScreenEffect calls SetValues on
 * enabling and in each late frame, so changed fields reach the material without further calls.
 */
using System.Numerics;
using Engine;

/// <summary>Smears the picture towards a point.</summary>
public class BrsRadialBlur : ScreenEffect
{
    public static BrsRadialBlur? instance => Newest.Of<BrsRadialBlur>();

    public Vector2 center = new(0.5f);
    public float strength = 1;

    [State] private Curve? curve;
    [State] private SceneObject? target;
    [State] private float t, time, disableTime;
    [State] private bool anim;

    protected override string Shader => "radialBlur";

    public static void StartAnimation(Curve curve, float time, float disableTime, SceneObject? target, Vector2 center)
    {
        if (instance.Exists()) instance.StartAnim(curve, time, disableTime, target, center);
        else Log.Error("radial blur Instance is null , but you are tring to access it");
    }

    /// <summary>The strength follows the curve for <paramref name="time"/>, and then holds until <paramref name="disableTime"/>.</summary>
    public void StartAnim(Curve curve, float time, float disableTime, SceneObject? target, Vector2 center)
    {
        this.curve = curve;
        this.time = time;
        this.disableTime = disableTime;
        this.target = target;
        this.center = center;
        anim = true;
        t = 0;
        // Set before enabling, because OnEnabled already writes the strength to the material.
        strength = curve.At(0);
        IsEnabled = true;
    }

    protected override void OnCreated() => IsEnabled = false;

    protected override void OnFrame()
    {
        t += Clock.Delta;
        if (anim)
        {
            strength = curve!.At(time > 0 ? t / time : 1);
            center = target.Exists() && Camera.Main is not null ? target.ScreenPosRate() : new(0.5f);
        }
        // With time 0.5 and disableTime 2, the curve stops at 0.5, its last strength stays, and
        // the blur goes off at 2.
        if (t >= disableTime) IsEnabled = false;
        else if (t >= time) anim = false;
    }

    protected override void SetValues(Material material)
    {
        material.Set("_CenterX", center.X);
        material.Set("_CenterY", center.Y);
        material.Set("_Strength", strength);
    }
}
