using System.Numerics;
using Engine;

/// <summary>Drifts along its own axes.</summary>
public class Move : Component
{
    public Vector3 Speed = new(0, 0, 10);
    public bool BackWhenDisable;

    [State] private Vector3 _originalPosition;

    protected override void OnEnabled() => _originalPosition = Host.LocalPosition;
    protected override void OnFrame() => Host.Position += Vector3.Transform(Speed * Clock.Delta, Host.Rotation);

    protected override void OnDisabled()
    {
        if (BackWhenDisable) Host.LocalPosition = _originalPosition;
    }
}

/// <summary>Drifts along its own axes, and stays where it got.</summary>
public class MoveDontResetPosition : Component
{
    public Vector3 speed = new(0, 0, 10);

    protected override void OnFrame() => Host.Position += Vector3.Transform(speed * Clock.Delta, Host.Rotation);
}

public enum MoveSpace { World, Self }

/// <summary>Stands off from where it was shown by a curve for each axis.</summary>
public class MoveByCurve : Component
{
    public Curve? offsetX, offsetY, offsetZ;
    public float scaleX = 1, scaleY = 1, scaleZ = 1;

    /// <summary>The curves count seconds; otherwise they run from 0 to 1 in <see cref="time"/>.</summary>
    public bool loop;
    public float time;
    public MoveSpace space = MoveSpace.Self;

    /// <summary>Turns the offset, if that counts in the world's axes.</summary>
    public SceneObject? InheritRotFrom;
    public bool resetWhenDisable = true;

    [State] private float timer;
    [State] private Vector3 originPos;

    /// <summary>Curves from 0 to 1 will carry it there.</summary>
    public void SetTargetPosition(Vector3 targetPos)
    {
        var way = targetPos - Host.Position;
        scaleX = way.X;
        scaleY = way.Y;
        scaleZ = way.Z;
    }

    protected override void OnEnabled()
    {
        timer = 0;
        originPos = Host.LocalPosition;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        float t = loop ? timer : time > 0 ? timer / time : 1;
        var offset = new Vector3(offsetX?.At(t) ?? 0, offsetY?.At(t) ?? 0, offsetZ?.At(t) ?? 0) * new Vector3(scaleX, scaleY, scaleZ);
        var turn = space == MoveSpace.Self ? Host.Rotation : InheritRotFrom.Exists() ? InheritRotFrom.LocalRotation : Quaternion.Identity;
        Host.LocalPosition = originPos;
        Host.Position += Vector3.Transform(offset, turn);
    }

    protected override void OnDisabled()
    {
        if (resetWhenDisable) Host.LocalPosition = originPos;
    }
}

/// <summary>Stretches the way of one move to a distance, and that of others in proportion.</summary>
public class EffectMoveDistance : Component
{
    public float Distance;
    public MoveByCurve CoreMove;
    public MoveByCurve[] OtherMoves = [];

    protected override void OnEnabled()
    {
        float factor = CoreMove.scaleZ == 0 ? 1 : Distance / CoreMove.scaleZ;
        CoreMove.scaleZ = Distance;
        foreach (var move in OtherMoves) move.scaleZ *= factor;
    }
}

/// <summary>Grows from one scale to another, along a curve for each axis; evenly where there is none.</summary>
public class ScaleAni : Component
{
    public Vector3 Scale0, Scale1;
    public Curve? xCurve, yCurve, zCurve;
    public float TotalTime;

    [State] private float usedTime;

    protected override void OnStarted() => Host.LocalScale = Scale0;

    protected override void OnDisabled()
    {
        Host.LocalScale = Scale0;
        usedTime = 0;
    }

    protected override void OnFrame()
    {
        float p = TotalTime > usedTime ? usedTime / TotalTime : 1;
        Host.LocalScale = Scale0 + (Scale1 - Scale0) * new Vector3(xCurve?.At(p) ?? p, yCurve?.At(p) ?? p, zCurve?.At(p) ?? p);
        usedTime += Clock.Delta;
    }
}

/// <summary>When hidden, it is put back as it stood when shown.</summary>
public class ResetLocalTransWhenDisabled : Component
{
    [State] private Vector3 initPosition, initScale;
    [State] private Quaternion initRotation;

    protected override void OnEnabled()
    {
        initPosition = Host.LocalPosition;
        initRotation = Host.LocalRotation;
        initScale = Host.LocalScale;
    }

    protected override void OnDisabled()
    {
        Host.LocalPosition = initPosition;
        Host.LocalRotation = initRotation;
        Host.LocalScale = initScale;
    }
}

/// <summary>Strews copies of a template in a box around its object. A copy that has hidden itself is used again.</summary>
public class RandomShowInCube : Component
{
    public float XSize, YSize, ZSize;

    /// <summary>Copies a second.</summary>
    public float Rate;

    /// <summary>Then it hides its object; below 0 it goes on for ever.</summary>
    public float TotalTime;
    public SceneObject ShowObj;

    [State] private readonly List<SceneObject> pool = [];
    [State] private float usedTime, totalUsedTime;

    private bool IsOver => TotalTime >= 0 && totalUsedTime >= TotalTime;

    protected override void OnEnabled() => usedTime = totalUsedTime = 0;

    protected override void OnFrame()
    {
        float onceTime = 1 / Rate;
        usedTime += Clock.Delta;
        if (!IsOver && usedTime >= onceTime)
        {
            totalUsedTime += onceTime;
            usedTime -= onceTime;
            ShowOne(new Vector3(Dice.Range(-XSize, XSize), Dice.Range(-YSize, YSize), Dice.Range(-ZSize, ZSize)) / 2);
        }
        if (IsOver) Host.Active = false;
    }

    private void ShowOne(Vector3 point)
    {
        var copy = pool.Find(static copy => copy.Exists() && !copy.Active);
        if (copy is null)
        {
            copy = Templates.Copy(ShowObj);
            pool.Add(copy);
        }
        copy.LocalPosition = point;
        if (!copy.IsLive) World.Enter(copy, Host);
        copy.Active = true;
    }

    /// <summary>The copies are kept for the next show, which finds them all free.</summary>
    protected override void OnDisabled()
    {
        foreach (var copy in pool)
            if (copy.Exists()) copy.Active = false;
    }
}
