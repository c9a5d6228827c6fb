namespace GameClient;

public class ModHome : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Home");
}

/// <summary>The player's mansion.</summary>
public class HomeInfo;
