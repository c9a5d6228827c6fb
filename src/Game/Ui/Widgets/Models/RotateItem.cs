using System.Numerics;
using Engine;

/// <summary>One of the things that stand in a ring; see <see cref="RotateController"/>.</summary>
public class RotateItem : Component
{
    private static List<RotateItem>? list;

    /// <summary>The neighbour; the links lead round the whole ring.</summary>
    public RotateItem? nextItem;

    /// <summary>The middle of the ring.</summary>
    public SceneObject Center;
    public float r = 1;

    /// <summary>How the ring is turned when this one stands in front.</summary>
    [State] public Vector3 frontRot { get; private set; }
    [State] public bool IsFront { get; private set; }
    [State] public bool IsInit { get; private set; }
    internal Action? onInit;

    /// <summary>All that wait in front of a player, in the order in which they came.</summary>
    public static List<RotateItem> rList => list ??= [];

    [State] public Vector3 OffsetPos { get; set; }

    /// <summary>How far in front it stands now.</summary>
    public float posZ => -Host.Position.Z / r;

    public virtual void Init()
    {
        rList.Add(this);
        r = Vector3.Distance(Host.Position, Center.Position);
        float angle = Smoothing.Angle(Host.LocalPosition, -Vector3.UnitZ);
        frontRot = new(0, Host.LocalPosition.X < 0 ? 360 - angle : angle, 0);
        var waiting = onInit;
        onInit = null;
        waiting?.Invoke();
        IsInit = true;
    }

    public virtual void Reset() => rList.Remove(this);
    public virtual void SetFront(bool isFront) => IsFront = isFront;
    protected override void OnDestroyed() => rList.Remove(this);
}
