/*
 * Runs one guide step: a speaker's words or only a finger, with a dark mask whose hole closes in
 * on the finger. Show stores the step through UpdateParam, and SetData lays it out: focus first,
 * then words or hole, and the taps last. A step with Press also gets a tap area that follows the
 * target and hands presses on. Both ways of hiding go through Forget, which drops the step and its
 * done mark.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// A step of the guide: words, a finger that points, and a dark screen whose hole narrows onto what is to be pressed.
/// </summary>
public partial class StoryGuideDialog : HelpUI
{
    private const float WidestHole = 1000;
    private static readonly Vector3 CameraPos = new(0, 4, 18);

    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_StoryGuide, ["UI/Help/StoryGuideDialog"]);

    public static StoryGuideDialog? Ins => Newest.Of<StoryGuideDialog>();
    private static bool isPlayTween;

    public BaseStoryContent Left, Right;

    /// <summary>The words and the finger.</summary>
    public SceneObject traWord, traFinger;

    /// <summary>Areas for taps: on the finger, anywhere, and over a control whose presses are handed on.</summary>
    public HelpOnClick fingerClick, ClickBG, tutorialClick;
    public UpdatePosition updateTutorialPos, updatePos;
    public DarkHole darkHole;
    public SceneObject? fingerEffect;

    /// <summary>What a remote control confirms: the finger, and the words before it comes.</summary>
    public FocusItem? fingerFocus, tempFocus;

    public float radius = 10, radiusTarget = 200, modifyRadiusSpeed = 2;
    [State] private Vector3 targetPos;
    [State] private bool isDone;
    private HelpParams? param;

    public static void Show(HelpParams param)
    {
        if (UI.Dialog.CurrentDialog is UIType.Dialog_TeamUp or UIType.Dialog_Notice) UI.Dialog.CloseUI();
        // Only a step that follows a line of plain talk keeps its speaker standing.
        isPlayTween = UI.Help.CurrentHelp != UIType.Help_Story;
        UI.Help.ShowUI<StoryGuideDialog>(ThisInfo, dialog => dialog.UpdateParam(param));
    }

    public override void ShowUI()
    {
        base.ShowUI();
        ChatButtonTip.Close();
        MailListName.instance?.Close();
        if (MainUICamera.instance is { IsEnableTouchUI: false } main) main.EnableTouchUI(true);
    }

    public override void HideUI()
    {
        Forget();
        base.HideUI();
    }

    public override void HideUI(BaseUI other)
    {
        Forget();
        base.HideUI(other);
    }

    /// <summary>
    /// With isDone cleared OnFrame stops moving the hole, and with param null SetFingerPos returns
    /// at once.
    /// </summary>
    private void Forget()
    {
        param = null;
        isDone = false;
        tutorialClick.Host.Active = false;
        fingerEffect.SetShown(true);
    }

    public void UpdateParam(HelpParams param)
    {
        // Cleared together with the change of step, or a tap before SetData could run the new
        // step's Next with its words unread.
        isDone = false;
        this.param = param;
    }

    public override void SetData()
    {
        base.SetData();
        if (param is not { } step) return;
        // Must precede PrepareTaps: for a step with only a finger, that call moves the focus to
        // the finger, and this one would take it back.
        FocusForTv();
        Left.Host.Active = Right.Host.Active = fingerClick.Host.Active = darkHole.Host.Active = false;
        if (step.OnlyFinger) ShowHoleAlone(step);
        else ShowWords(step);
        // Press alone decides: Release, Enter or Exit without it are not handed on.
        if (step.Press is not null) HandPressesOn(step);
        radius = WidestHole;
        targetPos = MainUICamera.instance?.UICamera?.ScreenToWorld(Vector3.Zero) ?? Vector3.Zero;
        PrepareTaps(step);
    }

    private void ShowHoleAlone(HelpParams step)
    {
        if (!string.IsNullOrEmpty(step.AudioName)) AudioController.Instance?.PlayGuideAudio(step.AudioName);
        darkHole.Host.Active = true;
    }

    private void ShowWords(HelpParams step)
    {
        Anchor(traWord, step.ShowAnchor, step.ShowPosition);
        // The pivot equals the anchor: with (1, 0) the panel's own corner (1, 0) is placed
        // relative to the same corner of its parent, so longer words grow away from that corner.
        traWord.Rect!.Pivot = step.ShowAnchor;
        isDone = false;
        var (speaker, other) = step.isLeft ? (Left, Right) : (Right, Left);
        speaker.WriterEffect.OnDone.Set(OnDone);
        // Dropped before Finish below, or ending the other side's old words would call OnDone and
        // mark this step done too early.
        other.WriterEffect.OnDone.Set(null);
        speaker.Host.Active = true;
        other.WriterEffect.Finish();
        speaker.ShowContent(step, isPlayTween, CameraPos);
    }

    private void HandPressesOn(HelpParams step)
    {
        tutorialClick.Host.Active = true;
        tutorialClick.ActPress = step.Press;
        tutorialClick.ActRelease = step.Release;
        tutorialClick.ActEnter = step.Enter;
        tutorialClick.ActExit = step.Exit;
        Follow(updateTutorialPos, step);
    }

    private static void Follow(UpdatePosition follower, HelpParams step)
    {
        // The offset goes first, because setting TargetTra places the follower at once and already
        // adds vecPlus.
        follower.vecPlus = step.vecTargetPlus;
        follower.TargetTra = step.traTarget;
        follower.IsEnabled = true;
    }

    private static void Anchor(SceneObject o, Vector2 anchor, Vector3 place)
    {
        var rect = o.Rect!;
        rect.AnchorMin = rect.AnchorMax = anchor;
        rect.AnchoredPosition = new(place.X, place.Y);
    }
}
