namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A feature that is unlocked by playing.</summary>
public class SystemFunc
{
    public string FuncName { get; set; } = "";
    public string DisplayName { get; set; } = "";
    public SpriteData Icon { get; set; } = new();

    /// <summary>What it takes to unlock it.</summary>
    public string Description { get; set; } = "";
    public int TargetPlayerLevel { get; set; }
    public bool Unlocked => Client.Me.Level.NowLevel >= TargetPlayerLevel;

    public SystemFunc() { }

    public SystemFunc(DbReader row)
    {
        FuncName = (string)row.GetValue("FuncName");
        DisplayName = row.OptValue("DisplayName", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        Description = row.OptValue("Description", "");
        if (row.GetNullableString("RequireType_1") == "PlayerLevel") TargetPlayerLevel = row.OptValue("RequireGoal_1", 0);
    }
}
