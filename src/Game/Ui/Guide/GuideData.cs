namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A way to grow stronger: what a button says and where it leads.</summary>
public class GuideData(DbReader row)
{
    public string Name { get; } = row.OptValue("Name", "");
    public string Description { get; } = row.OptValue("Description", "");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public string GotoBtnText { get; } = row.OptValue("GotoBtnText", "");
    public string GotoViewName { get; } = row.OptValue("GotoViewName", "");
    public string GotoViewArgs { get; } = row.OptValue("GotoViewArgs", "");

    /// <summary>The function that it needs; empty for none.</summary>
    public string FuncName { get; } = row.OptValue("Func", "");

    public SystemFunc? GetFunc() => FuncName.Length == 0 ? null : Client.FuncMgr.GetFunc(FuncName);
}
