/*
 * Two animations that start over at each enabling and run on real time. One slides its target to a
 * given local X, the other swells it and lets it settle.
 */
namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Eases an element sideways to a place, after each show.</summary>
public class VictoryTweenPosition : Component
{
    public SceneObject target;
    public float offsetX, maxTime = 0.2f;

    [State] private Vector3 initPos, speed;

    protected override void OnEnabled()
    {
        // Remembers the resting place, which OnDisabled puts back; otherwise the next show would
        // start from the shifted one.
        initPos = target.LocalPosition;
        speed = Vector3.Zero;
    }

    protected override void OnDisabled() => target.LocalPosition = initPos;

    protected override void OnFrame()
    {
        if (MathF.Abs(target.LocalPosition.X - offsetX) < 0.001f) return;
        target.LocalPosition = Smoothing.Damp(target.LocalPosition, initPos with { X = offsetX }, ref speed, maxTime, Clock.RealDelta);
    }
}

/// <summary>Lets an element swell and then settle, after each show.</summary>
public class VictoryTweenScale : Component
{
    public SceneObject target;
    public Vector3 initScale, maxScale = new(1.2f), targetScale = Vector3.One;

    /// <summary>Smoothing times of the two ways.</summary>
    public float maxTime = 0.1f, palyTime = 0.1f;

    [State] private Vector3 speed;
    [State] private bool settles;

    protected override void OnEnabled()
    {
        target.LocalScale = initScale;
        settles = false;
        speed = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        target.LocalScale = Smoothing.Damp(target.LocalScale, settles ? targetScale : maxScale, ref speed, settles ? palyTime : maxTime, Clock.RealDelta);
        // Damping only creeps up on its goal, so coming within 0.01 counts as reached: with a
        // maximum of 1.2 it turns above 1.19. Only X is tested.
        settles |= target.LocalScale.X > maxScale.X - 0.01f;
    }
}
