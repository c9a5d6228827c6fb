/*
 * Sends the LimitTimeTask update request, passing on the caller's optional callback.
 */
namespace GameClient;

public class ModLimitTimeTask : ClientModule
{
    public void UpdateInfo(Action<bool>? onDone = null) => Client.DataPack.AddPack("LimitTimeTask", "UpdateInfo", onDone: onDone);
}
