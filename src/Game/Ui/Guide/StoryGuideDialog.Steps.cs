/*
 * Decides what a tap does while a guide step runs, and moves the dark hole. PrepareTaps, called
 * last by SetData, chooses between a tap anywhere, words followed by a finger, and a finger alone.
 * The first two go through Click and OnDone, the third counts as done at once. isDone is the
 * shared switch: until it is set, OnFrame leaves the hole where it is.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>From typing to pointing: what a tap does at each moment of a step.</summary>
public partial class StoryGuideDialog
{
    private void PrepareTaps(HelpParams step)
    {
        ClickBG.Host.Active = true;
        // Tested first, so HideFinger wins when OnlyFinger is set as well.
        if (step.HideFinger)
        {
            ClickBG.Clear();
            darkHole.Host.Active = false;
            ClickBG.ActClick = Click;
            return;
        }
        fingerClick.Clear();
        if (!step.OnlyFinger)
        {
            fingerClick.ActClick = Click;
            return;
        }
        ClickBG.Host.Active = false;
        // No words are typed here, so OnDone will not come: the step is marked done and the finger
        // placed at once, which also lets OnFrame narrow the hole.
        isDone = true;
        fingerClick.ActClick = () =>
        {
            step.Next?.Invoke();
            UI.Help.CloseUI();
        };
        SetFingerPos();
    }

    public void SetFingerPos()
    {
        if (param is not { } step) return;
        if (Client.Config.IsTVMode) tempFocus.SetShown(step.HideFinger);
        fingerEffect.SetShown(!step.hideFingerEffect);
        ClickBG.Host.Active = step.HideFinger;
        if (step.HideFinger)
        {
            fingerClick.Host.Active = false;
            return;
        }
        if (step.isAutoLocation)
        {
            traFinger.Rect!.Size = new(step.FingerSize);
            Follow(updatePos, step);
        }
        else
        {
            // A follower left running from an earlier step would pull the finger off its fixed
            // place in the next frame.
            updatePos.IsEnabled = false;
            Anchor(traFinger, step.ClickAnchor, step.ClickPosition);
        }
        traFinger.LocalScale = traFinger.LocalScale with { X = step.IsReverseFinger ? -1 : 1 };
        fingerClick.Host.Active = true;
        if (Client.Config.IsTVMode) FocusManager.Ins.Focus(fingerFocus);
    }

    /// <summary>The first tap completes the words and brings the finger, the next one goes on.</summary>
    public void Click()
    {
        if (isDone)
        {
            param?.Next?.Invoke();
            return;
        }
        if ((Left.WriterEffect.isActive ? Left : Right.WriterEffect.isActive ? Right : null) is not { } typing) return;
        typing.WriterEffect.Finish();
        OnDone();
    }

    /// <summary>All words are there.</summary>
    public void OnDone()
    {
        isDone = true;
        if (param is { HideFinger: false }) darkHole.Host.Active = true;
        SetFingerPos();
    }

    protected override void OnFrame()
    {
        if (!isDone) return;
        targetPos = Smoothing.Between(targetPos, traFinger.Position, Math.Clamp(Clock.RealDelta * modifyRadiusSpeed * 10, 0, 1));
        // Covers a share of the remaining way: with the default values and a Delta of 0.1 the
        // share is 0.2, so 1000 becomes 840, then 712. The clamp keeps a long frame from
        // overshooting.
        radius += (radiusTarget - radius) * Math.Clamp(Clock.Delta * modifyRadiusSpeed, 0, 1);
        // The hole is drawn in pixels, the radius for the design size.
        darkHole.SetByWorld(targetPos, new Vector2(radius * Screen.Height / MainUICamera.instance!.UIHeight));
    }

    private void FocusForTv()
    {
        bool isTv = Client.Config.IsTVMode;
        tempFocus.SetShown(isTv);
        if (!isTv || !tempFocus.Exists()) return;
        FocusManager.Ins.Focus(tempFocus);
        UI.Focus.SetClickEnable(true);
        FocusFingerTip.Show(tempFocus);
    }
}
