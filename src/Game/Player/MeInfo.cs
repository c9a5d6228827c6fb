namespace GameClient;

/// <summary>The local player.</summary>
public class MeInfo
{
    public string PlayerID { get; set; } = "";

    public void SyncPlayerLevel(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncPlayerLevel", onDone: onDone, showWaiting: false);

    public void SyncTotalBattlePower(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncBattlePower", args: [0], onDone: onDone, showWaiting: false);
}
