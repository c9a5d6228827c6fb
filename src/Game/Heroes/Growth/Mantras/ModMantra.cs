namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>The catalogue of mantras, which every hero can comprehend.</summary>
public class ModMantra : ClientModule
{
    /// <summary>In the order of the table, which is theirs everywhere.</summary>
    public Dictionary<int, MantraData> MantraDatas { get; } = [];
    public SortedDictionary<int, MantraLevelData> MantraLevelDatas { get; } = [];

    public override void InitData(DbAccess db)
    {
        var reader = db.ReadFullTable("Mantra");
        while (reader.Read())
        {
            var mantra = new MantraData(reader);
            MantraDatas.Add(mantra.ID, mantra);
        }
        reader = db.ReadFullTable("MantraLevel");
        while (reader.Read())
        {
            var level = new MantraLevelData(reader);
            MantraLevelDatas.Add(level.Level, level);
        }
    }

    public override void ResetData()
    {
        MantraDatas.Clear();
        MantraLevelDatas.Clear();
    }

    public SystemFunc? GetFunc() => Client.Hero.GetMantraFunc();

    /// <summary>The highest level of every mantra and of each of its buffs.</summary>
    public int MaxLevel => MantraLevelDatas.Count - 1;

    public MantraData? GetMantraData(int mantraID) => MantraDatas.GetValueOrDefault(mantraID);
    public MantraLevelData? GetLevelData(int level) => MantraLevelDatas.GetValueOrDefault(level);
}

public class MantraData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public string Description { get; } = (string)row.GetValue("Description");
    public List<SkillData> Buffs { get; } = [.. ((string)row.GetValue("Buffs")).Split('|', StringSplitOptions.RemoveEmptyEntries)
        .Select(id => Client.Skill.Item(int.Parse(id, CultureInfo.InvariantCulture))).OfType<SkillData>()];
}

/// <summary>A level of any mantra, and of any of its buffs.</summary>
public class MantraLevelData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");

    /// <summary>The total experience at which the level ends.</summary>
    public int MantraExp { get; } = (int)row.GetValue("MantraExp");

    /// <summary>Soul stones that lift a buff to the next level.</summary>
    public int BuffLevel { get; } = (int)row.GetValue("BuffLevel");
    public int GemCost { get; } = (int)row.GetValue("GemCost");

    /// <summary>Soul stones that a buff adds to what its hero turns into.</summary>
    public int SoulStoneConvert { get; } = (int)row.GetValue("SoulStoneConvert");
}
