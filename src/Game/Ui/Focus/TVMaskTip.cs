namespace GameUI;

/// <summary>Covers the lower edge of the television layout while the bar that stands there is away.</summary>
public class TVMaskTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/TVMaskTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_TVMask, [ITEM_NAME]);

    public static void Show() => UI.Tip.ShowUI<TVMaskTip>(ThisInfo);
    public static void Close() => UI.Tip.CloseUI<TVMaskTip>(ThisInfo);
}
