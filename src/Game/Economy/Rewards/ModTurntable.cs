/*
 * Asks the server for the turntable, passing one empty array as argument.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class ModTurntable : ClientModule
{
    public void GetTurntable(Action<bool>? onDone = null) => Client.DataPack.AddPack("Turn", "GetTurn", args: [new JArray()], onDone: onDone);
}
