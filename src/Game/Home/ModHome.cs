namespace GameClient;

public class ModHome : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Home");
}
