namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The channel of the boss's room. The player's own lines come back from the server like anybody's.</summary>
public class WorldBossChat
{
    private const int MSG_LIMIT = 30;

    /// <summary>Oldest first.</summary>
    public LinkedList<ChatMsg> MsgList { get; } = [];

    public WorldBossChat()
    {
        Client.DataPack.RegisterRPC("BossChat.OnMsg", OnMsg);
        Client.DataPack.RegisterRPC("BossChat.OnDeleteByID", OnDeleteByID);
    }

    /// <summary>Newest first.</summary>
    public List<ChatMsg> GetLatestMsg(int count) => [.. MsgList.Reverse().Take(count)];

    public void GetMsg(Action<bool>? onDone) => Client.DataPack.Request("BossChat", "GetMsg", [], reply =>
    {
        MsgList.Clear();
        foreach (var line in reply[0].AsArray().Where(line => line["Player"].IsObject))
            new ChatMsg { Player = PlayerInfo.Read<PlayerInfo>(line["Player"]), Msg = line["Msg"].AsString(),
                Time = line["Time"].AsLong() }.InsertInto(MsgList);
    }, onDone, showWaiting: false);

    public void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.DataPack.AddPack("BossChat", "Send", [msg.ToJsonObject()], onDone);

    /// <param name="args">The sender, or null for the player himself; the text; the time.</param>
    public void OnMsg(JArray args)
    {
        var line = new ChatMsg
        {
            Player = args[0].IsNull ? Client.Me : PlayerInfo.Read<PlayerInfo>(args[0]), Msg = args[1].AsString(), Time = args[2].AsLong(),
        };
        if (Client.Friend.IsInBlackList(line.Player.PlayerID)) return;
        line.InsertInto(MsgList);
        while (MsgList.Count > MSG_LIMIT) Remove(MsgList.First!.Value);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnWorldBossMsg, line);
    }

    public void OnDeleteByID(JArray args)
    {
        foreach (var line in MsgList.Where(line => line.Player.PlayerID == $"{args[0].AsLong()}").ToList()) Remove(line);
    }

    private void Remove(ChatMsg line)
    {
        MsgList.Remove(line);
        line.Delete();
    }
}
