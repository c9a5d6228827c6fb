namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of the chapters of the heroes' lives.</summary>
public class ModHistory : ClientModule
{
    private readonly Dictionary<int, HistoryData> historyList = [];

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("History");
        while (reader.Read())
        {
            var history = new HistoryData(reader);
            historyList.Add(history.ID, history);
        }
    }

    public override void ResetData() => historyList.Clear();

    public HistoryData? Item(int historyID) => historyList.GetValueOrDefault(historyID);
}

/// <summary>A chapter of a hero's life, which strengthens one of his skills for good once it is opened.</summary>
public class HistoryData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public SkillData? Skill { get; } = Client.Skill.Item((int)row.GetValue("Skill"));
    public string Description { get; } = (string)row.GetValue("Description");
    public string Story { get; } = (string)row.GetValue("Story");

    /// <summary>What opening it takes.</summary>
    public ItemAmount Amount { get; } = new((int)row.GetValue("ItemID"), (int)row.GetValue("ItemAmount"));

    /// <summary>The change of the skill's cooldown, as a share of it.</summary>
    public float CDTime { get; } = row.OptValue("CDTime", 0f);
    public int ExtraLevel { get; } = row.OptValue("ExtraLevel", 0);
}
