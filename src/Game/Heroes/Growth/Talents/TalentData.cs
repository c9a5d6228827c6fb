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
        AttrFields.ReadPair(row, "Life", ref BaseAttr.Life, ref PercentAttr.Life);
        AttrFields.ReadPair(row, "Attack", ref BaseAttr.Attack, ref PercentAttr.Attack);
        AttrFields.ReadPair(row, "Armor", ref BaseAttr.Armor, ref PercentAttr.Armor);
        AttrFields.ReadPair(row, "AttackRate", ref BaseAttr.AttackRate, ref PercentAttr.AttackRate);
        AttrFields.ReadPair(row, "MoveSpeed", ref BaseAttr.MoveSpeed, ref PercentAttr.MoveSpeed);
        AttrFields.ReadPair(row, "Critical", ref BaseBuff.Critical, ref PercentBuff.Critical);
        AttrFields.ReadPair(row, "CriticalLv", ref BaseBuff.CriticalLv, ref PercentBuff.CriticalLv);
        AttrFields.ReadPair(row, "DeCritical", ref BaseBuff.DeCritical, ref PercentBuff.DeCritical);
        AttrFields.ReadPair(row, "Vampirism", ref BaseBuff.Vampirism, ref PercentBuff.Vampirism);
        AttrFields.ReadPair(row, "DeArmor", ref BaseBuff.DeArmor, ref PercentBuff.DeArmor);
        AttrFields.ReadPair(row, "Hit", ref BaseBuff.Hit, ref PercentBuff.Hit);
        AttrFields.ReadPair(row, "Dodge", ref BaseBuff.Dodge, ref PercentBuff.Dodge);
        AttrFields.ReadPair(row, "DeDamage", ref BaseBuff.DeDamage, ref PercentBuff.DeDamage);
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
