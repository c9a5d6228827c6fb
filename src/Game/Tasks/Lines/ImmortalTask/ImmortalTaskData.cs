namespace GameClient;

using NorPlugin.Data.SQLite;

public class ImmortalTaskData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Title { get; } = (string)row.GetValue("Title");
    public SpriteData Icon { get; } = Client.Icon.Item(row.OptValue("Icon", 0));

    /// <summary>Minutes, before a team and the guild shorten them.</summary>
    public int Duration { get; } = (int)row.GetValue("Duration");

    /// <summary>What the rewards are multiplied by.</summary>
    public float Multiple { get; } = (float)row.GetValue("Multiple");
}

/// <summary>Whom a task wants.</summary>
public class ImmortalHeroType(DbReader row)
{
    /// <summary>Bits that every hero who is sent must have in his type.</summary>
    public int ID { get; } = (int)row.GetValue("ID");
    public string Description { get; } = (string)row.GetValue("Description");
    public int Honour { get; } = (int)row.GetValue("Honour");
}
