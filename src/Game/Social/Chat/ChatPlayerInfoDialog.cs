namespace GameUI;

using GameClient;

public static class ChatPlayerInfoDialog
{
    /// <summary>Whose card was opened last; its buttons are about him.</summary>
    public static PlayerInfo? ShowChatPlayerInfo { get; set; }

    public static void Show(PlayerInfo player, ChatMsg? msg) => CommonAcrossPlayerInfoDialog.Show(player);
}
