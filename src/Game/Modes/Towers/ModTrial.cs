namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModTrial : ClientModule
{
    private readonly Dictionary<int, TrialInfo> trialList = [];

    public override void InitData(DbAccess db)
    {
        var chapters = new Dictionary<int, TrialChapter>();
        var reader = db.ReadFullTable("TrialChapter");
        while (reader.Read()) chapters.Add((int)reader.GetValue("ID"), new TrialChapter(reader.OptValue("Name", "")));
        reader = db.ReadFullTable("Trial");
        while (reader.Read())
            trialList.Add((int)reader.GetValue("ID"), new TrialInfo(new TrialData(chapters[(int)reader.GetValue("ChapterID")], reader.OptValue("MapName", ""))));
    }

    public override void ResetData() => trialList.Clear();

    public TrialInfo? Item(int id) => trialList.GetValueOrDefault(id);
}

public record TrialChapter(string Name);

public record TrialData(TrialChapter Chapter, string MapName);

public record TrialInfo(TrialData Data);
