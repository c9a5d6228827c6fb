/*
 * Plays a blast by moving the radius of a ring along a curve and switching itself off at the end.
 * Explore passes the call to the newest instance, or does nothing without one; Exp restarts the
 * timer, and OnFrame updates range for SetValues.
 */
using System.Numerics;
using Engine;

/// <summary>A blast that pushes the picture outwards, in a ring whose radius follows a curve.</summary>
public class BrsScreenExplore : ScreenEffect
{
    public static BrsScreenExplore? instance => Newest.Of<BrsScreenExplore>();

    public float amplitude, range = 0.1f, power = 10;
    public Vector2 center = new(0.5f);

    [State] private Curve? curve;
    [State] private float time = 1, timer, rangeMulti = 1;

    protected override string Shader => "explode";

    public static void Explore(Curve curve, Vector2 center, float time, float rangeMulti)
    {
        if (instance.Exists()) instance.Exp(curve, center, time, rangeMulti);
    }

    public void Exp(Curve curve, Vector2 center, float time, float rangeMulti)
    {
        this.curve = curve;
        this.center = center;
        this.time = time;
        this.rangeMulti = rangeMulti;
        timer = 0;
        range = curve.At(0) * rangeMulti;
        IsEnabled = true;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        // Tested before the division, so a time of zero ends the run instead of dividing by it.
        // With time 2, timer 0.5 and rangeMulti 3, range is the curve at 0.25, times 3.
        if (time <= timer)
        {
            timer = 0;
            IsEnabled = false;
        }
        else if (curve is not null) range = curve.At(timer / time) * rangeMulti;
    }

    protected override void SetValues(Material material)
    {
        material.Set("Power", power);
        material.Set("center", new Vector4(center, amplitude, range));
    }
}
