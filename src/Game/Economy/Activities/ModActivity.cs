namespace GameClient;

using NorPlugin.Data.Json;

public class ModActivity : ClientModule
{
    public void QueryActivity(Action<bool>? onDone = null) => Client.DataPack.AddPack("Activity", "QueryActivity", args: [new JArray()], onDone: onDone);
}
