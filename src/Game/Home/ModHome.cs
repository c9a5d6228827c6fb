namespace GameClient;

public class ModHome : ClientModule
{
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Home");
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
