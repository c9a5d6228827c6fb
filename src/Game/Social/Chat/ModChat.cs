namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>Owns the channels. They are made anew for each login, so that no account inherits lines or waits of another.</summary>
public class ModChat : ClientModule
{
    public NotifyMark NotifyMark { get; private set; } = new();
    public PublicChat PublicChat { get; private set; }
    public GuildChat GuildChat { get; private set; }
    public PrivateChat PrivateChat { get; private set; }
    public SystemBroadcast Broadcast { get; private set; }
    public WorldBossChat WorldBossChat { get; private set; }
    public TrumpetManager Trumpet { get; private set; }

    /// <summary>When the player last reported somebody from his card.</summary>
    public long LastReportTime { get; set; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Chat");
    public SystemFunc? GetTrumpetFunc() => Client.FuncMgr.GetFunc("Chat.Trumpet");
    public SystemFunc? GetWorldChatFunc() => Client.FuncMgr.GetFunc("Chat.World");

    public override void InitData(DbAccess db)
    {
        PublicChat = new PublicChat();
        GuildChat = new GuildChat(NotifyMark);
        PrivateChat = new PrivateChat(NotifyMark);
        Broadcast = new SystemBroadcast();
        WorldBossChat = new WorldBossChat();
        Trumpet = new TrumpetManager();
    }

    /// <summary>Pushes are lost while the connection is.</summary>
    public override void InitInfo(JObject json) => Listen(() =>
    {
        Trumpet.GetNowMsg();
        GetHistoryMessage();
    }, EventEnum.System_WsClientConnected);

    public override void ResetData()
    {
        PublicChat?.Close();
        NotifyMark.Reset();
        NotifyMark = new NotifyMark();
    }

    /// <summary>The black list must be known by now. Past trumpets come last, because they join the lines of the world.</summary>
    public void GetHistoryMessage()
    {
        PublicChat.GetMsg(Telling(EventEnum.Chat_OnPublicMsg));
        GuildChat.GetMsg(Telling(EventEnum.Chat_OnGuildMsg));
        PrivateChat.GetMsg(Telling(EventEnum.Chat_OnPrivateMsg));
        Broadcast.GetMsg(Telling(EventEnum.BroadCast_OnMsg));
        Trumpet.GetHistoryMsg(Telling(EventEnum.Trumpet_GetHistoryMsg));
    }

    internal static Action<bool> Telling(EventEnum type) => Completion.OnSuccess(() => Client.EventMgr.SendEvent(type));
}
