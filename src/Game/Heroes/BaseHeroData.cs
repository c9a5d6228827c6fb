/*
 * Holds one row of the hero catalogue in properties without setters. The constructor copies plain
 * columns and resolves icons and career through Client, so those lookups must be ready before a
 * row is read.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the hero catalogue.</summary>
public class BaseHeroData
{
    public int ID { get; }
    public string Name { get; } = "";
    public HeroIcon Icon { get; } = new();
    public string Story { get; } = "";
    public CareerData? Career { get; }

    /// <summary>The figure's template.</summary>
    public string Prefab { get; } = "";

    /// <summary>The rank of a newly gained hero.</summary>
    public int InitRank { get; } = 1;
    public bool IsGirl { get; }

    public BaseHeroData() { }

    public BaseHeroData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Icon.Content = Client.Icon.Item(row.GetNullable<int>("HeroIcon"));
        // An empty HeroFrame column falls back to the frame number kept in the misc settings.
        Icon.Frame = Client.Icon.Item(row.GetNullable<int>("HeroFrame") ?? Client.System.GetMiscValue<int>("Hero.DefaultHeroFrame"));
        Story = row.OptValue("Story", "");
        Career = Client.Hero.GetCareer((int)row.GetValue("CareerID"));
        Prefab = row.OptValue("Prefab", "");
        InitRank = (int)row.GetValue("InitRank");
        // Tests the lowest bit: 0x81 gives true, 0x80 false.
        IsGirl = ((int)row.GetValue("HeroType") & 1) != 0;
    }
}
