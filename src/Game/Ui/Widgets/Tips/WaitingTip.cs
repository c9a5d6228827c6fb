namespace GameUI;

using Engine;

/// <summary>The mask over everything while an answer is awaited. It doesn't count: one close ends it.</summary>
public class WaitingTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/WaitingTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Waiting, [ITEM_NAME]);

    public Text labText;

    public static bool IsUp => UI.Ins.Exists() && UI.Tip.GetBaseUI<WaitingTip>(UIType.Tip_Waiting) is { Host.ActiveInTree: true };

    public static void Show(string tipText) => UI.Tip.ShowUI<WaitingTip>(ThisInfo, mask => mask.SetTip(tipText));
    public static void Close() => UI.Tip.CloseUI<WaitingTip>(ThisInfo);

    public void SetTip(string tip)
    {
        labText.Value = tip;
        // A question stays in front: its answer may be what everything waits for.
        if (UI.Tip.GetBaseItem(UIItemName.TIP_NOCLICKBG) is { } question) Host.SiblingIndex = Math.Min(Host.SiblingIndex, question.Host.SiblingIndex);
    }
}
