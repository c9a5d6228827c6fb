/*
 * Requests the carnival from the server with one empty array, and finds its system function.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class ModCarnival : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Carnival");

    public void GetCarnival(Action<bool>? onDone = null) => Client.DataPack.AddPack("Carnival", "GetCarnival", args: [new JArray()], onDone: onDone);
}
