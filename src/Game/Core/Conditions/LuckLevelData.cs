/*
 * Copies ID, Name and Description from a table row into get-only properties, which stay 0 and
 * empty when built without one.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the luck levels.</summary>
public class LuckLevelData
{
    public int ID { get; }
    public string Name { get; } = "";
    public string Description { get; } = "";

    public LuckLevelData() { }

    public LuckLevelData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = (string)row.GetValue("Name");
        Description = (string)row.GetValue("Description");
    }
}
