/*
 * Makes a board picture swell when something reaches it: Collect rewinds a timer, and OnFrame
 * scales the element along a curve until that timer passes the set time.
 */
using System.Numerics;
using Engine;

/// <summary>A picture on a board to which things fly, and which swells for each.</summary>
public abstract class PickupIcon : Component
{
    public float time = 0.25f;
    public Curve scaleCurve = Curve.Parse("0 1, .4 1.3, 1 1");

    /// <summary>
    /// Infinity fails the test in OnFrame, so nothing swells before the first Collect.
    /// </summary>
    [State] private float timer = float.PositiveInfinity;

    public void Collect() => timer = 0;

    protected override void OnFrame()
    {
        if (timer < time)
        {
            timer += Clock.Delta;
            Host.SetUniformLocalScale(scaleCurve.At(timer / time));
        }
    }
}

public class PackageIcon : PickupIcon
{
    public static PackageIcon? ins => Newest.Of<PackageIcon>();
    /// <summary>
    /// Falls back to the zero vector while no such icon exists.
    /// </summary>
    public static Vector3 pos => ins?.Host.Position ?? default;
}

public class CoinIcon : PickupIcon
{
    public static CoinIcon? ins => Newest.Of<CoinIcon>();
    public static Vector3 pos => ins?.Host.Position ?? default;
}
