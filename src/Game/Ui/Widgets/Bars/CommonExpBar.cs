using Engine;

/// <summary>Eases a bar of experience towards a new fill. Values are shares of the level's experience.</summary>
[UiElement]
public class CommonExpBar : Component
{
    private const float Near = 0.01f, DefaultTime = 0.1f;

    [Own] public Slider bar;
    [State] private float nowExp = 1, targetExp, refSpeed, animationTime = DefaultTime;

    /// <summary>It has been given a value since it last appeared.</summary>
    [State] private bool isInit;

    /// <summary>Jumps to a value.</summary>
    /// <param name="time">How long later moves take, about.</param>
    public void Init(float lv, float exp, float time)
    {
        targetExp = nowExp = exp;
        animationTime = time;
        isInit = true;
        bar.Value = exp;
    }

    /// <summary>Moves to a value; the first one after the bar has appeared is shown at once.</summary>
    public void SetTarget(float lv, float exp)
    {
        if (!Host.ActiveInTree) return;
        if (!isInit) Init(lv, exp, DefaultTime);
        else targetExp = exp;
    }

    protected override void OnFrame()
    {
        if (!isInit || nowExp == targetExp) return;
        nowExp = Smoothing.Damp(nowExp, targetExp, ref refSpeed, animationTime, Clock.Delta);
        if (MathF.Abs(nowExp - targetExp) < Near) nowExp = targetExp;
        // What goes beyond a level begins anew, but a full bar is drawn full.
        bar.Value = targetExp == 1 ? 1 : nowExp % 1;
    }

    /// <summary>A move that is cut short ends where it was going.</summary>
    protected override void OnDisabled()
    {
        if (isInit && nowExp != targetExp) bar.Value = targetExp == 1 ? 1 : targetExp % 1;
        isInit = false;
    }
}
