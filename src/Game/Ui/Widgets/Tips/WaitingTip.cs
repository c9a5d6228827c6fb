namespace GameUI;

using Engine;

/// <summary>The mask over everything while an answer is awaited. It doesn't count: one close ends it.</summary>
public class WaitingTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/WaitingTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Waiting, [ITEM_NAME]);

    /// <summary>It is there at once, but grows dark slowly: most answers come in a frame or two, and a screen that flashes looks broken.</summary>
    private const float FadeTime = 0.45f;

    public Text labText;
    [Own] public CanvasGroup group;
    [State] private float shownFor;

    public static bool IsUp => UI.Ins.Exists() && UI.Tip.GetBaseUI<WaitingTip>(UIType.Tip_Waiting) is { Host.ActiveInTree: true };

    public static void Show(string tipText) => UI.Tip.ShowUI<WaitingTip>(ThisInfo, mask => mask.SetTip(tipText));
    public static void Close() => UI.Tip.CloseUI<WaitingTip>(ThisInfo);

    protected override void OnEnabled() => shownFor = group.alpha = 0;

    protected override void OnFrame()
    {
        shownFor += Clock.RealDelta;
        group.alpha = Math.Min(shownFor / FadeTime, 1);
    }

    public void SetTip(string tip)
    {
        labText.Value = tip;
        // A question stays in front: its answer may be what everything waits for.
        if (UI.Tip.GetBaseItem(UIItemName.TIP_NOCLICKBG) is { } question) Host.SiblingIndex = Math.Min(Host.SiblingIndex, question.Host.SiblingIndex);
    }
}
