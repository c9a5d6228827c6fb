namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModChat : ClientModule
{
    public TrumpetManager Trumpet { get; } = new();
    public PublicChat PublicChat { get; } = new();
    public PrivateChat PrivateChat { get; } = new();
    public WorldBossChat WorldBossChat { get; private set; }

    public override void InitData(DbAccess db) => WorldBossChat = new WorldBossChat();

    public void GetHistoryMessage()
    {
        foreach (var channel in new[] { "PublicChat", "PrivateChat", "Broadcast" })
            Client.DataPack.AddPack(channel, "GetMsg", showWaiting: false);
        Client.DataPack.AddPack("Trumpet", "GetHistoryMsg", showWaiting: false);
    }
}
