/*
 * Reads a career row once, then gets CareerType by an unchecked cast, so ID 4 is PArmor and table
 * IDs must match the enum.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public enum CareerType { PAttack = 1, MAttack = 2, PArmor = 4, MArmor = 8 }

/// <summary>How a hero fights.</summary>
public class CareerData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public CareerType CareerType => (CareerType)ID;
}
