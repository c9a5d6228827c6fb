namespace GameUI;

using NorPlugin.Focus;

public static class FocusFingerTip
{
    public static void Show(FocusItem item) { }
}
