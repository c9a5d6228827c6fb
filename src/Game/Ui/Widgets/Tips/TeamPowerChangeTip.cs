/*
 * Shows a change of battle power as a number with an arrow, then fades and hides itself. Show adds
 * up the changes of one frame in Total and passes the sum to SetText, which resets the timer and
 * restarts the tweens. OnFrame counts the timer down and switches the host off.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using NorPlugin.UI;

/// <summary>Flashes by how much the battle power of the line-up has changed.</summary>
public class TeamPowerChangeTip : TipUI
{
    private const float Seconds = 2, Rise = 80;

    public const string ITEM_NAME = "UI/Tip/TeamPowerChangeTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_TeamPowerChange, [ITEM_NAME]);

    public CanvasGroup Group;
    public SceneObject goUpArrow, goDownArrow;
    public Text txtValueChanged;
    public TweenScale twnScale, twnScaleValue;
    public TweenPosition twnPosValue, twnPosUpArrow, twnPosDownArrow;
    [State] private float showTime = Seconds;
    [State] private long frame;
    [State] private int change;

    public static void Show(int valueChanged) => UI.Tip.ShowUI<TeamPowerChangeTip>(ThisInfo, tip => tip.SetText(tip.Total(valueChanged)));
    public static void Close() => UI.Tip.CloseUI<TeamPowerChangeTip>(ThisInfo);

    /// <summary>A piece that comes from another hero changes the power three times at once.</summary>
    private int Total(int valueChanged)
    {
        // Changes of +50, -20 and +5 in one frame end as 35; the first call in a later frame
        // starts a new sum.
        change = frame == Clock.Frame ? change + valueChanged : valueChanged;
        frame = Clock.Frame;
        return change;
    }

    public void SetText(int valueChanged)
    {
        showTime = Seconds;
        Group.alpha = 1;
        goUpArrow.Active = valueChanged > 0;
        goDownArrow.Active = valueChanged < 0;
        // Widened to long first, because Math.Abs throws for int.MinValue.
        txtValueChanged.Value = Math.Abs((long)valueChanged).ToString(CultureInfo.InvariantCulture);
        UIGrey.SetGreyMaterailAll(txtValueChanged, valueChanged < 0);
        twnPosValue.to.Y = valueChanged > 0 ? Rise : -Rise;
        OpenClose.Restart([twnScale, twnPosValue, twnPosUpArrow, twnPosDownArrow, twnScaleValue]);
    }

    protected override void OnFrame()
    {
        if (showTime <= 0)
        {
            Host.Active = false;
            return;
        }
        showTime -= Clock.Delta;
        // Stays opaque while more than one second is left, then fades over the last one.
        Group.alpha = Math.Clamp(showTime, 0, 1);
    }
}
