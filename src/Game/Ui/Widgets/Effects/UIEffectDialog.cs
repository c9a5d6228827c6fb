/*
 * Opens and closes its host with a scale tween, an alpha tween or both. CheckComponent adds the
 * missing tweens on creation, and each enabling plays the opening. The closing has to be asked for
 * through PlayUIAnimation, and its end deactivates the host. The tweens built here report to
 * OnFinished, where the first report ends the animation. A direction that mode leaves out is
 * carried out at once, without tweens.
 */
using System.Numerics;
using Engine;

/// <summary>
/// The motion with which a dialog opens and closes. Lists fill and models appear only when it has ended, so they follow its
/// events. Listeners of <see cref="onDone"/> and <see cref="onPlay"/> are dropped whenever the dialog is hidden.
/// </summary>
[UiElement]
public class UIEffectDialog : Component
{
    public enum UIAnimationMode { None, Open, Close, Both }
    public enum UIAnimationClass { None, Scale, Alpha, Both }
    public enum UIAnimationType { None, OpenDialog, CloseDialog }

    private const float Duration = 0.3f;

    public UIAnimationMode mode = UIAnimationMode.Both;
    public UIAnimationClass openClass = UIAnimationClass.Both;
    public UIAnimationClass closeClass = UIAnimationClass.Both;
    public TweenScale? tweScale;
    public TweenCanvasGroupAlpha? tweAlpha;
    public Tween[] moreOpen = [], moreClose = [];

    /// <summary>The opening has ended.</summary>
    public Action? onDone;

    /// <summary>An animation starts (true) or ends (false).</summary>
    public Action<bool>? onPlay;
    /// <summary>
    /// Called before mode is checked, so they run even where no animation plays; unlike onDone and
    /// onPlay they survive hiding.
    /// </summary>
    public Action? beforOpen, beforClose;

    [State] private UIAnimationType type, lastType;
    [State] private bool isDoneFinish;

    public bool IsPlaying { get; private set; }

    protected override void OnCreated() => CheckComponent();
    protected override void OnEnabled() => PlayUIAnimation(UIAnimationType.OpenDialog);

    protected override void OnDisabled()
    {
        onDone = null;
        onPlay = null;
    }

    /// <summary>
    /// A tween that is already assigned keeps its settings and gets no finish callback here.
    /// </summary>
    public void CheckComponent()
    {
        if (mode == UIAnimationMode.None) return;
        if (Uses(UIAnimationClass.Scale) && tweScale is null)
        {
            tweScale = Host.Add<TweenScale>();
            tweScale.IsEnabled = false;
            tweScale.from = Vector3.Zero;
            tweScale.duration = Duration;
            tweScale.curve = OpenClose.Overshoot;
            tweScale.SetOnFinished(OnFinished);
        }
        if (Uses(UIAnimationClass.Alpha) && tweAlpha is null)
        {
            Host.GetOrAdd<CanvasGroup>();
            tweAlpha = Host.Add<TweenCanvasGroupAlpha>();
            tweAlpha.IsEnabled = false;
            tweAlpha.from = 0;
            tweAlpha.duration = Duration;
            tweAlpha.curve = OpenClose.Fade;
            tweAlpha.SetOnFinished(OnFinished);
        }
    }

    /// <summary>
    /// Looks at both directions, since one tween serves opening and closing: with openClass Alpha
    /// and closeClass Scale, both tweens are needed.
    /// </summary>
    private bool Uses(UIAnimationClass part) =>
        openClass == part || closeClass == part || openClass == UIAnimationClass.Both || closeClass == UIAnimationClass.Both;

    public void PlayUIAnimation(UIAnimationType wanted)
    {
        if (wanted == UIAnimationType.None) return;
        bool isOpen = wanted == UIAnimationType.OpenDialog;
        (isOpen ? beforOpen : beforClose)?.Invoke();
        if (mode == (isOpen ? UIAnimationMode.Open : UIAnimationMode.Close) || mode == UIAnimationMode.Both)
        {
            type = wanted;
            IsPlaying = isDoneFinish = true;
            onPlay?.Invoke(true);
            // False lets a tween go on from where it stands. In mode Both, opening after closing
            // gives false and opening twice in a row gives true; the very first opening gives
            // false too, as lastType is still None.
            bool fromStart = mode != UIAnimationMode.Both || lastType == wanted;
            var changes = isOpen ? openClass : closeClass;
            if (changes is UIAnimationClass.Scale or UIAnimationClass.Both) OpenClose.Play(tweScale, isOpen, fromStart);
            if (changes is UIAnimationClass.Alpha or UIAnimationClass.Both) OpenClose.Play(tweAlpha, isOpen, fromStart);
            OpenClose.Restart(isOpen ? moreOpen : moreClose);
        }
        else if (isOpen)
        {
            // Cleared before the call, so that a listener can register anew without being wiped.
            var waiting = onDone;
            onDone = null;
            waiting?.Invoke();
        }
        else Host.Active = false;
        lastType = wanted;
    }

    public void OnFinished()
    {
        // With scale and alpha both playing this is called twice; the first call clears the flag
        // and the second stops here.
        if (!isDoneFinish) return;
        IsPlaying = isDoneFinish = false;
        if (type == UIAnimationType.OpenDialog) onDone?.Invoke();
        else if (type == UIAnimationType.CloseDialog) Host.Active = false;
        onPlay?.Invoke(false);
        type = UIAnimationType.None;
    }
}
