namespace GameClient;

public class ModMoneyTree : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("MoneyTree");
}
