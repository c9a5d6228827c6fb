namespace GameClient;

public class ModHome : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Home");
    public SystemFunc? GetAdmirStarFunc() => Client.FuncMgr.GetFunc("Home.AdmireStar");
}

/// <summary>The player's mansion.</summary>
public class HomeInfo
{
    /// <summary>The chest terrace; none before the mansion is built.</summary>
    public AdmireStarInfo? AdmireStar { get; set; }
}

public class AdmireStarInfo
{
    public int Level { get; set; }
}
