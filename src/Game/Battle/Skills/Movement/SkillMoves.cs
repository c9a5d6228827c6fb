using System.Numerics;
using Engine;

/// <summary>A flight from where the skill appeared to a mount point of its target, on an arc round the world's origin.</summary>
public abstract class SkillSlerpBase : SkillBaseAssist
{
    public MountPointType MountPoint;
    [State] private SceneObject? target;
    [State] private Vector3 originPos;
    [State] private float timer;

    protected override void OnSpawned()
    {
        timer = 0;
        originPos = Host.Position;
        target = Cast.target.Exists() ? Cast.target.MountOf(MountPoint) : User?.Host;
    }

    /// <summary>When the target is gone the flight goes straight on.</summary>
    protected void Fly(SceneObject flyer, float seconds, float straightSpeed)
    {
        timer += Clock.Delta;
        if (target.Exists()) flyer.Position = Smoothing.BlendArc(originPos, target.Position, seconds > timer ? timer / seconds : 1);
        else flyer.Position += Host.Forward * (Clock.Delta * straightSpeed);
    }
}

public class MoveSlerpTarget : SkillSlerpBase
{
    public float time = 0.5f, moveForwardMulti = 10;

    protected override void OnFrame() => Fly(Host, time, moveForwardMulti);
}

/// <summary>It is the caster who flies.</summary>
public class MoveUserSlerpTarget : SkillSlerpBase
{
    public float Time = 0.5f, MoveForwardMulti = 10;

    protected override void OnFrame()
    {
        if (User is { } user) Fly(user.Host, Time, MoveForwardMulti);
    }
}

/// <summary>Moves the skill over to the one reached, at its own height.</summary>
public class SkillPositionToTarget : SkillEffectBase
{
    public SkillAffectIndex affectIndex;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => Host.Position = target.Host.Position with { Y = Host.Position.Y };
}

public class SkillSpawnAtUserOffset : SkillBaseAssist
{
    /// <summary>In the caster's own frame.</summary>
    public Vector3 offset;

    protected override void OnSpawned()
    {
        if (User is { Host: var user }) Host.Position = user.Position + Vector3.Transform(offset, user.Rotation);
    }
}

/// <summary>Lets the curve movers of a skill end at the feet of its target.</summary>
public class SkillSetTargetAtSpawn : Component
{
    public bool includeChildren = true;

    public void SetTargetPosition(Vector3 point)
    {
        foreach (var mover in this.AllBelow<MoveByCurve>())
            if (includeChildren || mover.Host == Host) mover.SetTargetPosition(point);
    }
}

/// <summary>Keeps the skill on the mount point it was cast from.</summary>
public class SkillFollowMoutPointPos : SkillBaseAssist
{
    public bool FollowRotation;

    protected override void OnFrame()
    {
        if (Cast.skillMountPoint is not { } point || !point.Exists()) return;
        Host.Position = point.Position;
        if (FollowRotation) Host.Rotation = point.Rotation;
    }
}

/// <summary>Keeps an effect on a character whom its spawner names.</summary>
public class SkillFollowTargetMountPointPos : Component
{
    [State] public CharacterCom? Target;
    public MountPointType MpType;
    public bool FollowRotation;

    protected override void OnDisabled() => Target = null;

    protected override void OnFrame()
    {
        if (!Target.Exists()) return;
        var point = Target.MountOf(MpType);
        Host.Position = point.Position;
        if (FollowRotation) Host.Rotation = point.Rotation;
    }
}
