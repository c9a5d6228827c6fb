/*
 * Plays a short scale and alpha motion on a list entry whenever it is enabled, and on request when
 * it goes. CheckComponent builds the tweens, from OnCreated or from an earlier PlayUIAnimation,
 * and switches the entry's PressScale off. OnFinished switches PressScale on again and, after a
 * closing, deactivates the host. By default only the opening is animated, so a closing hides the
 * entry at once.
 */
using System.Numerics;
using Engine;

/// <summary>The motion with which a list entry appears and goes: by default it pops in within 0.15 s.</summary>
[UiElement]
public class UIEffectListItem : Component
{
    public enum UIAnimationMode { None, Open, Close, Both }
    public enum UIAnimationClass { None, Scale, Alpha, Both }
    public enum UIAnimationType { None, Open, Close }

    private const float Duration = 0.15f;

    /// <summary>Which of the two animations play.</summary>
    public UIAnimationMode mode = UIAnimationMode.Open;
    public UIAnimationClass openClass = UIAnimationClass.Both;
    public UIAnimationClass closeClass = UIAnimationClass.Both;
    public TweenScale? effTweScale;
    public TweenAlpha? effTweAlpha;

    /// <summary>Further tweens that start with the opening or the closing.</summary>
    public Tween[] moreOpen = [], moreClose = [];

    [State] private UIAnimationType type, lastType;
    [State] private PressScale? butScale;
    /// <summary>
    /// inited keeps OnCreated and PlayUIAnimation from repeating the set-up; isDoneFinish is true
    /// from the start of an animation until its first tween ends.
    /// </summary>
    [State] private bool inited, isDoneFinish;

    public bool IsPlaying { get; private set; }

    protected override void OnCreated()
    {
        if (!inited) CheckComponent();
    }

    protected override void OnEnabled() => PlayUIAnimation(UIAnimationType.Open);

    protected override void OnDisabled()
    {
        // Off for the next showing, whose OnFinished switches it on again.
        if (butScale.Exists()) butScale.IsEnabled = false;
    }

    public void CheckComponent()
    {
        // Set in mode None too, because PressScale is looked up and switched off whatever the
        // mode.
        inited = true;
        if (mode != UIAnimationMode.None)
        {
            if (effTweScale is null && Uses(UIAnimationClass.Scale))
            {
                effTweScale = Host.Add<TweenScale>();
                effTweScale.curve = OpenClose.Overshoot;
                effTweScale.from = new Vector3(0.8f);
                SetUp(effTweScale);
            }
            if (effTweAlpha is null && Uses(UIAnimationClass.Alpha))
            {
                effTweAlpha = Host.Add<TweenAlpha>();
                effTweAlpha.curve = OpenClose.Fade;
                effTweAlpha.from = 0;
                SetUp(effTweAlpha);
            }
        }
        butScale = this.Get<PressScale>();
        if (butScale is not null) butScale.IsEnabled = false;

        // Both tweens report to the same OnFinished and stay off until OpenClose.Play takes them
        // up.
        void SetUp(Tween tween)
        {
            tween.IsEnabled = false;
            tween.duration = Duration;
            tween.group = 1;
            tween.SetOnFinished(OnFinished);
        }
    }

    /// <summary>
    /// Ignores mode: with mode Open and closeClass Both, an alpha tween is added even if openClass
    /// is Scale.
    /// </summary>
    private bool Uses(UIAnimationClass part) =>
        openClass == part || closeClass == part || openClass == UIAnimationClass.Both || closeClass == UIAnimationClass.Both;

    public void PlayUIAnimation(UIAnimationType wanted)
    {
        if (!inited) CheckComponent();
        if (wanted == UIAnimationType.None) return;
        bool isOpen = wanted == UIAnimationType.Open;
        if (mode == (isOpen ? UIAnimationMode.Open : UIAnimationMode.Close) || mode == UIAnimationMode.Both)
        {
            type = wanted;
            IsPlaying = isDoneFinish = true;
            // After its counterpart an animation goes on from where the element is, so that it turns back smoothly.
            bool fromStart = mode != UIAnimationMode.Both || lastType == wanted;
            var changes = isOpen ? openClass : closeClass;
            if (changes is UIAnimationClass.Scale or UIAnimationClass.Both) OpenClose.Play(effTweScale, isOpen, fromStart);
            if (changes is UIAnimationClass.Alpha or UIAnimationClass.Both) OpenClose.Play(effTweAlpha, isOpen, fromStart);
            // No finish callback is attached to these here, so IsPlaying can turn false while they
            // still run.
            OpenClose.Restart(isOpen ? moreOpen : moreClose);
        }
        else if (!isOpen)
        {
            Host.Active = false;
            // Leaves lastType alone; fromStart needs it only in mode Both, which never gets here.
            return;
        }
        lastType = wanted;
    }

    /// <summary>Whichever tween ends first completes the animation.</summary>
    public void OnFinished()
    {
        if (!isDoneFinish) return;
        IsPlaying = isDoneFinish = false;
        if (type == UIAnimationType.Close) Host.Active = false;
        type = UIAnimationType.None;
        if (butScale.Exists()) butScale.IsEnabled = true;
    }
}
