/*
 * Holds the pages of the chat: world and guild, which can be written to, and the system's notices,
 * which can't. When a page is enabled it ties the shared input to itself, listens for its
 * channel's events and draws the lines at once. Sending goes from the input through the page's
 * SendMsg to the channel; the line shows up when the channel's event brings a refresh.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The page of a channel that one can write to. Why a line was refused the player has been told by then.</summary>
public abstract class ChatBase : Component
{
    public abstract void SendMsg(ChatMsg msg, Action<bool>? onDone);

    public virtual SystemFunc? GetSystemFunc() => Client.Chat.GetFunc();

    /// <summary>Tells the player why not.</summary>
    public bool MaySpeak()
    {
        // The chat as a whole must be open, and then the page's own function; the second check is
        // skipped when the first fails.
        if (Client.Login.Info.CanSpeak) return ChatInputFiled.IsOpen(Client.Chat.GetFunc()) && ChatInputFiled.IsOpen(GetSystemFunc());
        TextTip.Show("您当前处于禁言状态，请稍后再试");
        return false;
    }
}

public class WorldChat : ChatBase
{
    private const int WorldKind = 0;

    public ChatLines table;
    public ChatInputFiled ipfInput;

    public override SystemFunc? GetSystemFunc() => Client.Chat.GetWorldChatFunc();

    public override void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.Chat.PublicChat.SendMsg(msg, success =>
    {
        // Told only after a success, and before the caller's own callback.
        if (success) Client.EventMgr.SendEvent(EventEnum.Chat_SendMsg, WorldKind, msg);
        onDone?.Invoke(success);
    });

    protected override void OnEnabled()
    {
        ipfInput.WriteTo(this);
        this.ListenWhileShown(Refresh, EventEnum.Chat_OnPublicMsg, EventEnum.Trumpet_GetHistoryMsg);
        Refresh();
    }

    private void Refresh() => table.Show(Client.Chat.PublicChat.MsgList);
}

public class GuildChat : ChatBase
{
    public ChatLines table;
    public ChatInputFiled ipfInput;

    public override void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.Chat.GuildChat.SendMsg(msg, onDone);

    protected override void OnEnabled()
    {
        ipfInput.WriteTo(this);
        this.ListenWhileShown(Refresh, EventEnum.Chat_OnGuildMsg);
        Refresh();
    }

    private void Refresh()
    {
        // Refresh runs only for a page on show, so whatever it draws counts as read.
        Client.Chat.GuildChat.Read();
        table.Show(Client.Chat.GuildChat.MsgList);
    }
}

/// <summary>The server's last notices; nobody writes here.</summary>
public class SystemChat : Component
{
    public ChatLines table;
    public ChatInputFiled ipfInput;
    public int showMsgCount = 35;

    protected override void OnEnabled()
    {
        ipfInput.WriteTo(null);
        this.ListenWhileShown(SetData, EventEnum.BroadCast_OnMsg);
        SetData();
    }

    /// <summary>
    /// The latest come newest first and are turned round to stand oldest first. AsEnumerable picks
    /// the Reverse that returns a sequence; the list's own works in place and returns nothing.
    /// </summary>
    private void SetData() => table.Show([.. Client.Chat.Broadcast.GetLatestMsg(showMsgCount).AsEnumerable().Reverse().Select(AsLine)]);

    private static ChatMsg AsLine(BroadCastMsg entry) => new() { Type = ChatMsgType.System, Msg = entry.Msg };
}
