namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>What a grade is called and how it frames its items.</summary>
public class ItemGradeData(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = row.OptValue("Name", "");
    public SpriteData NormalFrame { get; } = Client.Icon.Item((int)row.GetValue("NormalFrame"));

    /// <summary>Hollow, for pictures that lie under their frame.</summary>
    public SpriteData ClipFrame { get; } = Client.Icon.Item((int)row.GetValue("ClipFrame"));
}
