namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the artifact table.</summary>
public class ArtifactData
{
    public int ID { get; }
    public string Name { get; }
    public string Description { get; }
    public SpriteData Icon { get; }
    public ArtifactGradeData? Grade { get; }

    /// <summary>Only good for improving others.</summary>
    public bool IsMat { get; }

    /// <summary>What it gives at level 0, and what each level adds.</summary>
    public PrimaryAttr BaseAttr, PlusAttr;

    public ArtifactData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = row.OptValue("Name", "");
        Description = row.OptValue("Description", "");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        Grade = Client.Artifact.Grades.GetValueOrDefault((int)row.GetValue("Grade"));
        IsMat = (bool)row.GetValue("IsMat");
        (BaseAttr.Life, PlusAttr.Life) = Growth("Life");
        (BaseAttr.Attack, PlusAttr.Attack) = Growth("Attack");
        (BaseAttr.Armor, PlusAttr.Armor) = Growth("Armor");

        (float, float) Growth(string column)
        {
            var parts = ((string)row.GetValue(column)).Split('|');
            return (AttrFields.Number(parts[0]), AttrFields.Number(parts[1]));
        }
    }
}

public class ArtifactGradeData(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = row.OptValue("Name", "");

    /// <summary>The badge of the grade.</summary>
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public SpriteData Frame { get; } = Client.Icon.Item((int)row.GetValue("Frame"));
}
