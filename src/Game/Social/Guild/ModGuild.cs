namespace GameClient;

public class ModGuild : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Guild");
    public void QueryNewRequest(Action<bool>? onDone = null) => onDone?.Invoke(true);
}
