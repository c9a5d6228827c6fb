namespace GameClient;

public class ModGlory : ClientModule
{
    public void RefreshDefenceTeam(Action<bool>? onDone = null) => Client.DataPack.AddPack("Glory", "GetTeam", onDone: onDone, showWaiting: false);
}
