namespace GameClient;

public class ModAltar : ClientModule
{
    public void RefreshAllAltars(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}
