namespace GameClient;

public class ModShop : ClientModule
{
    public void CheckAllShopsAutoRefresh(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}
