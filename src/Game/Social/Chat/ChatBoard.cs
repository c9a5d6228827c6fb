namespace GameUI;

using Engine;
using GameClient;

public class ChatBoard : Component
{
    public static ChatBoard? instance;

    /// <summary>Opens the chat ready for a message that everybody hears.</summary>
    public static void ShowTrumpet() => Client.FuncMgr.GetFunc("Chat.Trumpet").ShowNotOpen();
}
