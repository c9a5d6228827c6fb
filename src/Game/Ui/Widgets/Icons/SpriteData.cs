namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A picture that configuration rows name by its number.</summary>
public class SpriteData
{
    public int ID { get; }
    public string AtlasName { get; } = "";
    public string SpriteName { get; } = "";

    /// <summary>The picture exists and belongs to the interface.</summary>
    public bool IsValid { get; }

    public SpriteData() { }

    public SpriteData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        AtlasName = (string)row.GetValue("AtlasName");
        SpriteName = (string)row.GetValue("SpriteName");
        IsValid = AtlasName.Contains("UI_Atlas") && AtlasManager.GetSprite(AtlasName, SpriteName, true) is not null;
    }
}
