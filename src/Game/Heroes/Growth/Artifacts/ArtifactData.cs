namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the artifact table.</summary>
public class ArtifactData
{
    public int ID { get; }
    public string Name { get; }
    public string Description { get; }
    public SpriteData Icon { get; }

    /// <summary>The large picture, a texture of its own.</summary>
    public SpriteData Pic { get; }
    public ArtifactGradeData Grade { get; }

    /// <summary>Only good for improving others.</summary>
    public bool IsMat { get; }

    /// <summary>Unless this is Always, each copy expires.</summary>
    public TimeType TimeType { get; }

    /// <summary>What it gives at level 0, what each level adds, and 1 for the attributes that it is known for.</summary>
    public PrimaryAttr BaseAttr, PlusAttr, HighLight;

    public ArtifactData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Description = row.OptValue("Description", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        Pic = Client.Icon.Item(row.GetNullable<int>("Pic"));
        Grade = Client.Artifact.Grades[(int)row.GetValue("Grade")];
        IsMat = (bool)row.GetValue("IsMat");
        TimeType = (TimeType)(int)row.GetValue("TimeType");
        (BaseAttr.Life, PlusAttr.Life, HighLight.Life) = Growth("Life");
        (BaseAttr.Attack, PlusAttr.Attack, HighLight.Attack) = Growth("Attack");
        (BaseAttr.Armor, PlusAttr.Armor, HighLight.Armor) = Growth("Armor");

        (float, float, float) Growth(string column)
        {
            var parts = ((string)row.GetValue(column)).Split('|');
            return (AttrFields.Number(parts[0]), AttrFields.Number(parts[1]), parts.Length > 2 ? 1 : 0);
        }
    }

    /// <summary>The item by which it is won.</summary>
    public ItemData? FindRewardData() => Client.Item.GetItems(ItemType.RewardArtifact).Find(item => item.ItemParam == ID);
}

/// <summary>Grade 1 is the best.</summary>
public class ArtifactGradeData(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = row.OptValue("Name", "");

    /// <summary>The badge of the grade.</summary>
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public SpriteData Frame { get; } = Client.Icon.Item((int)row.GetValue("Frame"));

    /// <summary>What an artifact gives when it is eaten: so much experience, and that share of its own.</summary>
    public int ExpBase { get; } = (int)row.GetValue("ExpBase");
    public float ExpConvert { get; } = (float)row.GetValue("ExpConvert");

    /// <summary>Gold for each talent that is drawn anew, and gems for taking a discarded one back.</summary>
    public int ResetCostGold { get; } = (int)row.GetValue("ResetCostGold");
    public int ExchangeCostGem { get; } = (int)row.GetValue("ExchangeCostGem");

    /// <summary>At 1 the main skill has its own cooldown, at 0 twice that.</summary>
    public float SkillBoost { get; } = (float)row.GetValue("SkillBoost");

    /// <summary>The level of all effects of the main skill but the first.</summary>
    public int SkillLevel { get; } = (int)row.GetValue("SkillLevel");
    public SpriteData SkillFrame { get; } = Client.Icon.Item((int)row.GetValue("SkillFrame"));
}

public class ArtifactLevelData(DbReader row)
{
    /// <summary>The total experience at which the level is full.</summary>
    public int Exp { get; } = (int)row.GetValue("Exp");

    /// <summary>What a breach from this level costs, and its chance in per cent.</summary>
    public int MatAmount { get; } = (int)row.GetValue("MatAmount");
    public int UpRate { get; } = (int)row.GetValue("UpRate");
}

/// <summary>A talent that an artifact can have.</summary>
public class ArtifactSkillData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public ArtifactSkillInfo Skill { get; } = new((int)row.GetValue("SkillID"), (int)row.GetValue("Level"));
    public ItemGradeData Rating { get; } = Client.Item.Grades[(int)row.GetValue("Rating")];
}

/// <summary>A talent with its place: its slot, or its place among the discarded ones.</summary>
public class DiscardArtifactData(int index, ArtifactSkillData data)
{
    public int index { get; } = index;
    public ArtifactSkillData data { get; set; } = data;
}

/// <summary>Experience only fills an artifact's level; it takes a breach to reach the next.</summary>
public class ArtifactLevel(int level, int exp) : LevelModel(level, exp)
{
    public override int MinLevel => 0;
    public override int MaxLevel => Level;
    public ArtifactLevelData Data => Client.Artifact.Levels[Level];

    /// <summary>No breach leads any further.</summary>
    public bool IsLastLevel => !Client.Artifact.Levels.ContainsKey(Level + 1);

    public override int GetExpByLevel(int level) => Client.Artifact.Levels.GetValueOrDefault(level)?.Exp ?? 0;
}
