/*
 * Runs a short notice that compares the yields per minute of two campaign levels. Show fills in
 * the texts, folds the button group and starts Pass, which waits, slides the tip in, and takes it
 * away again. The group's earlier state is kept in isShowAdv until Unfold gives it back, either at
 * the end of Pass or when the tip is disabled early.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>Slides in on a new level, and tells for a moment how much more it pays than the last.</summary>
[UiElement]
public class SmallHookTip : Component
{
    private const float SecondsBefore = 1, SecondsShown = 3;

    public Text txtTitle;
    public ValueTable rates;
    [Own] public TweenPosition tweenPosition;
    [Own] public TweenCanvasGroupAlpha tweenAlpha;

    /// <summary>Its group is folded while the tip is up.</summary>
    public AdvLeftButton advLeftButton;
    [State] private bool isShowAdv;

    public void Show(CampaignInfo lastInfo, CampaignInfo nowInfo)
    {
        var (last, now) = (lastInfo.Data, nowInfo.Data);
        Host.Active = true;
        // Or-ed, because a second Show during the first finds the group already folded and would
        // otherwise forget that it had been open.
        isShowAdv |= advLeftButton.Value;
        advLeftButton.Value = false;
        txtTitle.Value = now.MapName;
        rates.Show(
        [
            ("金币", $"{last.GoldPerMinute}", $"{now.GoldPerMinute}/分钟"),
            ("经验", $"{last.PlayerExpPerMinute}", $"{now.PlayerExpPerMinute}/分钟"),
            ("活力", $"{last.StaminaPerMinute}", $"{now.StaminaPerMinute}/分钟"),
        ]);
        this.StopRoutines();
        this.StartRoutine(Pass());
    }

    private IEnumerator Pass()
    {
        // The host has to be active for the routine to run, so the tip is hidden by its alpha
        // until loading and the first wait are over.
        tweenAlpha.Host.Get<CanvasGroup>()!.alpha = 0;
        while (LoadingBar.IsShowing) yield return null;
        yield return Wait.Seconds(SecondsBefore);
        OpenClose.Restart(tweenPosition, tweenAlpha);
        yield return Wait.Seconds(SecondsShown);
        Unfold();
        tweenPosition.PlayReverse();
        tweenAlpha.PlayReverse();
        yield return Wait.Seconds(tweenAlpha.duration);
        Host.Active = false;
    }

    private void Unfold()
    {
        // Opens the group only if Show had found it open. Clearing the flag afterwards makes a
        // second call harmless, such as the one from OnDisabled after Pass has ended.
        if (isShowAdv) advLeftButton.Value = true;
        isShowAdv = false;
    }

    protected override void OnDisabled()
    {
        Unfold();
        Host.Active = false;
    }
}
