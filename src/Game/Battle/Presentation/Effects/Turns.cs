using System.Numerics;
using Engine;

/// <summary>Spins about its own axes, in degrees a second.</summary>
public class Rotate : Component
{
    public Vector3 eulerAngle;

    protected override void OnFrame() => Host.LocalRotation = Quaternion.Normalize(Host.LocalRotation * Angles3.ToRotation(eulerAngle * Clock.Delta));
}

/// <summary>A curve for each axis, with its factor.</summary>
[Record]
public class XYZCurveScale
{
    public Curve? CurveX, CurveY, CurveZ;
    public float ScaleX, ScaleY, ScaleZ;

    public Vector3 Evaluate(float progress) =>
        new((CurveX?.At(progress) ?? 0) * ScaleX, (CurveY?.At(progress) ?? 0) * ScaleY, (CurveZ?.At(progress) ?? 0) * ScaleZ);
}

/// <summary>Turns for some time after each show, as fast as its curves say.</summary>
public class RotateByCurve : Component
{
    /// <summary><see cref="Curve"/> and <see cref="Scale"/> count for all three axes, in place of <see cref="XYZ"/>.</summary>
    public bool useOneForAll;
    public Curve Curve = new();
    public float Scale;
    public XYZCurveScale XYZ = new();
    public float TotalTime;

    [State] protected Quaternion originQua;
    [State] private float usedTime;

    protected override void OnEnabled()
    {
        usedTime = 0;
        originQua = Host.LocalRotation;
    }

    protected override void OnDisabled() => Host.LocalRotation = originQua;

    protected override void OnFrame()
    {
        if (TotalTime > usedTime)
        {
            usedTime += Clock.Delta;
            Host.LocalRotation = Quaternion.Normalize(TurnAt(usedTime / TotalTime));
        }
    }

    protected virtual Quaternion TurnAt(float progress) => Host.LocalRotation * Angles3.ToRotation(Degrees(progress) * Clock.Delta);

    protected Vector3 Degrees(float progress) => useOneForAll ? new(Curve.At(progress) * Scale) : XYZ.Evaluate(progress);
}

/// <summary>Its curves give the angle itself, not the speed.</summary>
public class RotateByCurve2 : RotateByCurve
{
    protected override Quaternion TurnAt(float progress) => originQua * Angles3.ToRotation(Degrees(MathF.Min(progress, 1)));
}

/// <summary>Takes a new turn between two at every show.</summary>
public class RandomRotationOnEnable : Component
{
    public Vector3 From, To;
    public bool IsLocal = true;

    [State] private Vector3 oriRotation;

    private Vector3 Angles
    {
        get => IsLocal ? Host.LocalAngles : Host.Angles;
        set
        {
            if (IsLocal) Host.LocalAngles = value;
            else Host.Angles = value;
        }
    }

    protected override void OnEnabled() => Angles = new(Dice.Range(From.X, To.X), Dice.Range(From.Y, To.Y), Dice.Range(From.Z, To.Z));
    protected override void OnStarted() => oriRotation = Angles;
    protected override void OnDisabled() => Angles = oriRotation;
}

/// <summary>Keeps its angles in the world, however its parent turns.</summary>
public class FixWorldRotate : Component
{
    public Vector3 fixedRotate;

    protected override void OnFrame() => Host.Angles = fixedRotate;
}

/// <summary>New particles begin turned by the heading of an object. Particles are flat, so they have only this one turn.</summary>
public class MeshPartiInheritRot : Component
{
    [Own] public Particles ps;

    /// <summary>Its own object when left out.</summary>
    public SceneObject? inheritFrom;
    public float offset;

    protected override void OnFrame() => ps.startRotation = (inheritFrom.Exists() ? inheritFrom : Host).Angles.Y + offset;
}
