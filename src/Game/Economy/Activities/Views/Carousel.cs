namespace GameUI;

using Engine;
using GameClient;

/// <summary>A place where pictures take turns, with a dot for each. A swipe turns them by hand; on television nothing turns by itself.</summary>
[UiElement]
public class Carousel : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const float TurnTime = 3, FadeTime = 0.25f;

    /// <summary>The way in pixels from which a press is a swipe, not a tap.</summary>
    public float swipeLength = 100;

    /// <summary>Seconds for which a press holds the turning up; 0 for good.</summary>
    public float pauseTime;
    public CanvasGroup slide;
    public SceneObject goBottom;
    public Image goPoint;

    [State] private int length;
    [State] private Action<int>? onShow, onTap;

    [State] public int ShowIndex { get; private set; }

    /// <summary>Begins to turn, from the picture at which it stood.</summary>
    /// <param name="show">Draws the picture of an index.</param>
    public void SetData(int count, Action<int> show, Action<int> tap)
    {
        length = count;
        onShow = show;
        onTap = tap;
        Turn(0);
    }

    public void Turn(int steps)
    {
        ShowPicByIndex(ShowIndex + steps);
        if (steps != 0) slide.alpha = 0.3f;
        StartShowPics(TurnTime);
    }

    public void StopShowPics() => this.CancelDelay();

    public void OnPointerDown(PointerEvent e)
    {
        if (pauseTime > 0) StartShowPics(pauseTime);
        else StopShowPics();
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (IsSwipe(e)) Turn(e.Position.X < e.PressPosition.X ? 1 : -1);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (length > 0 && !IsSwipe(e)) onTap?.Invoke(ShowIndex);
    }

    protected override void OnDisabled() => StopShowPics();

    protected override void OnFrame()
    {
        if (slide.alpha < 1) slide.alpha = MathF.Min(1, slide.alpha + Clock.RealDelta / FadeTime);
    }

    private bool IsSwipe(PointerEvent e) => MathF.Abs(e.Position.X - e.PressPosition.X) >= swipeLength;

    private void StartShowPics(float wait)
    {
        StopShowPics();
        if (length > 1 && !Client.Config.IsTVMode) this.Delay(ShowPics, wait);
    }

    private void ShowPics() => Turn(1);

    private void ShowPicByIndex(int index)
    {
        if (length == 0) return;
        ShowIndex = index >= length ? 0 : index < 0 ? length - 1 : index;
        goBottom.ShowCopies(goPoint, Enumerable.Range(0, length),
            (dot, at) => dot.Sprite = AtlasManager.GetSprite(at == ShowIndex ? "Frame_BG_Point" : "Frame_BG_Point1"));
        onShow?.Invoke(ShowIndex);
    }
}
