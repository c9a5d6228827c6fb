namespace GameUI;

using Engine;

/// <summary>The toast: one line over every screen that fades by itself. A new one takes the place of the old.</summary>
public class TextTip : TipUI
{
    private const float Seconds = 2.5f;

    public const string ITEM_NAME = "UI/Tip/TextTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Text, [ITEM_NAME]);

    public Text labTipText;
    [Own] public CanvasGroup Group;
    [State] public float showTime;

    public static void Show(string? tipText) => UI.Tip.ShowUI<TextTip>(ThisInfo, tip => tip.SetText(tipText));
    public static void Close() => UI.Tip.CloseUI<TextTip>(ThisInfo);

    public void SetText(string? text)
    {
        labTipText.Value = text ?? "";
        // What comes with a question would lie under its shade.
        Host.MoveToFront();
        showTime = Seconds;
        Group.alpha = 1;
    }

    // Real time: a paused or fast fight must not change how long one can read.
    protected override void OnFrame()
    {
        if (showTime <= 0)
        {
            Host.Active = false;
            return;
        }
        showTime -= Clock.RealDelta;
        Group.alpha = Math.Clamp(showTime, 0, 1);
    }
}
