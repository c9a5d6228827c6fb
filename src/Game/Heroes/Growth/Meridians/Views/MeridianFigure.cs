namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A point of the meridians with its name. A lit one can be held to find its line on the scroll.</summary>
[UiElement]
public class MeridianPointItem : Component, IPointerDown, IPointerUp
{
    private static readonly Vector2 Beside = new(75, 0), Below = new(0, -55);

    public Text meridianName;

    /// <summary>All that shows of a lit point, and what it does at the moment of lighting.</summary>
    public SceneObject ActiveEffect;
    public TweenScale pop;
    [State] private int curIndex;

    public void SetData(MeridianData data, bool isLit, bool isMoving)
    {
        curIndex = data.Level - 1;
        Host.Rect!.AnchoredPosition = data.pos;
        meridianName.Value = data.name;
        meridianName.Host.Rect!.AnchoredPosition = data.isRight ? Beside : Below;
        var isNew = isMoving && isLit && !ActiveEffect.Active;
        ActiveEffect.Active = isLit;
        if (!isNew) return;
        pop.ResetToBeginning();
        pop.PlayForward();
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (ActiveEffect.Active) MeridianPage.instance?.OnPointItemDown(curIndex);
    }

    public void OnPointerUp(PointerEvent e) => MeridianPage.instance?.OnPointItemUp();
}

/// <summary>The line between two points, which fills with the stones of the second.</summary>
[UiElement]
public class MeridianLineItem : Component
{
    public const float SmoothTime = 0.1f;

    /// <summary>A line ends just under the rim of its points.</summary>
    private const float PointWidth = 64, LineWidthOffset = 10;

    [Own] public Slider meridianProcess;
    [State] private float targetProcess, sliderSpeed;

    public void SetData(Vector2 from, Vector2 to, float fill, bool isMoving)
    {
        var way = to - from;
        Host.Rect!.AnchoredPosition = (from + to) / 2;
        Host.Rect.Width = way.Length() - PointWidth + LineWidthOffset;
        Host.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        targetProcess = fill;
        if (!isMoving) meridianProcess.Value = fill;
    }

    protected override void OnFrame()
    {
        var now = meridianProcess.Value;
        if (now == targetProcess) return;
        meridianProcess.Value = MathF.Abs(now - targetProcess) < 0.01f
            ? targetProcess
            : Smoothing.Damp(now, targetProcess, ref sliderSpeed, SmoothTime, Clock.Delta);
    }
}
