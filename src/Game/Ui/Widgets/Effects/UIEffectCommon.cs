/*
 * Opens an element by growing it, fading it in or both, and closes it the other way round.
 * PlayUIAnimation puts on the start values and raises isPlaying; OnFrame then smooths them towards
 * their targets in real time until End stops the run. Being enabled plays the opening by itself,
 * while closing has to be asked for and ends with the target switched off.
 */
using System.Numerics;
using Engine;

/// <summary>A smoothed opening and closing by scale and opacity, without tweens.</summary>
[UiElement]
public class UIEffectCommon : Component
{
    public enum UIEffectType { None, Alpha, Scale, AlphaAndScale }
    public enum UIAdminationType { None, OpenDialog, CloseDialog }

    private const float Near = 0.01f, MaxSpeed = 100;

    public UIEffectType uiEffectType;
    public CanvasGroup? target;
    public float scaleMin = 0.5f, scaleMax = 1, alphaMin, alphaMax = 1;

    /// <summary>Smoothing time in seconds.</summary>
    public float durationTime = 0.05f;

    [State] private Vector3 iniScale = Vector3.One;
    [State] private float scaleSpeed = 1, targetScale = 1, currentScale = 1, alphaSpeed = 1, targetAlpha = 1;
    [State] private bool isPlaying, isSetActive;

    private bool Scales => uiEffectType is UIEffectType.Scale or UIEffectType.AlphaAndScale;
    private bool Fades => uiEffectType is UIEffectType.Alpha or UIEffectType.AlphaAndScale;

    protected override void OnCreated()
    {
        target ??= Host.GetOrAdd<CanvasGroup>();
        // Taken before the opening shrinks the target, as the scales of a run are multiples of it.
        iniScale = target.Host.LocalScale;
    }

    protected override void OnEnabled() => PlayUIAnimation(UIAdminationType.OpenDialog);

    public void PlayCloseAnimation() => PlayUIAnimation(UIAdminationType.CloseDialog);

    public void PlayUIAnimation(UIAdminationType type)
    {
        if (type == UIAdminationType.None || !target.Exists()) return;
        bool isOpen = type == UIAdminationType.OpenDialog;
        if (Scales)
        {
            (currentScale, targetScale) = isOpen ? (scaleMin, scaleMax) : (scaleMax, scaleMin);
            // Set at once, without waiting for the next frame: with scaleMin 0.5, an element whose
            // own scale is 2 starts to open at 1.
            target.Host.LocalScale = iniScale * currentScale;
        }
        if (Fades) (target.alpha, targetAlpha) = isOpen ? (alphaMin, alphaMax) : (alphaMax, alphaMin);
        isPlaying = true;
        // Decided anew on each call, so an opening that interrupts a close keeps the target from
        // being switched off.
        isSetActive = !isOpen;
    }

    protected override void OnFrame()
    {
        if (!isPlaying || !target.Exists()) return;
        if (Scales)
        {
            if (MathF.Abs(currentScale - targetScale) < Near)
            {
                currentScale = targetScale;
                target.Host.LocalScale = iniScale;
                End();
                return;
            }
            currentScale = Smoothing.Damp(currentScale, targetScale, ref scaleSpeed, durationTime, Clock.RealDelta, MaxSpeed);
            target.Host.LocalScale = iniScale * currentScale;
        }
        if (!Fades) return;
        // Smoothing only creeps up on its target, so a small rest counts as arrived: on the way to
        // 1, an opacity of 0.995 is set to exactly 1.
        if (MathF.Abs(target.alpha - targetAlpha) < Near)
        {
            target.alpha = targetAlpha;
            End();
            return;
        }
        target.alpha = Smoothing.Damp(target.alpha, targetAlpha, ref alphaSpeed, durationTime, Clock.RealDelta, MaxSpeed);
    }

    private void End()
    {
        isPlaying = false;
        // Switches off the object that holds the group, which need not be the one that carries
        // this component.
        if (isSetActive) target!.Host.Active = false;
    }
}
