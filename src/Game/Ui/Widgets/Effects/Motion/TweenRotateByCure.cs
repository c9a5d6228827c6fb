using System.Numerics;
using Engine;

/// <summary>Turns an object on the screen along a curve of radians over seconds.</summary>
public class TweenRotateByCure : Component
{
    public Curve AnimationCurves = OpenClose.Fade;
    public bool loop;
    public float CallTime;

    [State] private float timer;

    protected override void OnFrame()
    {
        if (timer <= AnimationCurves.Length) Host.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, AnimationCurves.At(timer));
        else if (loop) timer = 0;
        timer += Clock.Delta;
    }

    protected override void OnDisabled()
    {
        timer = 0;
        Host.Rotation = Quaternion.Identity;
    }
}
