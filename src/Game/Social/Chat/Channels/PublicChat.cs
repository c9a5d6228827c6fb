/*
 * Keeps the world channel's lines and holds back one's own when they follow too quickly. Lines
 * come from GetMsg, from pushes and, by way of an event, from trumpets, which share the list under
 * a higher limit. Close must be called before the channel is replaced, or the old one would go on
 * hearing trumpets.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The channel that everybody reads.</summary>
public class PublicChat : ChatChannel
{
    /// <summary>Seconds between two of one's lines.</summary>
    public const int interval = 10;

    private const int LimitWithTrumpets = 60;

    public PublicChat()
    {
        Client.DataPack.RegisterRPC("PublicChat.OnMsg", OnMsg);
        Client.DataPack.RegisterRPC("PublicChat.OnDeleteByID", push => OnDeleteByID(push[0].OptString(), EventEnum.Chat_OnPublicMsg));
        Client.EventMgr.AddListener(EventEnum.Chat_OnTrumpetMsg, OnTrumpetMsg);
    }

    public long lastSend { get; private set; }
    public long lastInvite { get; private set; }
    /// <summary>
    /// Sent at 1000, it gives 6 at 1004 and 0 from 1010 on. Through Abs, a clock set back to 980
    /// gives 0 too, not a wait of 30.
    /// </summary>
    public long SecondsToWait => Math.Max(0, interval - Math.Abs(lastSend - Client.System.NowTimeStamp));

    public bool IsShow { get => Client.Setting.GetBool("Chat_Public_IsShow", true); set => Client.Setting.SetBool("Chat_Public_IsShow", value); }

    public void GetMsg(Action<bool>? onDone) => Client.DataPack.Request("PublicChat", "GetMsg", null,
        reply => Replace(History(reply[0]).Where(line => !line.Player.IsInBlackList)), onDone, showWaiting: false);

    /// <summary>Too soon after the last line, or from a muted account, nothing is sent and nobody is called back.</summary>
    public void SendMsg(ChatMsg msg, Action<bool>? onDone)
    {
        if (SecondsToWait > 0 || !Client.Login.Info.CanSpeak) return;
        // The wait starts with the sending, not with the server's answer.
        lastSend = Client.System.NowTimeStamp;
        if (msg.Type == ChatMsgType.GuildInvite) lastInvite = lastSend;
        Client.DataPack.AddPack("PublicChat", "Send", [msg.ToJsonObject()], onDone);
    }

    public void OnMsg(JArray push)
    {
        var line = new ChatMsg(push);
        // Makes room for one line, and cuts a list that trumpets have let grow to 60 back to 29.
        Trim(MSG_LIMIT - 1);
        if (line.Player.IsInBlackList) return;
        Add(line);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnPublicMsg, line);
    }

    internal void Close() => Client.EventMgr.RemoveListener(EventEnum.Chat_OnTrumpetMsg, OnTrumpetMsg);

    private void OnTrumpetMsg(EventEnum type, object?[] args)
    {
        if (args is not [ChatMsg line, ..]) return;
        MsgList.AddLast(line);
        Trim(LimitWithTrumpets);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnPublicMsg, line);
    }
}
