namespace GameUI;

using GameClient;

public static class GetItemDialog
{
    public static void Show(string title, List<RewardItemInfo> items, Action? onClose, bool canClick) { }
}
