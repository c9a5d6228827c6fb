/*
 * Folds a group of buttons away and brings it out again. SetMenuEffect sends the new state as an
 * event, passes it to the enabled buttons and then plays the group's own tweens. Each
 * TopRightItemEffect fades and moves itself and sets from its alpha whether it takes the pointer.
 * Open and Close are animated, while InitOpen and InitClose jump straight to the end.
 */
namespace GameUI;

using Engine;
using GameClient;

public enum TopRightButtonEffect { None, Open, Close, InitOpen, InitClose }

/// <summary>A group of buttons that folds away and comes out again.</summary>
public class TopRightMenuEffect : Component
{
    public TopRightItemEffect[] buttons = [];
    public TweenHeight? tweLine;
    public TweenWidth? tweBar;
    public TweenRotation? tweButton;

    public void SetMenuEffect(TopRightButtonEffect type)
    {
        Client.EventMgr.SendEvent(EventEnum.UI_OpenTopRightButton, type);
        foreach (var button in buttons)
            if (button.IsEnabled) button.SetNowType(type);
        // The Init states and None stop here, so the line, the bar and the button stay as they
        // are.
        if (type is not (TopRightButtonEffect.Open or TopRightButtonEffect.Close)) return;
        bool isOpen = type == TopRightButtonEffect.Open;
        // These tweens get true for opening, whereas those of the single buttons get true for
        // closing.
        tweLine?.Play(isOpen);
        tweButton?.Play(isOpen);
        tweBar?.Play(isOpen);
    }
}

/// <summary>One button of such a group. It takes no pointer until it is nearly out.</summary>
public class TopRightItemEffect : Component
{
    private const float Opaque = 0.95f;

    private CanvasGroup groButton = null!;
    private TweenCanvasGroupAlpha tweCanAlpha = null!;
    private TweenPosition twePos = null!;

    protected override void OnCreated()
    {
        groButton = Host.GetOrAdd<CanvasGroup>();
        // Both tweens have to be there: they are used later without a null check.
        tweCanAlpha = this.Get<TweenCanvasGroupAlpha>()!;
        twePos = this.Get<TweenPosition>()!;
        tweCanAlpha.AddOnFinished(OnFaded);
    }

    /// <summary>
    /// Judged only when a fade ends or a state is set at once, so a folding button takes the
    /// pointer until its fade is over.
    /// </summary>
    private void OnFaded() => groButton.blocksPointer = groButton.interactable = tweCanAlpha.value >= Opaque;

    /// <summary>The tweens are drawn from open to folded.</summary>
    public void SetNowType(TopRightButtonEffect type)
    {
        switch (type)
        {
            case TopRightButtonEffect.Open or TopRightButtonEffect.Close:
                tweCanAlpha.Play(type == TopRightButtonEffect.Close);
                twePos.Play(type == TopRightButtonEffect.Close);
                break;
            case TopRightButtonEffect.InitOpen or TopRightButtonEffect.InitClose:
                foreach (var tween in (Tween[])[tweCanAlpha, twePos])
                {
                    // Factor 0 is the open end and 1 the folded one. Sampling applies it at once,
                    // and disabling the tween stops a run that would move the button on.
                    tween.Factor = type == TopRightButtonEffect.InitOpen ? 0 : 1;
                    tween.Sample(tween.Factor, isFinished: true);
                    tween.IsEnabled = false;
                }
                // Brings the pointer state in line with the alpha just set.
                OnFaded();
                break;
        }
    }
}
