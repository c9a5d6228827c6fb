namespace GameClient;

public class ModArena : ClientModule
{
    /// <summary>Fights for the player while he is away; null before he has set one.</summary>
    public TeamInfo? DefenceTeam { get; private set; }

    public void GetLeaderBoard(Action<bool>? onDone = null) => Client.DataPack.AddPack("Arena", "GetLeaderBoard", args: [0], onDone: onDone);
    public void SyncTotalBattlePower(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Arena", "SyncDefencePower", args: [0], onDone: onDone, showWaiting: false);
    public void RefreshDefenceTeam(Action<bool>? onDone = null) => Client.DataPack.AddPack("Arena", "GetTeam", onDone: onDone, showWaiting: false);
}
