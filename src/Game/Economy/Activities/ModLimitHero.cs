/*
 * Requests the hero draw with the arguments 0 and 0, and finds its function.
 */
namespace GameClient;

public class ModLimitHero : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("LimitHero");

    public void QueryLimitHero(Action<bool>? onDone = null) => Client.DataPack.AddPack("Mall", "InitLimitHero", args: [0, 0], onDone: onDone);
}
