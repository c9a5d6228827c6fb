namespace GameUI;

using Engine;
using GameClient;

public class ChatBoard : Component
{
    public static ChatBoard? instance;

    public static void Show(PrivateChatSession session, Action? onDone = null) => TextTip.Show("功能暂未开放");

    /// <summary>Opens the chat ready for a message that everybody hears.</summary>
    public static void ShowTrumpet() => Client.FuncMgr.GetFunc("Chat.Trumpet").ShowNotOpen();
}
