namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public class ModFuncManager : ClientModule
{
    private readonly Dictionary<string, SystemFunc> funcs = [];

    /// <summary>The server's feature configuration, fetched before the player enters it.</summary>
    public JObject FuncConfig { get; set; } = new();

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("SystemFunc");
        while (reader.Read())
        {
            var func = new SystemFunc(reader);
            funcs.Add(func.FuncName, func);
        }
    }

    public override void ResetData() => funcs.Clear();

    public SystemFunc? GetFunc(string name) => funcs.GetValueOrDefault(name);
}
