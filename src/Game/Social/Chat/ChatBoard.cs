namespace GameUI;

using Engine;
using GameClient;

public class ChatBoard : Component
{
    public static ChatBoard? instance;

    /// <param name="index">The tab of a channel.</param>
    public static void Show(int index) => Client.FuncMgr.GetFunc("Chat").ShowNotOpen();

    public static void Show(PrivateChatSession session, Action? onDone = null) => TextTip.Show("功能暂未开放");

    /// <summary>Opens the chat ready for a message that everybody hears.</summary>
    public static void ShowTrumpet() => Client.FuncMgr.GetFunc("Chat.Trumpet").ShowNotOpen();
}
