namespace GameClient;

public class ModTurntable : ClientModule
{
    public void GetTurntable(Action<bool>? onDone = null) => Client.DataPack.AddPack("Turn", "GetTurn", args: [0, 0], onDone: onDone);
}
