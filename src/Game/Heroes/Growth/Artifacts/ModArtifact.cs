namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModArtifact : ClientModule
{
    private readonly Dictionary<int, ArtifactData> artifacts = [];

    public Dictionary<int, ArtifactGradeData> Grades { get; } = [];

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("ArtifactGrade");
        while (row.Read())
        {
            var grade = new ArtifactGradeData(row);
            Grades.Add(grade.Grade, grade);
        }
        row = db.ReadFullTable("Artifact");
        while (row.Read())
        {
            var artifact = new ArtifactData(row);
            artifacts.Add(artifact.ID, artifact);
        }
    }

    public override void ResetData()
    {
        Grades.Clear();
        artifacts.Clear();
    }

    public ArtifactData? Item(int id) => artifacts.GetValueOrDefault(id);

    public void Check(Action<bool>? onDone = null) { }
}
