namespace GameClient;

public class ModGlory : ClientModule
{
    /// <summary>The defence; null before the player has set one.</summary>
    public TeamInfo? Team { get; private set; }

    public void RefreshDefenceTeam(Action<bool>? onDone = null) => Client.DataPack.AddPack("Glory", "GetTeam", onDone: onDone, showWaiting: false);
}
