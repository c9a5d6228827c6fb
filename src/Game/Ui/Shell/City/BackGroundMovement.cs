namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// The main city behind the main screen. The player drags it sideways and taps its buildings; a flat picture takes its
/// place while anything covers the main screen. Positions run from 0, the left end, to 1.
/// </summary>
public partial class BackGroundMovement : Component
{
    private const float OpeningSeconds = 1.6f;

    public static BackGroundMovement? instance => Newest.Of<BackGroundMovement>();

    /// <summary>Where the city was left; a new copy of it opens there.</summary>
    private static float cachedPosition = -1;

    public ParallaxLayerDef[] Layers = [];
    public Camera? BgCamera;

    /// <summary>Points of the scene that reach the edges of the screen at the two ends.</summary>
    public SceneObject? LeftAchor, RightAnchor, TVLeftAnchor, TVRightAnchor;
    public SceneObject? tipParentTF, tipPos, tipObject;

    /// <summary>The place that the city moves to.</summary>
    public float Position = 0.5f;

    /// <summary>Position units a second on the way to a building.</summary>
    public float SetMoveSpeed = 1.5f;
    public SceneObject? menuBG, effMenu;

    /// <summary>The opening.</summary>
    public Tween[] Twns = [];

    /// <summary>Buildings that others scroll to by name.</summary>
    public SceneObject[] MenuLists = [];

    private readonly Dictionary<string, SceneObject> menus = [];
    [State] private float currentPosition, leftBound, rightBound;
    [State] private bool setPos, isOpening;
    private Action? onDone;

    /// <summary>Called whenever an opening has ended; whoever waits for it adds himself and leaves again.</summary>
    public Action? TweenOnDone;

    /// <summary>The opening has been played since it was last asked for.</summary>
    [State] public bool IsTweenPlayed { get; set; }

    public float CurrentPosition => currentPosition;

    protected override void OnCreated()
    {
        foreach (var def in Layers) def.Layer.Def = def;
        if (Client.Config.IsTVMode)
        {
            LeftAchor = TVLeftAnchor;
            RightAnchor = TVRightAnchor;
        }
        foreach (var menu in MenuLists) menus[menu.Name] = menu;
        if (cachedPosition < 0) cachedPosition = Position;
        else Position = cachedPosition;
        currentPosition = Position;
    }

    protected override void OnStarted()
    {
        if (AdjustBoundByScreen()) SetBackGroundPosition(currentPosition);
    }

    protected override void OnDestroyed()
    {
        if (instance == this && cachedPosition >= 0) cachedPosition = Position;
    }

    protected override void OnFrame()
    {
        Host.LocalPosition = Vector3.Zero;
        if (MathF.Abs(Position - currentPosition) > 0.0001f)
        {
            currentPosition = setPos
                ? Smoothing.Towards(currentPosition, Position, SetMoveSpeed * Clock.RealDelta)
                : Smoothing.Damp(currentPosition, Position, ref velocity, isButtonDown ? SmoothTime : InertiaTime, Clock.RealDelta);
            SetBackGroundPosition(currentPosition);
        }
        else Arrive();

        if (!IsCityVisible)
        {
            isButtonDown = isMoving = false;
            if (Client.Inited) ShowMenuBG(true);
            else HideCity();
            return;
        }
        ShowMenuBG(false);
        if (!setPos) FollowPointer();
    }

    private void Arrive()
    {
        velocity = 0;
        setPos = false;
        if (currentPosition != Position)
        {
            currentPosition = Position;
            SetBackGroundPosition(currentPosition);
        }
        if (onDone is null) return;
        var done = onDone;
        onDone = null;
        done();
    }

    /// <summary>The main screen is up with nothing over it.</summary>
    private static bool IsCityVisible =>
        MenuBackGroundCamera.instance.Exists() && MainUICamera.instance?.UICamera is { IsEnabled: true }
        && UI.Dialog is { CurrentMenu: UIType.Dialog_MainMenu_Main, CurrentDialog: UIType.None };

    public void SetPosition(float position, bool instant, Action? onDone = null)
    {
        Position = Math.Clamp(position, 0, 1);
        Go(instant, onDone);
    }

    private void Go(bool instant, Action? onDone)
    {
        if (instant)
        {
            currentPosition = Position;
            SetBackGroundPosition(currentPosition);
            onDone?.Invoke();
            return;
        }
        setPos = true;
        this.onDone += onDone;
    }

    /// <summary>Scrolls a point of the city into the middle. Returns how long others should wait for it.</summary>
    public float SetPositionByTarget(SceneObject target, bool instant, Action? onDone = null)
    {
        if (!IsTweenPlayed)
        {
            // Nothing moves before the opening; whoever waits for the way must not wait for ever.
            onDone?.Invoke();
            return 0;
        }
        float speed = target.Parent?.GetAbove<ParallaxLayer>()?.Def?.Speed ?? 1;
        if (currentPosition != Position) Position = currentPosition;
        MoveByDistance(Host.PointToLocal(target.Position).X / speed);
        float way = MathF.Abs(currentPosition - Position);
        Go(instant, onDone);
        return instant ? 0 : way / speed;
    }

    public void SetTargetPostionByName(string name)
    {
        if (menus.TryGetValue(name, out var target)) SetPositionByTarget(target, instant: true);
        else Log.Error("Func Name Not Found : " + name);
    }

    public void MoveByDistance(float distance)
    {
        float range = rightBound - leftBound;
        if (range != 0) Position = Math.Clamp(Position + distance / range, 0, 1);
    }

    public void SetBackGroundPosition(float position)
    {
        position = Math.Clamp(position, 0, 1);
        foreach (var def in Layers) def.Layer.SetPosition(leftBound, rightBound, position, def.Speed);
    }

    /// <summary>Works out how far the city can be scrolled on this screen. True when that changed.</summary>
    public bool AdjustBoundByScreen()
    {
        if (!LeftAchor.Exists() || !RightAnchor.Exists() || !BgCamera.Exists()) return false;
        float left = LeftAchor.LocalPosition.X - Host.PointToLocal(BgCamera.ScreenToWorld(Vector3.Zero)).X;
        float right = RightAnchor.LocalPosition.X - Host.PointToLocal(BgCamera.ScreenToWorld(new(Screen.Width, 0, 0))).X;
        if (left == leftBound && right == rightBound) return false;
        leftBound = left;
        rightBound = right;
        return true;
    }

    /// <summary>Plays the opening unless it has been played.</summary>
    /// <param name="onDone">At the end of its first frame.</param>
    public void TweenStartPlay(Action? onDone)
    {
        if (IsTweenPlayed) return;
        if (isOpening)
        {
            onDone?.Invoke();
            return;
        }
        if (UIInfo.IsFirstEnterMain && !Client.Script.IsScriptRunning)
        {
            AudioController.Instance?.PlayUISfx("Music_Noise");
            UIInfo.IsFirstEnterMain = false;
        }
        this.StartRoutine(Play(onDone));
    }

    private IEnumerator Play(Action? onDone)
    {
        isOpening = true;
        SetPosition(0.5f, instant: true);
        OpenClose.Restart(Twns);
        yield return Wait.FrameEnd;
        onDone?.Invoke();
        yield return Wait.Seconds(OpeningSeconds);
        TweensFinished();
    }

    public void TweensFinished()
    {
        isOpening = false;
        IsTweenPlayed = true;
        TweenOnDone?.Invoke();
        MainUICamera.instance?.EnableTouchUI(true);
    }

    /// <summary>The opening begins as soon as the main screen is shown.</summary>
    public void OnShow(UIStack last, UIStack now)
    {
        if (now.Menu == UIType.Dialog_MainMenu_Main) TweenStartPlay(null);
    }

    public void ShowMenuBG(bool isShow)
    {
        menuBG.SetShown(isShow);
        // The flat picture is one of the city, so the city has to stay until it is taken. Behind other menus and fights there is neither.
        bool isWanted = !isShow || menuBG is { ActiveInTree: true } && menuBG.Get<CityPicture>() is { IsTaken: false };
        ShowAll(isWanted);
        effMenu.SetShown(isWanted);
    }

    /// <summary>Before the game other screens cover everything, and drawing the city for the first time takes long.</summary>
    private void HideCity()
    {
        menuBG.SetShown(false);
        effMenu.SetShown(false);
        ShowAll(false);
    }

    public void ShowAll(bool isShow)
    {
        foreach (var def in Layers) def.Layer.Host.Active = isShow;
    }

    public void HideTipObject() => tipObject.SetShown(false);
}
