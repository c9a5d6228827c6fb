namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>Part of a hero's soul. It tells his story.</summary>
public class SoulStone(DbReader row) : ItemData(row)
{
    /// <summary>The hero whose soul it holds.</summary>
    public BaseHeroData? Hero { get; set; }

    public override string GetDescription() => Hero?.Story ?? Description;
}
