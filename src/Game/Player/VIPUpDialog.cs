namespace GameUI;

/// <summary>
/// Accepts a VIP level, and returns without effect.
/// </summary>
public static class VIPUpDialog
{
    public static void Show(int vipLevel) { }
}
