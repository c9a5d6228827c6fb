namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The ranks of office that honour leads to.</summary>
public class ModOfficer : ClientModule
{
    public Dictionary<int, OfficerData> GetOfficers { get; } = [];

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Officer");
        while (row.Read())
        {
            var officer = new OfficerData(row);
            GetOfficers.Add(officer.Level, officer);
        }
    }

    public override void ResetData() => GetOfficers.Clear();
}

public class OfficerData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public string Name { get; } = row.OptValue("Name", "");
    public string Color { get; } = row.OptValue("Color", "");
    public string ColoredName => $"<color={Color}>{Name}</color>";
}
