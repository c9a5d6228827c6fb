namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>A row of the equipment table.</summary>
public class EquipData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public EquipType? Type { get; } = Client.Equip.GetTypeByID((int)row.GetValue("Type"));
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public string Description { get; } = (string)row.GetValue("Description");

    /// <summary>The hero's slot that it goes into.</summary>
    public int EqIndex => Type?.EqIndex ?? 0;
}

/// <summary>A kind of equipment, and one of the six slots of every hero.</summary>
public class EquipType(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public int EqIndex { get; } = (int)row.GetValue("EqIndex");
    public float LifeFac { get; } = (float)row.GetValue("LifeFac");
    public float AttackFac { get; } = (float)row.GetValue("AttackFac");
    public float ArmorFac { get; } = (float)row.GetValue("ArmorFac");
    public float OtherFac { get; } = (float)row.GetValue("OtherFac");
}

public class EquipGrade(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = (string)row.GetValue("Name");

    /// <summary>The stamina that it takes to smelt a piece.</summary>
    public int DefuseStamin { get; } = (int)row.GetValue("UseStamin");
    public float GenerateFac { get; } = (float)row.GetValue("GenerateFac");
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

public class EquipGemData(DbReader row)
{
    public int GemID { get; } = (int)row.GetValue("ItemID");
    public PrimaryAttr Attr { get; } = new(row);
    public ExtraBuff Buff { get; } = new(row);
}

/// <summary>Pieces that make a hero's skill stronger when enough of them are worn.</summary>
public class EquipSuitData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public SkillData? Skill { get; } = Client.Skill.Item((int)row.GetValue("Skill"));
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

/// <summary>How things stand with one of a hero's slots.</summary>
public enum EquipState { NotHave, RequireLevel, CanEquip, Equiped, CanUpgrade, CanReplaced }
