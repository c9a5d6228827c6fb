namespace GameClient;

public class ModWorldBoss : ModBoss
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("WorldBoss");
}
