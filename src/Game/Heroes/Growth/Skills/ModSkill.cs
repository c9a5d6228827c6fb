namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of skills.</summary>
public class ModSkill : ClientModule
{
    private readonly Dictionary<int, SkillData> skillList = [];

    public override void InitData(DbAccess db)
    {
        // One row for each rating; the first says what the skill is.
        var reader = db.ReadFullTable("HeroSkill");
        while (reader.Read()) skillList.TryAdd((int)reader.GetValue("ID"), new SkillData(reader));
    }

    public override void ResetData() => skillList.Clear();

    public SkillData? Item(int skillID) => skillList.GetValueOrDefault(skillID);
}
