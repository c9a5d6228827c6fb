using Engine;

/// <summary>Fades the dimmed ground of a dialog in.</summary>
[UiElement]
public class UIEffectDialogBackground : Component
{
    [Own] public TweenAlpha tweAlpha;
    public float duration = 0.2f;

    /// <summary>When one was hidden last, and how dark it was.</summary>
    private static int hiddenIn = -1;
    private static float shownBefore;

    protected override void OnCreated() => tweAlpha.duration = duration;

    /// <summary>Where one dialog gives way to another, it has been dark all the time.</summary>
    protected override void OnEnabled()
    {
        tweAlpha.PlayForward();
        if (Clock.Frame != hiddenIn) return;
        tweAlpha.Factor = shownBefore;
        tweAlpha.Sample(shownBefore, isFinished: false);
    }

    protected override void OnDisabled()
    {
        hiddenIn = Clock.Frame;
        shownBefore = tweAlpha.Factor;
        tweAlpha.ResetToBeginning();
    }
}
