namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.SQLite;

/// <summary>A kind of equipment, and one of the six slots of every hero.</summary>
public class EquipType
{
    public int ID { get; }
    public string Name { get; }
    public int EqIndex { get; }
    public float Defuse { get; }
    public float LifeFac { get; }
    public float AttackFac { get; }
    public float ArmorFac { get; }
    public float OtherFac { get; }

    public EquipType(int id, string name)
    {
        ID = id;
        Name = name;
    }

    public EquipType(DbReader row) : this((int)row.GetValue("ID"), (string)row.GetValue("Name"))
    {
        EqIndex = (int)row.GetValue("EqIndex");
        Defuse = (float)row.GetValue("Defuse");
        LifeFac = (float)row.GetValue("LifeFac");
        AttackFac = (float)row.GetValue("AttackFac");
        ArmorFac = (float)row.GetValue("ArmorFac");
        OtherFac = (float)row.GetValue("OtherFac");
    }
}

public class EquipGrade(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = (string)row.GetValue("Name");

    /// <summary>The stamina that it takes to smelt a piece.</summary>
    public int DefuseStamin { get; } = (int)row.GetValue("UseStamin");
    public float GenerateFac { get; } = (float)row.GetValue("GenerateFac");
}

/// <summary>How a kind of equipment is come by.</summary>
public class EquipDropData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string DropDesc { get; } = (string)row.GetValue("DropDesc");
    public string NoBuildDesc { get; } = (string)row.GetValue("NoBuildDesc");
    public bool CanBuild { get; } = (bool)row.GetValue("CanBuild");
}

/// <summary>What a piece of some hero level gives of each attribute, before its grade and its kind.</summary>
public class EquipAttrFac(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public float Life { get; } = AttrFields.Read(row, "Life");
    public float Attack { get; } = AttrFields.Read(row, "Attack");
    public float Armor { get; } = AttrFields.Read(row, "Armor");
    public float Critical { get; } = AttrFields.Read(row, "Critical");
    public float CriticalLv { get; } = AttrFields.Read(row, "CriticalLv");
    public float DeCritical { get; } = AttrFields.Read(row, "DeCritical");
    public float Vampirism { get; } = AttrFields.Read(row, "Vampirism");
    public float DeArmor { get; } = AttrFields.Read(row, "DeArmor");
    public float Hit { get; } = AttrFields.Read(row, "Hit");
    public float Dodge { get; } = AttrFields.Read(row, "Dodge");
    public float DeDamage { get; } = AttrFields.Read(row, "DeDamage");
}

/// <summary>What it takes to reach a level of strengthening, and what failing costs.</summary>
public class EquipIntensifyData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public int FailLevel { get; } = (int)row.GetValue("FailLevel");

    /// <summary>In per cent, like the charms that add to it.</summary>
    public int SucProbability { get; } = (int)row.GetValue("SucProbability");
    public int MatAmount { get; } = (int)row.GetValue("MatAmount");
    public float AttrAdd { get; } = (float)row.GetValue("AttrAdd");
    public int CoinCost { get; } = (int)row.GetValue("CoinCost");
    public int StaminCost { get; } = (int)row.GetValue("EnergyCost");

    public string FailLevelDesc => Level - FailLevel is >= 1 and var lost
        ? $"<color=red>当前等级失败后强化等级减{lost}</color>" : "<color=red>当前等级失败后强化等级不会降低</color>";
}

public class EquipGemData(DbReader row)
{
    public int GemID { get; } = (int)row.GetValue("ItemID");
    public int InlayStamina { get; } = (int)row.GetValue("Up_Cost");

    /// <summary>Also what it takes to refine the gem where it sits.</summary>
    public int UnInlayStamina { get; } = (int)row.GetValue("Down_Cost");
    public string Desc { get; } = (string)row.GetValue("Desc");
    public PrimaryAttr Attr { get; } = new(row);
    public ExtraBuff Buff { get; } = new(row);
    public Color Color { get; } = Color.TryParse((string)row.GetValue("Color"), CultureInfo.InvariantCulture, out var color) ? color : Color.White;
}

/// <summary>Three gems of a kind become one of the next.</summary>
public class GemCompoundData(DbReader row)
{
    public int ItemID { get; } = (int)row.GetValue("ItemID");
    public int StaminaCost { get; } = (int)row.GetValue("Stamina");
    public int GoldCost { get; } = (int)row.GetValue("CoinCost");
    public int NextItemID { get; } = (int)row.GetValue("NextItem");
    public ItemData? GetNextItem => Client.Item.Item(NextItemID);
}

/// <summary>Pieces that make a hero's skill stronger when enough of them are worn.</summary>
public class EquipSuitData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public SkillData? Skill { get; } = Client.Skill.Item((int)row.GetValue("Skill"));

    /// <summary>The hero of the catalogue whom it was made for.</summary>
    public int HeroID { get; } = (int)row.GetValue("HeroID");
    public string Name { get; } = (string)row.GetValue("Name");
    public string Description { get; } = (string)row.GetValue("Description");
    public int NeedCount { get; } = (int)row.GetValue("NeedCount");
    public int ExtraLevel { get; } = row.OptValue("ExtraLevel", 0);
    public int CDTime { get; } = row.OptValue("CDTime", 0);
    public float Earnings { get; } = row.OptValue("Earnings", 0f);

    /// <summary>"value|growth" for each effect of the skill.</summary>
    public List<string?> EffectParams { get; } =
        [.. Enumerable.Range(1, 6).Select(n => row.GetNullableString("EffectParam" + n.ToString(CultureInfo.InvariantCulture)))];
}

public class EquipSkillData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public SkillData? Skill { get; } = Client.Skill.Item((int)row.GetValue("Skill"));
}
