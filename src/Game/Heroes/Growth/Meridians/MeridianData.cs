namespace GameClient;

using System.Globalization;
using System.Numerics;
using NorPlugin.Data.SQLite;

/// <summary>A point of the meridians: what it costs and where it is drawn.</summary>
public class MeridianData
{
    public int Rank { get; }
    public int Level { get; }
    public int UpgradeStone { get; }
    public string name { get; }
    public Vector2 pos { get; }

    /// <summary>The name stands beside the point, not below it.</summary>
    public bool isRight { get; }

    /// <summary>What breaking through to the next rank costs.</summary>
    public int BreakGold { get; }

    public MeridianData(DbReader row)
    {
        Rank = (int)row.GetValue("Rank");
        Level = (int)row.GetValue("Level");
        UpgradeStone = (int)row.GetValue("UpgradeStone");
        name = (string)row.GetValue("Name");
        var place = ((string)row.GetValue("Position")).Replace("\"", "").Split(',');
        pos = new(AttrFields.Number(place[0]), AttrFields.Number(place[1]));
        isRight = (int)row.GetValue("IsRight") == 1;
        BreakGold = (int)row.GetValue("BreakGold");
    }
}

/// <summary>What a level of the meridians gives at the first rank, and how much more at each further one.</summary>
public class MeridianAttr
{
    /// <summary>Tells of the bonus, with names such as "#Life#" in the places of the numbers.</summary>
    public string Detail { get; } = "";
    public PrimaryAttr BaseAttr, PercentAttr;
    public ExtraBuff BaseBuff, PercentBuff;
    public PrimaryAttr AttrGrowth;
    public ExtraBuff BuffGrowth;

    public MeridianAttr() { }

    public MeridianAttr(DbReader row)
    {
        Detail = (string)row.GetValue("Detail");
        Read(row, "Life", ref BaseAttr.Life, ref PercentAttr.Life, ref AttrGrowth.Life);
        Read(row, "Armor", ref BaseAttr.Armor, ref PercentAttr.Armor, ref AttrGrowth.Armor);
        Read(row, "Attack", ref BaseAttr.Attack, ref PercentAttr.Attack, ref AttrGrowth.Attack);
        Read(row, "Critical", ref BaseBuff.Critical, ref PercentBuff.Critical, ref BuffGrowth.Critical);
        Read(row, "CriticalLv", ref BaseBuff.CriticalLv, ref PercentBuff.CriticalLv, ref BuffGrowth.CriticalLv);
        Read(row, "DeCritical", ref BaseBuff.DeCritical, ref PercentBuff.DeCritical, ref BuffGrowth.DeCritical);
        Read(row, "Vampirism", ref BaseBuff.Vampirism, ref PercentBuff.Vampirism, ref BuffGrowth.Vampirism);
        Read(row, "DeArmor", ref BaseBuff.DeArmor, ref PercentBuff.DeArmor, ref BuffGrowth.DeArmor);
        Read(row, "Dodge", ref BaseBuff.Dodge, ref PercentBuff.Dodge, ref BuffGrowth.Dodge);
        Read(row, "DeDamage", ref BaseBuff.DeDamage, ref PercentBuff.DeDamage, ref BuffGrowth.DeDamage);
        Read(row, "Hit", ref BaseBuff.Hit, ref PercentBuff.Hit, ref BuffGrowth.Hit);
    }

    /// <summary>"value|growth|kind", where kind 1 is per cent, or "amount|per cent".</summary>
    private static void Read(DbReader row, string column, ref float amount, ref float percent, ref float growth)
    {
        switch (row.GetNullableString(column)?.Split('|'))
        {
            case [var value, var more, var kind]:
                growth = AttrFields.Number(more);
                switch (int.Parse(kind, CultureInfo.InvariantCulture))
                {
                    case 0: amount = AttrFields.Number(value); break;
                    case 1: percent = AttrFields.Number(value); break;
                }
                break;
            case [var first, var second]:
                amount = AttrFields.Number(first);
                percent = AttrFields.Number(second);
                break;
        }
    }
}
