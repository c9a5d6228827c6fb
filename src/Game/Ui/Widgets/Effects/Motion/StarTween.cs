/*
 * Moves a star through a small state machine that OnFrame advances by the value of step. Showing
 * it starts the pop to maxScale, then it settles at targetScale and rests. The slide begins only
 * when other code sets Step to 2. Hiding resets step and place, so the next showing pops again.
 */
using System.Numerics;
using Engine;

/// <summary>A star that pops up, settles and, when told to, slides up to its place.</summary>
[UiElement]
public class StarTween : Component
{
    private const int Pops = 0, Settles = 1, Slides = 2, IsDone = -1;
    private const float Near = 0.01f;

    public SceneObject? hideTaskTip;
    public Vector3 maxScale = new(1.5f), targetScale = Vector3.One, upScale = Vector3.One, upDistance;

    /// <summary>Smoothing times of the three ways.</summary>
    public float maxTime = 0.1f, playTime = 0.1f, sliderTime = 0.2f;

    [State] private Vector3 speedScale, speedPos, upPos, initPos, initScale;
    [State] private int step;

    /// <summary>2 lets it slide up.</summary>
    public int Step { set => step = value; }

    protected override void OnEnabled()
    {
        speedScale = speedPos = Vector3.Zero;
        // Read anew at each showing; OnDisabled puts the place back first, otherwise a star that
        // had slid up would start its next slide from there.
        initPos = Host.LocalPosition;
        upPos = initPos + upDistance;
        initScale = Host.LocalScale;
    }

    protected override void OnFrame()
    {
        switch (step)
        {
            case Pops: Scale(maxScale, maxTime, next: Settles); break;
            case Settles: Scale(targetScale, playTime, next: IsDone); break;
            case Slides:
                Host.LocalPosition = Smoothing.Damp(Host.LocalPosition, upPos, ref speedPos, sliderTime, Clock.RealDelta);
                Host.LocalScale = Smoothing.Damp(Host.LocalScale, upScale, ref speedScale, sliderTime, Clock.RealDelta);
                // Height alone decides the end, so upDistance needs a Y part: with Y at 50 the
                // slide runs until less than 0.01 is left.
                if (MathF.Abs(Host.LocalPosition.Y - upPos.Y) < Near) step = IsDone;
                break;
        }
    }

    private void Scale(Vector3 to, float time, int next)
    {
        Host.LocalScale = Smoothing.Damp(Host.LocalScale, to, ref speedScale, time, Clock.RealDelta);
        // X stands for all three axes. Popping to 1.5 ends once X is within 0.01 of it, and
        // speedScale carries its speed over into the settling.
        if (MathF.Abs(Host.LocalScale.X - to.X) < Near) step = next;
    }

    /// <summary>Puts the star back to where and how it appeared.</summary>
    public void setOrignTrans()
    {
        // The step stays as it is, so a move under way goes on from the restored place and size.
        Host.LocalPosition = initPos;
        Host.LocalScale = initScale;
        hideTaskTip.SetShown(true);
    }

    protected override void OnDisabled()
    {
        hideTaskTip.SetShown(true);
        // The next showing takes this size as initScale and pops from it.
        Host.LocalScale = targetScale;
        Host.LocalPosition = initPos;
        step = Pops;
    }
}
