/*
 * Sends two mall queries and keeps nothing of their replies; callers learn the outcome through
 * onDone.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class ModMall : ClientModule
{
    public void QueryLuckyOne(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mall", "InitLuckyOne", onDone: onDone);

    public void QueryPackage(bool isShowWaiting, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Mall", "QueryPackage", args: [new JArray()], onDone: onDone, showWaiting: isShowWaiting);
}
