/*
 * Keeps the guild channel's lines, fed by two routes: pushes that OnMsg adds one at a time, and
 * the history that GetMsg puts in place of the whole list. A timer set up in the constructor
 * compares the remembered guild with the player's present one, and a difference empties the list
 * and loads again. Views follow through Chat_OnGuildMsg, which carries the line for a single push
 * and nothing for a larger change.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class GuildChat : ChatChannel
{
    /// <summary>The guild whose lines these are.</summary>
    private string? guild;

    public GuildChat(NotifyMark parent)
    {
        NotifyMark = NotifyMark.Under(parent);
        Client.DataPack.RegisterRPC("GuildChat.OnMsg", OnMsg);
        Client.DataPack.RegisterRPC("GuildChat.OnDeleteByID", push => OnDeleteByID(push[0].OptString(), EventEnum.Chat_OnGuildMsg));
        Client.Timer.AddUpdateTimer(1, FollowGuild);
    }

    public NotifyMark NotifyMark { get; }

    public bool IsShow { get => Client.Setting.GetBool("Chat_Guild_IsShow", true); set => Client.Setting.SetBool("Chat_Guild_IsShow", value); }

    public void GetMsg(Action<bool>? onDone)
    {
        // Set before the request goes out, so that the timer sees no difference and doesn't ask
        // again while the reply is on its way.
        guild = Client.Me.Guild?.ID ?? "";
        if (Client.Me.Guild is null) onDone?.Invoke(false);
        else Client.DataPack.Request("GuildChat", "GetMsg", null, reply => Replace(History(reply[0])), onDone, showWaiting: false);
    }

    public void SendMsg(ChatMsg msg, Action<bool>? onDone) => Client.DataPack.AddPack("GuildChat", "Send", [msg.ToJsonObject()], onDone);

    public void Read() => NotifyMark.ChangeNotify(false);

    public void OnMsg(JArray push)
    {
        var line = new ChatMsg(push);
        line.Player.Guild ??= Client.Me.Guild;
        Add(line);
        if (!line.Player.IsMe) NotifyMark.ChangeNotify(true);
        Client.EventMgr.SendEvent(EventEnum.Chat_OnGuildMsg, line);
    }

    /// <summary>There are many ways into a guild and out of it; after any of them the old lines go and the new guild's come.</summary>
    private void FollowGuild()
    {
        // Null until the first GetMsg, so the timer never loads ahead of it.
        if (guild is null || guild == (Client.Me.Guild?.ID ?? "")) return;
        Trim(0);
        Read();
        GetMsg(_ => Client.EventMgr.SendEvent(EventEnum.Chat_OnGuildMsg));
    }
}
