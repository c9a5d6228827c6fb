namespace GameClient;

/// <summary>A feature that is unlocked by playing.</summary>
public class SystemFunc
{
    public string FuncName { get; set; } = "";
    public bool Unlocked { get; set; }
}
