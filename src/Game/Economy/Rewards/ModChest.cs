/*
 * Hands the caller's callback to the data pack, requesting no chest data.
 */
namespace GameClient;

public class ModChest : ClientModule
{
    public void RefreshAllChests(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}
