/*
 * Three components work on line renderers: one places the two ends each frame, one hands a shared
 * target to several of those, and one scales the widths over time. A target set through
 * LineRendererTarget is only stored in each beam, and moves its ends when that beam next runs its
 * frame. The fadeout writes widths and no points, so it can share a line with a beam.
 */
using System.Numerics;
using Engine;

/// <summary>Keeps a beam between its object and a target, or a point ahead.</summary>
public class LineRendererCtrl : Component
{
    public enum LineRendererOrientType { Forward, Target }

    [Own] public LineRenderer? Line;
    public LineRendererOrientType ShootType;
    public float Distance = 2;
    public SceneObject? Target;

    /// <summary>The beam stays level.</summary>
    public bool IgnoreYBias = true;
    public bool UseWorldSpace;

    /// <summary>Where both ends rest while it is hidden.</summary>
    public Vector3 OriginPos;

    /// <summary>
    /// Without a target, a Target beam skips its frames and keeps the points last written.
    /// </summary>
    private bool IsReady => Line is not null && (ShootType == LineRendererOrientType.Forward || Target.Exists());

    protected override void OnStarted()
    {
        if (!IsReady) Log.Warning($"[{Host.Name}]LineRendererCtrl: とあるパラメータが空ている。");
    }

    protected override void OnFrame()
    {
        if (!IsReady) return;
        var way = ShootType == LineRendererOrientType.Forward ? new(0, 0, Distance) : Target!.Position - Host.Position;
        // A way of (4, 3, 0) becomes (4, 0, 0), so the end keeps the start's height, not the
        // target's.
        if (IgnoreYBias) way.Y = 0;
        var start = UseWorldSpace ? Host.Position : Vector3.Zero;
        Line!.inWorld = UseWorldSpace;
        Line.points[0] = start;
        Line.points[1] = start + way;
    }

    protected override void OnDisabled()
    {
        // Equal ends leave no length, so the next show doesn't begin with the old beam.
        if (Line is not null) Line.points[0] = Line.points[1] = OriginPos;
    }
}

/// <summary>Points all beams of an effect at one object.</summary>
public class LineRendererTarget : Component
{
    public SceneObject? Target;
    public LineRendererCtrl[] Lines = [];

    protected override void OnEnabled()
    {
        // With no target here, the beams keep their own.
        if (Target.Exists()) SetTarget(Target);
    }

    public void SetTarget(SceneObject? target)
    {
        Target = target;
        foreach (var line in Lines) line.Target = target;
    }
}

/// <summary>Narrows a line along a curve after each show.</summary>
public class LineRendererFadeout : Component
{
    [Own] public LineRenderer Line;
    public float StartWidth, EndWidth;
    public Curve SacleCurve = Curve.Linear(0, 1, 1, 0);
    public float Time;

    [State] private float timer;

    protected override void OnEnabled()
    {
        timer = 0;
        Scale(1);
    }

    protected override void OnFrame()
    {
        // Tested before the step, so the last share can pass 1: with Time 1, 0.99 + 0.02 gives
        // 1.01. A Time of 0 never divides and leaves full width.
        if (Time > timer)
        {
            timer += Clock.Delta;
            Scale(SacleCurve.At(timer / Time));
        }
    }

    private void Scale(float factor)
    {
        Line.startWidth = StartWidth * factor;
        Line.endWidth = EndWidth * factor;
    }
}
