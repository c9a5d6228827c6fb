namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// A finger that points at something, with its words. Where it follows a target, all the rest of the screen is dark. It shows the way and holds nobody up:
/// every press goes through it to what lies below. The first one is told to whoever leads the player: as the next step on the target, elsewhere as a skip.
/// </summary>
public class HelpFingerTip : HelpUI
{
    /// <summary>Design pixels: between a control and the edge of its hole, between that and the words, and how far the finger reaches from its tip.</summary>
    private const float Rim = 10, Gap = 36, Finger = 140;

    private const float SmallestHole = 120;

    /// <summary>A larger one isn't a control but the ground of a screen.</summary>
    private const float LargestControl = 1080 * 700;

    private static readonly Vector3 CameraPos = new(0, 4, 18);
    private static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_FingerTip, ["UI/Help/HelpFingerTip"]);

    public static HelpFingerTip? Ins => Newest.Of<HelpFingerTip>();

    public SceneObject traContent;
    public BaseStoryContent speaker;
    public UpdatePosition updateFinger;
    public UpdateDarkHolePosition updateHole;
    private HelpParams? param;

    /// <summary>A remote control has moved the focus from where the finger put it.</summary>
    [State] private bool hasMoved;

    /// <summary>What it points at now.</summary>
    public SceneObject? Target =>
        UI.Help.CurrentHelp == UIType.Help_FingerTip && param is { isAutoLocation: true, traTarget: var target } && target.Exists() ? target : null;

    public static void Show(HelpParams param) => UI.Help.ShowUI<HelpFingerTip>(ThisInfo, tip => tip.UpdateParam(param));

    /// <summary>The first control of a name or text that can be pressed now, or building of the city that has it on its sign.</summary>
    /// <param name="name">As <see cref="ShownElements.Find"/> takes it.</param>
    public static SceneObject? FindControl(string name) => ShownElements.Find(name).Select(ControlOf).FirstOrDefault(static control => control is not null);

    /// <summary>The button around a text, for instance. None that a remote control can't choose.</summary>
    private static SceneObject? ControlOf(SceneObject element)
    {
        if (ShownElements.Reach(element) is null && ShownElements.BodyOf(element) is null) return null;
        var control = UiInput.ClickTaker(element) is { Rect: { } rect } taker && rect.Width * rect.Height < LargestControl ? taker : element;
        return !Client.Config.IsTVMode || FocusOf(control) is not null ? control : null;
    }

    public void UpdateParam(HelpParams param) => this.param = param;

    public override void SetData()
    {
        base.SetData();
        if (param is null) return;
        traContent.Rect!.Pivot = param.ShowAnchor;
        traContent.LocalPosition = param.ShowPosition;
        speaker.Host.Active = !string.IsNullOrEmpty(param.Content);
        if (speaker.Host.Active) speaker.ShowContent(param, isPlayTween: true, CameraPos);
        updateFinger.IsEnabled = updateHole.Host.Active = Target is not null;
        if (Target is not { } target) return;
        if (ShownElements.BodyOf(target) is { } building) BackGroundMovement.instance?.SetPositionByTarget(building, instant: false);
        hasMoved = false;
        Follow(target);
    }

    private static FocusItem? FocusOf(SceneObject target) =>
        ShownElements.BodyOf(target)?.AllBelow<FocusItem>().FirstOrDefault() ?? target.GetAbove<FocusItem>() ?? target.GetBelow<FocusItem>();

    protected override void OnFrame()
    {
        if (Target is not { } target) return;
        if (!target.ActiveInTree) Leave(isFollowed: true);
        else if (Input.IsPointerPressed) Leave(IsWithinHole(Input.Pointer, target));
        else if (Input.IsPressed(Key.Confirm) || Input.IsPressed(Key.PadConfirm)) Leave(FocusManager.Ins.CurrentFocusItem == FocusOf(target));
        else if (Input.IsPressed(Key.Escape) || Input.IsPressed(Key.PadBack)) Leave(isFollowed: false);
        else Follow(target);
        hasMoved |= Array.Exists(Arrows, Input.IsPressed);
    }

    private void Leave(bool isFollowed) => (isFollowed ? param!.Next : param!.SkipDialog)?.Invoke();

    private bool IsWithinHole(Vector2 pixel, SceneObject target) =>
        ShownElements.Middle(target) is { } middle && Vector2.Abs(pixel - middle) is var way && way.X <= updateHole.ve2.X / 2 && way.Y <= updateHole.ve2.Y / 2;

    /// <summary>The finger comes from the side that has room for it, and the words stand clear of both.</summary>
    private void Follow(SceneObject target)
    {
        float scale = MainUICamera.instance!.UIHeight / Screen.Height;
        var size = Vector2.Max(ShownElements.SizeOf(target) * scale + new Vector2(Rim * 2), new(SmallestHole));
        var screen = new Vector2(MainUICamera.instance.UIWidth, MainUICamera.instance.UIHeight) / 2;
        var at = Host.PointToLocal(UpdatePosition.PlaceInUi(target)).AsVector2();
        bool isLow = at.Y - Finger < -screen.Y, isRight = at.X + Finger > screen.X;
        float top = at.Y + MathF.Max(size.Y / 2, isLow ? Finger : 0), bottom = at.Y - MathF.Max(size.Y / 2, isLow ? 0 : Finger);
        var words = traContent.Rect!;
        float room = words.Height / 2 + Gap;
        words.Pivot = new(0.5f);
        // As far to the side as the target, where the screen is wide enough for that.
        float aside = MathF.Max(0, screen.X - words.Width / 2 - Gap);
        // Below it if they fit there, since a screen says above its buttons what they are about.
        bool isAbove = bottom - room * 2 < -screen.Y && screen.Y - top > bottom + screen.Y;
        traContent.LocalPosition = new(Math.Clamp(at.X, -aside, aside), isAbove ? top + room : bottom - room, 0);
        updateHole.UpdatePosition(target, size / scale);
        updateFinger.TargetTra = target;
        updateFinger.Host.LocalScale = new(isRight ? -1 : 1, isLow ? -1 : 1, 1);
        // A list that still fills takes the focus for itself.
        if (Client.Config.IsTVMode && !hasMoved) FocusManager.Ins.Focus(FocusOf(target));
    }
}
