namespace GameClient;

public class ModScript : ClientModule
{
    /// <summary>A guided sequence is on; the interface offers nothing of its own meanwhile.</summary>
    public bool IsScriptRunning { get; set; }
}
