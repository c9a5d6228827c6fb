namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>What a talent strengthens.</summary>
public class TalentData
{
    public int ID { get; }
    public string Name { get; } = "";
    public SpriteData Icon { get; } = new();
    public PrimaryAttr BaseAttr, PercentAttr;
    public ExtraBuff BaseBuff, PercentBuff;

    public TalentData() { }

    public TalentData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        AttrFields.ReadPairs(row, PrimaryAttr.Columns, ref BaseAttr, ref PercentAttr);
        AttrFields.ReadPairs(row, ExtraBuff.Columns, ref BaseBuff, ref PercentBuff);
    }

    public bool IsNullTalent => ID == 0;
}

/// <summary>What a rating and a level make of a talent, and what they cost.</summary>
public class TalentLevelData(DbReader row)
{
    public int Rating { get; } = (int)row.GetValue("Rating");
    public int Level { get; } = (int)row.GetValue("Level");
    public float RkRatio { get; } = float.Parse((string)row.GetValue("Rkratio"), CultureInfo.InvariantCulture);
    public float LvRatio { get; } = float.Parse((string)row.GetValue("Lvratio"), CultureInfo.InvariantCulture);

    /// <summary>Soul dust to the next level.</summary>
    public int Upgrade { get; } = (int)row.GetValue("Upgrade");

    /// <summary>Soul dust that all levels up to here have cost.</summary>
    public int Total { get; } = (int)row.GetValue("Total");
    public SpriteData Frame { get; } = Client.Icon.Item((int)row.GetValue("Frame"));
}
