using Engine;

/// <summary>Fades the dimmed ground of a dialog in.</summary>
[UiElement]
public class UIEffectDialogBackground : Component
{
    [Own] public TweenAlpha tweAlpha = null!;
    public float duration = 0.2f;

    protected override void OnCreated() => tweAlpha.duration = duration;
    protected override void OnEnabled() => tweAlpha.PlayForward();
    protected override void OnDisabled() => tweAlpha.ResetToBeginning();
}
