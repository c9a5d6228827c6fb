namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the hero catalogue.</summary>
public class BaseHeroData
{
    public int ID { get; }
    public string Name { get; } = "";
    public SpriteData Icon { get; } = new();

    /// <summary>The figure's template.</summary>
    public string Prefab { get; } = "";
    public bool IsGirl { get; }

    public BaseHeroData() { }

    public BaseHeroData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("HeroIcon"));
        Prefab = row.OptValue("Prefab", "");
        IsGirl = (row.OptValue("HeroType", 0) & 1) != 0;
    }
}
