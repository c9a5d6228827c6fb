/*
 * Moves two elements smoothly out by an offset and then back to where they started. mMoveStep says
 * which way they are heading: in each frame OnFrame records a new run, turns round on arrival or
 * ends the run, and then moves both a little further. Setting IsPlay starts a run, and the end of
 * the way back clears it.
 */
using System.Numerics;
using Engine;

/// <summary>Lets two elements glide apart and come back.</summary>
[UiElement]
public class TweenMoveSmooth : Component
{
    private enum Step { None, Out, Back }

    public SceneObject go1, go2;
    public Vector2 moveOffset;

    /// <summary>Smoothing time.</summary>
    public float speedFactor = 2;

    /// <summary>Pixels on either axis within which an element has arrived.</summary>
    public float mDiffOffset = 0.1f;

    [State] private Step mMoveStep;
    [State] private Vector2 mMoveSpeed1, mMoveSpeed2, mDesPos1, mDesPos2, mOrignPos1, mOrignPos2;

    /// <summary>Called with 1 when they are apart, with 2 when they are back.</summary>
    [State] public Action<int>? OnDone { get; set; }

    /// <summary>Off, they stand still; on again, they go on.</summary>
    [State] public bool IsPlay { get; set; }

    public UiRect rectTrans1 => go1.Rect!;
    public UiRect rectTrans2 => go2.Rect!;
    public Vector2 AnchoredPosGo1 { get => rectTrans1.AnchoredPosition; set => rectTrans1.AnchoredPosition = value; }
    public Vector2 AnchoredPosGo2 { get => rectTrans2.AnchoredPosition; set => rectTrans2.AnchoredPosition = value; }
    /// <summary>
    /// Means something only once a run has set the destinations, so OnFrame asks it in the steps
    /// Out and Back alone.
    /// </summary>
    public bool IsOver => IsNear(AnchoredPosGo1, mDesPos1) && IsNear(AnchoredPosGo2, mDesPos2);

    public bool IsNear(Vector2 a, Vector2 b) => MathF.Abs(a.X - b.X) <= mDiffOffset && MathF.Abs(a.Y - b.Y) <= mDiffOffset;

    protected override void OnFrame()
    {
        if (!IsPlay || go1.Rect is null || go2.Rect is null) return;
        if (mMoveStep == Step.None)
        {
            mMoveStep = Step.Out;
            // Read anew for each run, so elements that were put elsewhere in between come back to
            // their new place.
            mOrignPos1 = AnchoredPosGo1;
            mOrignPos2 = AnchoredPosGo2;
            mDesPos1 = mOrignPos1 - moveOffset;
            mDesPos2 = mOrignPos1 + moveOffset;
        }
        else if (IsOver)
        {
            bool isBack = mMoveStep == Step.Back;
            mMoveStep = isBack ? Step.None : Step.Back;
            IsPlay = !isBack;
            if (!isBack)
            {
                mDesPos1 = mOrignPos1;
                mDesPos2 = mOrignPos2;
            }
            // Comes after the step and IsPlay are settled, so a handler may set IsPlay itself: off
            // at 1 to hold them apart, on at 2 to go again.
            OnDone?.Invoke(isBack ? 2 : 1);
        }
        AnchoredPosGo1 = Smoothing.Damp(AnchoredPosGo1, mDesPos1, ref mMoveSpeed1, speedFactor, Clock.Delta);
        AnchoredPosGo2 = Smoothing.Damp(AnchoredPosGo2, mDesPos2, ref mMoveSpeed2, speedFactor, Clock.Delta);
    }
}
