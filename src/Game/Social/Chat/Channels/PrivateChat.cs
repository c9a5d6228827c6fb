/*
 * Sorts private lines into one session per partner, each with its own list, read mark and notify
 * mark. GetMsg rebuilds all sessions from the server, while OnMsg routes a single push to its
 * session and then tells the views. A session is unread while its last line is younger than
 * ReadLast, so whatever changes the list must go through ReadUpTo afterwards to bring the mark
 * into line.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Talks between two players.</summary>
public class PrivateChat
{
    public PrivateChat(NotifyMark parent)
    {
        NotifyMark = NotifyMark.Under(parent);
        Client.DataPack.RegisterRPC("PrivateChat.OnMsg", OnMsg);
    }

    public NotifyMark NotifyMark { get; }

    /// <summary>By the partner's id.</summary>
    public Dictionary<string, PrivateChatSession> SessionList { get; } = [];

    public bool IsShow { get => Client.Setting.GetBool("Chat_Private_IsShow", true); set => Client.Setting.SetBool("Chat_Private_IsShow", value); }

    public List<PrivateChatSession> GetSessionList() => [.. SessionList.Values.OrderByDescending(session => session.LastMsgTime)];

    public PrivateChatSession StartSession(PlayerInfo player)
    {
        if (!SessionList.TryGetValue(player.PlayerID, out var session))
            SessionList[player.PlayerID] = session = new PrivateChatSession(player, NotifyMark);
        return session;
    }

    public void GetMsg(Action<bool>? onDone) => Client.DataPack.Request("PrivateChat", "GetMsg", null, reply =>
    {
        // The marks go out first: once the dictionary is cleared, nothing here could reach those
        // of the dropped sessions.
        foreach (var session in SessionList.Values) session.NotifyMark.ChangeNotify(false);
        SessionList.Clear();
        foreach (var talk in reply[0].AsArray().Where(talk => talk["Player"] is JObject))
            if (PlayerInfo.Read<PlayerInfo>(talk["Player"]) is { IsInBlackList: false } partner) StartSession(partner).InitSession(talk.AsObject());
    }, onDone, showWaiting: false);

    /// <summary>Takes [sender or null for oneself, partner's id, text, time, attachment].</summary>
    public void OnMsg(JArray push)
    {
        // Leaves out push[1], the partner's id, to get the four places that ChatMsg expects.
        var line = new ChatMsg([push[0], push[2], push[3], push[4]]);
        bool isOwn = push[0].IsNull;
        if (Client.Friend.IsInBlackList(isOwn ? push[1].OptString() : line.Player.PlayerID)) return;
        // Another player's line opens a session if need be; one's own line to a partner without a
        // session is dropped.
        if ((isOwn ? SessionList.GetValueOrDefault(push[1].OptString()) : StartSession(line.Player)) is not { } session) return;
        session.OnMsg(line);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnPrivateMsg, line, session);
    }
}

public class PrivateChatSession(PlayerInfo player, NotifyMark parent) : ChatChannel
{
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(parent);
    public PlayerInfo Player { get; private set; } = player;
    public long ReadLast { get; private set; }
    /// <summary>
    /// An empty session gives 0, which is never above a ReadLast of 0, so it doesn't count as
    /// unread.
    /// </summary>
    public long LastMsgTime => MsgList.Last?.Value.Time ?? 0;
    public bool HasNewMsg => ReadLast < LastMsgTime;

    public void InitSession(JObject json)
    {
        // A history line names its sender only by id, and lines of anybody but the two are left
        // out. The list must be filled before ReadUpTo, which compares with its last line.
        Replace(json["List"].OptArray().Where(line => Sender(line) is not null).Select(line => new ChatMsg(Sender(line)!, line.AsObject())));
        ReadUpTo(json["ReadLast"].GetLong() ?? 0);
    }

    public void OnMsg(ChatMsg line)
    {
        Add(line);
        if (!line.Player.IsMe) Player = line.Player;
        // With ReadLast at 100, a partner's line of 120 leaves it there and lights the mark; one's
        // own line of 120 moves it to 120 and puts the mark out.
        ReadUpTo(line.Player.IsMe ? LastMsgTime : ReadLast);
    }

    /// <param name="onDone">Whether it arrived, and whether the partner has one on his black list.</param>
    public void SendMsg(ChatMsg msg, Action<bool, bool>? onDone) => Client.DataPack.AddPack(new PackItem
    {
        M = "PrivateChat",
        A = "Send",
        P = [Player.PlayerID, msg.ToJsonObject()],
        CallBack = pack => onDone?.Invoke(pack.Success, pack.Msg is { Count: > 0 } reply && reply[0] is JObject result && result["IsBlack"].GetBool() == true),
    });

    public void ReadSession(Action<bool>? onDone, bool showWaiting = true)
    {
        // With nothing new there is no request, and the caller hears of success at once.
        if (HasNewMsg) Client.DataPack.Request("PrivateChat", "ReadSession", [Player.PlayerID], _ => ReadUpTo(LastMsgTime), onDone, showWaiting);
        else onDone?.Invoke(true);
    }

    public void CloseSession(Action<bool>? onDone) => Client.DataPack.Request("PrivateChat", "CloseSession", [Player.PlayerID], _ =>
    {
        NotifyMark.ChangeNotify(false);
        Client.Chat.PrivateChat.SessionList.Remove(Player.PlayerID);
    }, onDone);

    private PlayerInfo? Sender(JToken line) => Array.Find([Player, Client.Me], sender => sender.PlayerID == line["PlayerID"].OptString());

    private void ReadUpTo(long time)
    {
        ReadLast = time;
        NotifyMark.ChangeNotify(HasNewMsg);
    }
}
