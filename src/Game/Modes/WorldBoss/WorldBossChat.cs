/*
 * Keeps the chat lines of the boss's room. The constructor registers for the server's pushes of
 * new and deleted lines; GetMsg replaces the stored history, while OnMsg adds a single line and
 * announces it.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The channel of the boss's room.</summary>
public class WorldBossChat : ChatChannel
{
    public WorldBossChat()
    {
        Client.DataPack.RegisterRPC("BossChat.OnMsg", OnMsg);
        Client.DataPack.RegisterRPC("BossChat.OnDeleteByID", push => OnDeleteByID(push[0].OptString(), EventEnum.Chat_OnWorldBossMsg));
    }

    public void GetMsg(Action<bool>? onDone) =>
        Client.DataPack.Request("BossChat", "GetMsg", null, reply => Replace(History(reply[0])), onDone, showWaiting: false);

    public void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.DataPack.AddPack("BossChat", "Send", [msg.ToJsonObject()], onDone);

    /// <param name="args">The sender, or null for the player himself; the text; the time.</param>
    public void OnMsg(JArray args)
    {
        var line = new ChatMsg([args[0], args[1], args[2], new JObject()]);
        // A line from a blacklisted player is dropped before it is stored, and no event is sent
        // for it.
        if (line.Player.IsInBlackList) return;
        Add(line);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnWorldBossMsg, line);
    }
}
