namespace GameClient;

using NorPlugin.Data.Json;

public class ModFuncManager : ClientModule
{
    /// <summary>The server's feature configuration, fetched before the player enters it.</summary>
    public JObject FuncConfig { get; set; } = new();

    public SystemFunc? GetFunc(string name) => null;
}
