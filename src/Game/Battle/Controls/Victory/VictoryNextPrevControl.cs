namespace GameUI;

using Engine;

/// <summary>Pages side by side, turned by two buttons or by a quick swipe.</summary>
public class VictoryNextPrevControl : Component
{
    public SceneObject? LeftBtn, RightBtn;
    public MoveLRControl[] nextPrevControl = [];

    /// <summary>Shown from the start.</summary>
    public SceneObject[] displayObject = [];
    public int curIndex, maxIndex;

    /// <summary>A swipe counts from this many times <see cref="sliderFactor"/> screens a second.</summary>
    public float moveSpeed = 0.3f, sliderFactor = 4;

    [State] private bool isDown;
    [State] private float downX;
    [State] private double mDownTime;

    protected override void OnStarted()
    {
        foreach (var page in nextPrevControl) page.SetInit();
        foreach (var part in displayObject) part.Active = true;
    }

    /// <param name="goLeft">The pages go left, so the next one comes.</param>
    public void SetLeftOrRight(bool goLeft)
    {
        if (goLeft ? curIndex >= maxIndex : curIndex <= 0) return;
        foreach (var page in nextPrevControl) page.Shift(goLeft);
        curIndex += goLeft ? 1 : -1;
        LeftBtn.SetShown(curIndex > 0);
        RightBtn.SetShown(curIndex < maxIndex);
    }

    protected override void OnFrame()
    {
        if (Input.IsPointerPressed)
        {
            isDown = Array.TrueForAll(nextPrevControl, static page => page.IsStop);
            downX = Input.Pointer.X;
            mDownTime = Clock.GameTime;
        }
        if (!isDown || !Input.IsPointerReleased) return;
        isDown = false;
        float moved = (Input.Pointer.X - downX) / (Screen.Width * sliderFactor);
        if (MathF.Abs(moved) > Math.Max(0.01, moveSpeed * (Clock.GameTime - mDownTime))) SetLeftOrRight(moved < 0);
    }
}

/// <summary>One of those pages.</summary>
public class MoveLRControl : Component
{
    /// <summary>How far aside it stands while another is seen.</summary>
    public float offsetX = 2000;
    public float smoothTime = 0.5f;

    /// <summary>Its place seen from the page in view: below 0 to the left.</summary>
    public int curDirect;

    [State] private float speed;

    [State] public bool IsStop { get; private set; } = true;

    private float Goal => Math.Sign(curDirect) * offsetX;

    public void SetInit()
    {
        if (curDirect != 0)
        {
            Host.LocalPosition = new(Goal, 0, 0);
            Host.Active = true;
        }
    }

    public void Shift(bool goLeft)
    {
        curDirect += goLeft ? -1 : 1;
        IsStop = false;
    }

    protected override void OnFrame()
    {
        if (IsStop) return;
        float x = Smoothing.Damp(Host.LocalPosition.X, Goal, ref speed, smoothTime, Clock.Delta);
        IsStop = MathF.Abs(x - Goal) < 0.5f;
        Host.LocalPosition = new(IsStop ? Goal : x, 0, 0);
    }
}
