namespace GameClient;

public class ModMine : ClientModule
{
    public void RefreshDefenceTeam(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mine", "GetTeam", onDone: onDone, showWaiting: false);
}
