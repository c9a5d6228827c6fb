namespace GameClient;

using NorPlugin.Data.Json;

public class ModCarnival : ClientModule
{
    public void GetCarnival(Action<bool>? onDone = null) => Client.DataPack.AddPack("Carnival", "GetCarnival", args: [new JArray()], onDone: onDone);
}
