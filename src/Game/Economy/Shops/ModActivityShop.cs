/*
 * Sends the event shop query with an empty array and keeps nothing of the reply; the refresh check
 * only adds its callback.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class ModActivityShop : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Activity.Shop");

    public void QueryShop(Action<bool>? onDone = null) => Client.DataPack.AddPack("ActivityShop", "QueryShop", args: [new JArray()], onDone: onDone);
    public void CheckAllShopsAutoRefresh(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}
