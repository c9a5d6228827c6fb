namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>What the skill table says of a skill.</summary>
public class SkillData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
}
