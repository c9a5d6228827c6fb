namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The table of pictures.</summary>
public class ModIcon : ClientModule
{
    private readonly Dictionary<int, SpriteData> spriteList = [];

    public SpriteData NullIcon { get; } = new();

    public override void InitData(DbAccess db) => db.Read("Icon", "ID", spriteList, row => new(row));

    public override void ResetData() => spriteList.Clear();

    /// <summary>The picture of a number; an empty one for a number that the table lacks.</summary>
    public SpriteData Item(int id) => spriteList.GetValueOrDefault(id, NullIcon);

    public SpriteData Item(int? id) => id is { } known ? Item(known) : NullIcon;
}
