namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the artifact table.</summary>
public class ArtifactData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public string Description { get; } = row.OptValue("Description", "");
    public SpriteData Icon { get; } = Client.Icon.Item(row.GetNullable<int>("Icon"));
    public ArtifactGradeData? Grade { get; } = Client.Artifact.Grades.GetValueOrDefault((int)row.GetValue("Grade"));

    /// <summary>Only good for improving others.</summary>
    public bool IsMat { get; } = (bool)row.GetValue("IsMat");
}

public class ArtifactGradeData(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public string Name { get; } = row.OptValue("Name", "");

    /// <summary>The badge of the grade.</summary>
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public SpriteData Frame { get; } = Client.Icon.Item((int)row.GetValue("Frame"));
}
