using System.Numerics;
using Engine;

// These write positions directly; none of them asks for walls.

/// <summary>Brings the caster to the one reached.</summary>
public abstract class SkillMoveToTarget : SkillEffect
{
    /// <summary>Stops at attack range before him, or beyond him; with neither, on his very spot.</summary>
    public bool Front, Behind;

    protected Vector3 Destination(CharacterCom user, CharacterCom target, float distanceScale)
    {
        var beyond = SkillTargets.LevelWay(user.Host.Position, target.Host.Position) * user.characterAttack.attackRadius * distanceScale;
        return target.Host.Position + (Front ? -beyond : Behind ? beyond : Vector3.Zero);
    }
}

public class SkillSprintToTarget : SkillMoveToTarget
{
    public float MoveTime;
    [State] private Vector3 _targetPos;
    [State] private float _timer;
    private PassingThrough passing;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is not { } user) return;
        _targetPos = Destination(user, target, 1);
        _timer = 0;
        passing.Begin(user);
    }

    protected override void OnLateFrame()
    {
        if (!passing.IsOn) return;
        _timer += Clock.Delta;
        if (_timer > MoveTime || User is not { Host: var user }) passing.End();
        else if (MoveTime > 0) user.Position = Vector3.Lerp(user.Position, _targetPos, _timer / MoveTime);
    }

    protected override void OnDisabled() => passing.End();
}

public class SkillTeleportToTarget : SkillMoveToTarget
{
    public float DistanceScale = 1;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is not { } user) return;
        user.Host.Position = Destination(user, target, DistanceScale);
        user.Face(target);
    }
}

/// <summary>Draws the one reached into the caster's attack range; one at a time.</summary>
public class SkillPullTarget : SkillEffect
{
    public float Time;
    [State] private CharacterCom? Character;
    [State] private Vector3 Point;
    [State] private float _timer;

    protected override void OnEnabled() => Character = null;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is not { } user || target.ResistsControl("角色免疫控制，无法拉取！")) return;
        user.Face(target);
        Character = target;
        _timer = 0;
        Point = user.Host.Position + SkillTargets.Way(user.Host.Position, target.Host.Position) * user.characterAttack.attackRadius;
    }

    protected override void OnFrame()
    {
        _timer += Clock.Delta;
        if (Time > 0 && _timer <= Time && Character.Exists()) Character.Host.Position = Vector3.Lerp(Character.Host.Position, Point, _timer / Time);
    }
}

/// <summary>Plays the <see cref="MoveByCurve"/> that the one reached carries; one at a time.</summary>
public class SkillMoveControl : SkillEffectBase
{
    public SkillAffectIndex SkillAffectIndex;
    [State] private MoveByCurve? _moveComponent;
    private Countdown move;
    private PassingThrough passing;

    protected override SkillAffectIndex Channel => SkillAffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        CancelMove();
        _moveComponent = target.Get<MoveByCurve>();
        if (_moveComponent is null) return;
        _moveComponent.IsEnabled = true;
        move = new(_moveComponent.time);
        passing.Begin(target);
    }

    protected override void OnLateFrame()
    {
        if (move.IsDue()) CancelMove();
    }

    protected override void OnDespawned() => CancelMove();

    public void CancelMove()
    {
        if (_moveComponent.Exists()) _moveComponent.IsEnabled = false;
        _moveComponent = null;
        passing.End();
    }
}

/// <summary>Turns the caster to the one reached.</summary>
public class SkillLookAtTarget : SkillEffectBase
{
    public SkillAffectIndex AffecIndex;

    protected override SkillAffectIndex Channel => AffecIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => User?.Face(target);
}

/// <summary>Lets a character pass through the others for a while.</summary>
internal struct PassingThrough
{
    private NavAgent? agent;
    private float radius;

    public readonly bool IsOn => agent is not null;

    public void Begin(CharacterCom character)
    {
        End();
        agent = character.characterControl.agent;
        radius = agent.radius;
        agent.radius = 0;
    }

    public void End()
    {
        // Of two moves that overlap, the second has found a radius of 0, which it must not bring back.
        if (agent.Exists() && radius > 0) agent.radius = radius;
        agent = null;
    }
}
