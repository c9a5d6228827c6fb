/*
 * Asks the server for GetNowMsg; onDone hears the outcome.
 */
namespace GameClient;

public class TrumpetManager
{
    public void GetNowMsg(Action<bool>? onDone = null) => Client.DataPack.AddPack("Trumpet", "GetNowMsg", onDone: onDone, showWaiting: false);
}
