namespace GameClient;

public class ModBuff : ClientModule
{
    /// <summary>Lets VIP levels strengthen the player's heroes.</summary>
    public SystemFunc? GetVipBuffFunc() => Client.FuncMgr.GetFunc("Buff.VipBuff");
}
